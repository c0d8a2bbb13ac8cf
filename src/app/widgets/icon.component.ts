import { Component, computed, input } from '@angular/core';

/**
 * A symbol of the icon sprite: `<svg type="plus-12"></svg>`. Icons accompany words, so assistive
 * technology passes over them; `aria-hidden="false"` with a label makes one speak.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the icon is the svg element itself
  selector: 'svg[type]',
  template: '<svg:use [attr.href]="link()" />',
  host: { class: 'icon', 'aria-hidden': 'true', '[style.--icon]': 'size()' },
})
export class IconComponent {
  readonly type = input.required<string | undefined>();
  /** Only the developer page needs another one. */
  readonly sprite = input('sprite');

  protected readonly link = computed(() => `assets/images/${this.sprite()}.svg#${this.type()}`);
  /** The size token for the number that the name ends with: "plus-12" takes `--icon-12`. */
  protected readonly size = computed(() => {
    const [number] = this.type()?.match(/-\d+$/) ?? [];
    return number && `var(--icon${number})`;
  });
}
