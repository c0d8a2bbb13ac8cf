/*
 * Shows several categories below one another, and spreads the drawing of their cards over several
 * frames. One running count covers the products of the whole page, and `drawnSections` deals it
 * out from the top, section by section. Each list then gets its full products along with the
 * number that is due, so the heading can give the final total from the start.
 */
import { Component, computed, input } from '@angular/core';
import type { Category } from '../../core/models/menu/category';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { CustomProductListComponent } from './custom-product-list.component';
import { gradualCount } from './gradual-count';

export type ProductSection = Pick<Category, 'name' | 'products'>;

/** Products under the names of their categories. */
@Component({
  selector: 'app-custom-product-sections',
  template: `
    @for (section of drawnSections(); track section.name) {
      <section>
        <h2 class="title">
          {{ section.name }} <span>({{ section.products.length }})</span>
        </h2>
        <app-custom-product-list
          [products]="section.products"
          [limit]="section.limit"
          [store]="store()"
          [imagePath]="imagePath()"
        />
      </section>
    }
  `,
  styles: `
    h2 {
      padding: var(--space-32) var(--margin) 0;
    }
    section:first-child h2 {
      padding-top: var(--space-24);
    }
    span {
      font-weight: 500;
      color: var(--color-text-quiet);
    }
  `,
  imports: [CustomProductListComponent],
})
export class CustomProductSectionsComponent {
  readonly sections = input.required<ProductSection[]>();
  readonly store = input.required<Restaurant>();
  readonly imagePath = input.required<string | null>();

  /**
   * Must be set up in a field or the constructor, since `gradualCount` registers a render effect,
   * which needs the injection context.
   */
  private readonly drawnCount = gradualCount(() => this.sections().flatMap(({ products }) => products));

  /** The sections that have begun to be drawn, each with the number of its cards that are due. */
  protected readonly drawnSections = computed(() => {
    // Sections of 3, 0 and 5 products with a count of 6 get the limits 3, 0 and 3.
    let left = this.drawnCount();
    return this.sections().flatMap(({ name, products }) => {
      const limit = Math.min(left, products.length);
      left -= limit;
      // With a count of 2, the same sections show two cards and the empty section's heading, while
      // the third waits.
      return limit || !products.length ? [{ name, products, limit }] : [];
    });
  });
}
