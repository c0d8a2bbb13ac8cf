import { afterNextRender, DestroyRef, Directive, ElementRef, inject, input, signal } from '@angular/core';
import type { Swiper, SwiperOptions } from 'swiper/types';
import { loadPart } from '../../core/load-part';
import { CarouselAdapter, CarouselElement } from './carousel-adapter';

/** Kept, so that every carousel after the first is drawn before the browser paints. */
let library: typeof import('swiper/element') | null | undefined;

/**
 * A carousel of `<swiper-slide>` elements. Its library loads when the first carousel shows; `app-pager`
 * gives it arrows and bullets.
 */
@Directive({
  selector: 'swiper-container',
  exportAs: 'carousel',
  host: { init: 'false' },
})
export class CarouselDirective {
  readonly options = input<SwiperOptions>({});

  private readonly element: HTMLElement & CarouselElement & { initialize?(): void } =
    inject(ElementRef).nativeElement;
  readonly adapter = new CarouselAdapter(this.element);

  private readonly position = signal({ active: 0, stops: 0, first: true, last: true });
  /** The current stop, how many there are, and whether it is the first or last of them. */
  readonly at = this.position.asReadonly();

  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void this.attach());
  }

  private async attach() {
    // Offline the slides still move by hand.
    library ??= await loadPart(() => import('swiper/element')).catch(() => null);
    if (!library || this.destroyRef.destroyed) return;
    library.register();
    const moves = !matchMedia('(prefers-reduced-motion: reduce)').matches;
    Object.assign(this.element, this.options(), { watchSlidesProgress: true }, !moves && { speed: 0 });
    this.element.initialize?.();
    this.follow(this.element.swiper!);
    // A page that has just been built may get its size only now.
    setTimeout(() => void this.adapter.update());
  }

  private follow(swiper: Swiper) {
    const read = () => {
      if (swiper.destroyed) return;
      this.position.set({
        active: swiper.snapIndex,
        stops: swiper.snapGrid.length,
        first: swiper.isBeginning,
        last: swiper.isEnd,
      });
      // The keyboard stays out of slides that nobody sees: focus there would tear the carousel along.
      for (const slide of swiper.slides) slide.inert = !swiper.visibleSlides.includes(slide);
    };
    swiper.on('snapIndexChange slidesUpdated update resize toEdge fromEdge transitionEnd', read);
    read();
  }
}

/** One slide of a carousel. */
@Directive({ selector: 'swiper-slide' })
export class CarouselSlideDirective {}
