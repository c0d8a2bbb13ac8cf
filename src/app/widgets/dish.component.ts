import { Component, booleanAttribute, input } from '@angular/core';

/** The width and height of each picture, so that nothing moves when it loads. */
const sizes = {
  basket: [224, 224],
  burger: [224, 184],
  coffee: [215, 224],
  cookie: [224, 224],
  cup: [146, 225],
  cupcake: [192, 224],
  fries: [208, 224],
  gift: [210, 223],
  'milk-tea': [160, 224],
  pancakes: [224, 218],
  piggy: [224, 201],
  salad: [224, 213],
  'soft-serve': [162, 220],
  soup: [225, 199],
  taco: [224, 159],
};

/** One of the app's own pictures, as decoration, `--food` high. Pictures from the backend are `app-food`. */
@Component({
  selector: 'app-dish',
  template: `
    <img
      alt=""
      decoding="async"
      [attr.loading]="lazy() ? 'lazy' : null"
      [width]="sizes[name()][0]"
      [height]="sizes[name()][1]"
      src="assets/images/food/{{ name() }}.webp"
    />
  `,
  host: { class: 'food' },
})
export class DishComponent {
  readonly name = input.required<keyof typeof sizes>();
  /** For a picture that some layouts hide: it is then never fetched. */
  readonly lazy = input(false, { transform: booleanAttribute });

  protected readonly sizes = sizes;
}
