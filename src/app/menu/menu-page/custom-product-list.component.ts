/*
 * Draws a card for each product it is given, up to a limit that the parent may raise from frame to
 * frame. The products and the restaurant feed `cards`, and the template cuts that list to the
 * limit before it draws. A limit above the number of products does no harm, as `slice` stops at
 * the end. `size` goes to the cards and also sets the host's class, which picks between the two
 * grids.
 */
import { Component, computed, input } from '@angular/core';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { CustomDefaultProductCardComponent } from '../product-card/custom-default-product-card.component';
import { productLink } from '../product-card/product-link';

/** The cards of one category's products: small ones as lines, medium ones as a grid on strips of paper. */
@Component({
  selector: 'app-custom-product-list',
  template: `
    @for (card of cards().slice(0, limit()); track card.product.id) {
      <app-custom-default-product-card
        role="group"
        aria-label="menu item"
        [product]="card.product"
        [link]="card.link"
        [location]="store()"
        [imagePath]="imagePath()"
        [context]="card.product.category?.name ?? ''"
        [size]="size()"
        [clickable]="true"
        [focusable]="true"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 320px), 1fr));
      column-gap: var(--space-32);
      padding-inline: var(--margin);
    }
    :host(.medium) {
      isolation: isolate;
      grid-template-columns: repeat(auto-fill, minmax(min(140px, 50% - var(--space-8)), 1fr));
      gap: var(--space-8) var(--space-16);
      overflow-x: clip;
    }
    :host(.medium) > ::before {
      content: '';
      position: absolute;
      z-index: -1;
      inset: 60px -100vw auto;
      height: 84px;
      background: var(--color-head);
    }
    @media (min-width: 1024px) {
      :host(.medium) {
        grid-template-columns: repeat(auto-fill, minmax(280px, 1fr));
      }
    }
  `,
  host: { '[class.medium]': 'size() === "medium"' },
  imports: [CustomDefaultProductCardComponent],
})
export class CustomProductListComponent {
  /**
   * The template tracks cards by product id, so an id should occur once in a list.
   */
  readonly products = input.required<CategoryProduct[]>();
  /** How many of them to draw. */
  readonly limit = input.required<number>();
  readonly store = input.required<Restaurant>();
  readonly imagePath = input.required<string | null>();
  readonly size = input<'small' | 'medium'>('small');

  /**
   * Doesn't read `limit`: when more cards fall due, the links worked out before are used again,
   * and just the slice in the template grows.
   */
  protected readonly cards = computed(() =>
    this.products().map((product) => ({ product, link: productLink(this.store(), product) })),
  );
}
