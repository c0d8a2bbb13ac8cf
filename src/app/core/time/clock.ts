import { DOCUMENT, DestroyRef, Injectable, inject, signal } from '@angular/core';
import { getNow } from './store-time';

const minute = 60_000;

/** The present for screens. Moves on with each full minute, and rests while nobody sees the page. */
@Injectable({ providedIn: 'root' })
export class Clock {
  private readonly page = inject(DOCUMENT);
  private readonly time = signal(getNow());
  private timer?: ReturnType<typeof setTimeout>;

  /** On the device's clock: put it on the restaurant's with `atStore`. */
  readonly now = this.time.asReadonly();

  constructor() {
    const onVisibility = () => (this.page.hidden ? clearTimeout(this.timer) : this.tick());
    this.page.addEventListener('visibilitychange', onVisibility);
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.timer);
      this.page.removeEventListener('visibilitychange', onVisibility);
    });
    this.wait();
  }

  private tick() {
    this.time.set(getNow());
    this.wait();
  }

  private wait() {
    clearTimeout(this.timer);
    if (!this.page.hidden) this.timer = setTimeout(() => this.tick(), minute - (Date.now() % minute));
  }
}
