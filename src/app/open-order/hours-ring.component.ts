/*
 * Draws the rest of a restaurant's opening time as a ring. The restaurant and the clock feed one
 * computed value, and the host bindings turn that value into classes and two style properties for
 * the stylesheet.
 */
import { Component, computed, inject, input } from '@angular/core';
import { hoursToday } from '../core/models/restaurant/hours';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { Clock } from '../core/time/clock';
import { atStore } from '../core/time/store-time';
import { hoursRing } from './hours-ring';

/** Shows how long a restaurant is still open: `<svg [hoursOf]="restaurant"></svg>`. Words go beside it. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the ring is the svg element itself
  selector: 'svg[hoursOf]',
  template: '<svg:circle r="7.5" cx="10" cy="10" /><svg:circle r="7.5" cx="10" cy="10" pathLength="1" />',
  host: {
    class: 'ring',
    viewBox: '0 0 20 20',
    'aria-hidden': 'true',
    '[class.ring--full]': 'ring().left === 1',
    '[class.ring--soon]': "ring().look === 'soon'",
    '[class.ring--closed]': "ring().look === 'closed'",
    '[style.--from]': 'ring().from',
    '[style.--left]': 'ring().left',
  },
})
export class HoursRingComponent {
  readonly hoursOf = input.required<Restaurant>();

  private readonly clock = inject(Clock);

  /**
   * The time is put on the restaurant's own clock first, since both today's range and the ring's
   * starting point depend on the local hour. `left` is capped at exactly 1, which the full ring's
   * class tests with ===.
   */
  protected readonly ring = computed(() => {
    const now = atStore(this.clock.now(), this.hoursOf());
    return hoursRing(hoursToday(this.hoursOf().getBusinessHours()?.ranges, now), now);
  });
}
