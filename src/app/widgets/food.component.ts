import { Component, computed, input, linkedSignal, signal } from '@angular/core';
import { environment } from '../core/settings/environment';

/**
 * A picture of food from the backend, whose proportions are unknown until it arrives. It stands at the foot of a square
 * of the size `--food`, so nothing moves when it loads; `--food-align` puts it to the left (0), the middle or the right
 * (1). A picture that is missing or can't be loaded gives way to the fallback.
 */
@Component({
  selector: 'app-food',
  template: `
    <img
      width="224"
      height="224"
      decoding="async"
      [attr.loading]="eager() ? null : 'lazy'"
      [src]="address()"
      [alt]="alt()"
      [class.default]="address() === fallback()"
      (load)="measure(picture)"
      (error)="hasFailed.set(true)"
      #picture
    />
  `,
  styles: `
    :host {
      width: calc(var(--food) * var(--food-scale, 1));
    }
    :host img {
      width: 100%;
      border-radius: var(--radius-small);
      object-fit: contain;
      object-position: calc(var(--food-align, 0.5) * 100%) 100%;
      color: transparent;
    }
    /* The shadow is as wide as the food, and comes with it */
    :host::after {
      left: calc((1 - var(--filled)) * var(--food-align, 0.5) * 100%);
      width: calc(var(--filled) * 100%);
    }
  `,
  host: { class: 'food', '[style.--filled]': 'filledWidth()' },
})
export class FoodComponent {
  readonly src = input.required<string | null | undefined>();
  /** Empty where the name stands beside the picture. */
  readonly alt = input('');
  readonly fallback = input(environment.emptyProductImage);
  /** For the picture that a page opens with; all others load when they come near the screen. */
  readonly eager = input(false);

  protected readonly hasFailed = linkedSignal({ source: this.src, computation: () => false });
  protected readonly address = computed(() => (!this.hasFailed() && this.src()) || this.fallback());
  /** The part of the square's width that the picture takes. */
  protected readonly filledWidth = signal(0);

  protected measure({ naturalWidth, naturalHeight }: HTMLImageElement): void {
    this.filledWidth.set(Math.min(1, naturalWidth / naturalHeight || 1));
  }
}
