import { Component, afterRenderEffect, computed, input, signal } from '@angular/core';
import type { Category } from '../../core/models/menu/category';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { CustomProductListComponent } from './custom-product-list.component';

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
        <app-custom-product-list [products]="section.products" [store]="store()" [imagePath]="imagePath()" />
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

  /** A whole menu at once would block a phone for several frames, so each frame adds one section. */
  private readonly drawnCount = signal(1);
  protected readonly drawnSections = computed(() => this.sections().slice(0, this.drawnCount()));

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (this.drawnCount() >= this.sections().length) return;
      const frame = requestAnimationFrame(() => this.drawnCount.update((count) => count + 1));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }
}
