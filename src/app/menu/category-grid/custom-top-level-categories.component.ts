/*
 * Derives what the main menu shows from the categories it is given: featured products with their
 * links, and the categories for the grid. The window width decides whether the featured products
 * need a carousel. Choosing a category is only reported through an output; nothing here keeps the
 * choice.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import type { Category } from '../../core/models/menu/category';
import type { Menu } from '../../core/models/menu/menu';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { PagerComponent } from '../../widgets/carousel/pager.component';
import { Breakpoint } from '../../widgets/page/breakpoint';
import { WindowWidth } from '../../widgets/page/window-width';
import { CustomDefaultProductCardComponent } from '../product-card/custom-default-product-card.component';
import { productLink } from '../product-card/product-link';
import { CustomCategoryCardComponent } from './custom-category-card.component';
import { getFeaturedProducts } from './featured-products';

/**
 * Shared by the carousel's settings and the test for whether it is needed, so that both agree on
 * how many cards fit.
 */
const cardsInView = { narrow: 2, wide: 3 };

/** The main menu: the featured products, and a card for each category. */
@Component({
  selector: 'app-custom-top-level-categories',
  templateUrl: './custom-top-level-categories.component.html',
  styleUrl: './custom-top-level-categories.component.css',
  imports: [
    CarouselDirective,
    CarouselSlideDirective,
    CustomCategoryCardComponent,
    CustomDefaultProductCardComponent,
    NgTemplateOutlet,
    PagerComponent,
    TranslatePipe,
  ],
})
export class CustomTopLevelCategoriesComponent {
  readonly categories = input.required<Category[]>();
  readonly selectedMenu = input.required<Menu>();
  readonly store = input.required<Restaurant>();
  readonly categoryChange = output<Category>();

  private readonly windowWidth = inject(WindowWidth).pixels;

  /**
   * Swiper applies a breakpoint from that width upward, so the narrow count holds below
   * `Breakpoint.lg`, the same border that `showCarousel` uses.
   */
  protected readonly featuredProductsConfig: SwiperOptions = {
    slidesPerView: cardsInView.narrow,
    spaceBetween: 10,
    breakpoints: { [Breakpoint.lg]: { slidesPerView: cardsInView.wide } },
  };
  protected readonly featuredProducts = computed(() =>
    getFeaturedProducts(this.categories()).map((product) => ({
      product,
      link: productLink(this.store(), product),
    })),
  );
  /**
   * Only needed when there are more products than fit: three products get a carousel on a narrow
   * window, but on a wide one it takes four.
   */
  protected readonly showCarousel = computed(
    () =>
      this.featuredProducts().length > cardsInView[this.windowWidth() < Breakpoint.lg ? 'narrow' : 'wide'],
  );
  /**
   * Compared without regard to case. A category without a name stays in the grid.
   */
  protected readonly gridCategories = computed(() =>
    this.categories().filter(({ name }) => name?.toLowerCase() !== 'all items'),
  );
}
