/*
 * Shows the recommended products of the bag as a carousel of cards. `CrossSells` supplies the
 * products and the number to expect, and the computed values here turn them into linked cards and
 * decide whether a pager is needed. The selected restaurant comes from `BagContent`, so the links
 * follow when it changes.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import type { CategoryProduct } from '../../../core/models/menu/category-product';
import { CustomDefaultProductCardComponent } from '../../../menu/product-card/custom-default-product-card.component';
import { productLink } from '../../../menu/product-card/product-link';
import { CarouselDirective, CarouselSlideDirective } from '../../../widgets/carousel/carousel.directive';
import { PagerComponent } from '../../../widgets/carousel/pager.component';
import { Breakpoint } from '../../../widgets/page/breakpoint';
import { WindowWidth } from '../../../widgets/page/window-width';
import { BagService } from '../../bag.service';
import { BagContent } from '../bag-content';
import { CrossSells } from './cross-sells';

/**
 * Shared by the carousel and the pager's condition, which must agree on how many cards fit.
 */
const perView = { narrow: 2, wide: 4 };

@Component({
  selector: 'app-custom-cross-sells',
  templateUrl: './custom-cross-sells.component.html',
  styleUrl: './custom-cross-sells.component.css',
  imports: [
    CarouselDirective,
    CarouselSlideDirective,
    CustomDefaultProductCardComponent,
    NgTemplateOutlet,
    PagerComponent,
    TranslatePipe,
  ],
})
export class CustomCrossSellsComponent {
  protected readonly crossSells = inject(CrossSells);
  protected readonly content = inject(BagContent);
  private readonly bagService = inject(BagService);
  private readonly windowWidth = inject(WindowWidth);

  /**
   * Swiper applies a breakpoint from its width upwards, which matches the `>=` below.
   */
  protected readonly crosssellsConfig: SwiperOptions = {
    slidesPerView: perView.narrow,
    spaceBetween: 10,
    breakpoints: { [Breakpoint.lg]: { slidesPerView: perView.wide } },
  };

  /**
   * Goes by the expected count, so the pager's place is settled before the cards have loaded.
   * Three cards need it on a narrow window (3 > 2), but not on a wide one (3 > 4).
   */
  protected readonly showCrossSellPagination = computed(() => {
    const inView = this.windowWidth.pixels() >= Breakpoint.lg ? perView.wide : perView.narrow;
    return this.crossSells.expectedCount() > inView;
  });

  /**
   * The link prefers the menu's own entry for the product and falls back to the recommended one
   * when the menu has none.
   */
  protected readonly cards = computed(() =>
    this.crossSells.crosssells().map((product) => ({
      product,
      link: productLink(this.content.selectedLocation(), this.bagService.getMenuProduct(product) ?? product),
    })),
  );

  /**
   * A rebuilt list can hold new objects for the same products; tracking by id lets Angular keep
   * their elements.
   */
  protected trackCrosssell(_index: number, product: CategoryProduct) {
    return product.id;
  }
}
