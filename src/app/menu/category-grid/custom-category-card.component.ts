/*
 * Shows one category as a card and tells the parent when its button is pressed. The picture
 * follows the window width, while the name also gives the host element its id, in lower case.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import type { Category } from '../../core/models/menu/category';
import { imageAddress } from '../../core/models/menu/menu-images';
import { environment } from '../../core/settings/environment';
import { FoodComponent } from '../../widgets/food.component';
import { Breakpoint } from '../../widgets/page/breakpoint';
import { WindowWidth } from '../../widgets/page/window-width';

/** A category's name, description and picture. */
@Component({
  selector: 'app-custom-category-card',
  template: `
    <h3 class="title">
      <button
        type="button"
        [attr.aria-label]="'Go to menu category ' + category().name"
        (click)="chosen.emit()"
      >
        {{ category().name }}
      </button>
    </h3>
    <p class="soft">{{ category().description }}</p>
    <app-food [src]="categoryImage()" [fallback]="emptyImage" />
  `,
  styleUrl: './custom-category-card.component.css',
  host: { '[id]': 'category().name?.toLowerCase()' },
  imports: [FoodComponent],
})
export class CustomCategoryCardComponent {
  readonly category = input.required<Category>();
  readonly imagePath = input<string | null>();
  /**
   * Carries no value, so the parent has to know which category it gave to this card.
   */
  readonly chosen = output();

  private readonly windowWidth = inject(WindowWidth).pixels;

  protected readonly emptyImage = environment.emptyCategoryImage;
  /**
   * Recomputed when the category, the path or the width changes. A width of exactly
   * `Breakpoint.md` already takes the wide picture. The other file name is not tried when the
   * chosen one is missing.
   */
  protected readonly categoryImage = computed(() => {
    const { mobileimagefilename, imagefilename } = this.category();
    const file = this.windowWidth() < Breakpoint.md ? mobileimagefilename : imagefilename;
    return imageAddress(this.imagePath(), file);
  });
}
