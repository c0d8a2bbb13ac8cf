/*
 * Drives a dialog whose slides share one scrolling sheet. The carousel reports its active slide,
 * and an effect answers each change by scrolling the sheet back to the top. The rest serves the
 * template: the slider's settings, where the links lead, and the way to close.
 */
import { Component, type ElementRef, computed, effect, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import { environment } from '../../core/settings/environment';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { PagerComponent } from '../../widgets/carousel/pager.component';
import { DishComponent } from '../../widgets/dish.component';
import { IconComponent } from '../../widgets/icon.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';

/** Explains the loyalty programme in six slides. Their links close the dialog as they lead on. */
@Component({
  selector: 'app-custom-rewards-info',
  templateUrl: './custom-rewards-info.component.html',
  styleUrl: './custom-rewards-info.component.css',
  imports: [
    CarouselDirective,
    CarouselSlideDirective,
    DishComponent,
    IconComponent,
    OutsideLinkDirective,
    PagerComponent,
    RouterLink,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class CustomRewardsInfoComponent {
  /**
   * Undefined until the state has given its first basket, which `cartPath` treats like an empty
   * one.
   */
  private readonly basket = toSignal(inject(AppStateSelectors).basket);
  private readonly sheet = viewChild.required<ElementRef<HTMLElement>>('sheet');
  private readonly carousel = viewChild.required(CarouselDirective);
  /**
   * Takes only the active slide out of the carousel's position, so other changes in it don't
   * scroll the sheet.
   */
  private readonly activeSlide = computed(() => this.carousel().at().active);

  protected readonly dismissModal = injectDismiss();
  /**
   * One slide fills the view; the gap of 16 pixels shows only while moving from one to the next.
   */
  protected readonly carouselConfig: SwiperOptions = {
    slidesPerView: 1,
    spaceBetween: 16,
    a11y: { enabled: true },
  };
  /**
   * A basket with one product leads to '/order/my-bag'. No basket, no product list and an empty
   * list all lead to '/order'.
   */
  protected readonly cartPath = computed(() =>
    this.basket()?.products?.length ? '/order/my-bag' : '/order',
  );
  protected readonly faqAddress = environment.links.faq;

  constructor() {
    // A slide is read from its heading, however far the last one was scrolled.
    effect(() => {
      // Read only to make the effect depend on it. Without this line the sheet would not be
      // scrolled up on a change of slide.
      this.activeSlide();
      this.sheet().nativeElement.scrollTop = 0;
    });
  }

  protected closeModal(): void {
    this.dismissModal(true);
  }
}
