import { Component, input } from '@angular/core';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { HoursRingComponent } from '../../open-order/hours-ring.component';

/** What stands in a restaurant's marker; the drop around the ring is the marker's background image. */
@Component({
  selector: 'app-map-pin',
  imports: [HoursRingComponent],
  template: '<svg [hoursOf]="store()"></svg><span class="pin__name">{{ store().name }}</span>',
  styleUrl: './map-pin.component.css',
  host: { class: 'pin' },
})
export class MapPinComponent {
  readonly store = input.required<Restaurant>();
}
