import type { Swiper } from 'swiper/types';

/** The carousel element, whose instance exists once the carousel is drawn. */
export interface CarouselElement {
  swiper?: Swiper;
}

/** Moves a carousel. Every operation settles at once, and does nothing while the carousel isn't drawn. */
export class CarouselAdapter {
  constructor(private readonly carousel: CarouselElement | undefined) {}

  async getActiveIndex(): Promise<number | undefined> {
    return this.swiper?.activeIndex;
  }

  async slideTo(index: number, speed?: number, raiseEvents?: boolean): Promise<void> {
    this.swiper?.slideTo(index, speed, raiseEvents);
  }

  async slideNext(speed?: number, raiseEvents?: boolean): Promise<void> {
    this.swiper?.slideNext(speed, raiseEvents);
  }

  async slidePrev(speed?: number, raiseEvents?: boolean): Promise<void> {
    this.swiper?.slidePrev(speed, raiseEvents);
  }

  async update(): Promise<void> {
    this.swiper?.update();
  }

  private get swiper(): Swiper | undefined {
    const swiper = this.carousel?.swiper;
    return swiper?.destroyed ? undefined : swiper;
  }

  // The platform's interface: nothing in this app uses what follows.

  async lockSwipeToNext(lock: boolean): Promise<void> {
    if (this.swiper) this.swiper.allowSlideNext = !lock;
  }

  async lockSwipeToPrev(lock: boolean): Promise<void> {
    if (this.swiper) this.swiper.allowSlidePrev = !lock;
  }

  async lockSwipes(lock: boolean): Promise<void> {
    if (this.swiper) this.swiper.allowTouchMove = !lock;
  }
}
