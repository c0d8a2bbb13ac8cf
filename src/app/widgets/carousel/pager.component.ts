/*
 * Draws the controls of a carousel from the position that its directive publishes, and sends
 * presses back through the directive's adapter. The pager keeps no position of its own: a press
 * moves the carousel, the carousel updates its signal, and the arrows and bullets follow from
 * that. Until the carousel is drawn there are no stops, so no bullets show, both arrows rest and a
 * press does nothing.
 */
import { Component, computed, input } from '@angular/core';
import { IconComponent } from '../icon.component';
import { CarouselDirective } from './carousel.directive';

/** The bar under a carousel: back, one bullet per stop, on. */
@Component({
  selector: 'app-pager',
  imports: [IconComponent],
  styleUrl: './pager.component.css',
  template: `
    <div class="pager">
      <!-- At either end the button rests, and keeps the focus -->
      <button
        type="button"
        aria-label="Previous"
        [attr.aria-disabled]="at().first"
        (click)="adapter().slidePrev()"
      >
        <svg type="arrow-right-24" class="icon--turned"></svg>
      </button>
      <span class="pager__bullets">
        @for (stop of stops(); track stop) {
          <button
            type="button"
            [attr.aria-label]="'Go to slide ' + (stop + 1)"
            [attr.aria-current]="stop === at().active"
            (click)="adapter().slideTo(stop)"
          ></button>
        }
      </span>
      <button
        type="button"
        aria-label="Next"
        [attr.aria-disabled]="at().last"
        (click)="adapter().slideNext()"
      >
        <svg type="arrow-left-24" class="icon--turned"></svg>
      </button>
    </div>
  `,
})
export class PagerComponent {
  readonly carousel = input.required<CarouselDirective>();

  protected readonly at = computed(() => this.carousel().at());
  protected readonly adapter = computed(() => this.carousel().adapter);
  /**
   * Counts from zero to match `active`: three stops give 0, 1 and 2, and the labels add one.
   */
  protected readonly stops = computed(() => Array.from({ length: this.at().stops }, (_, stop) => stop));
}
