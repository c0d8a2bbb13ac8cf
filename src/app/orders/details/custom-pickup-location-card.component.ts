/*
 * Shows the address of the store from `LocationCardBase`, with a link to directions and one to
 * call it. Nothing is rendered until there is a location. On screens up to 767px wide the number
 * itself is hidden, while the link around it stays and can still be tapped.
 */
import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { phoneLink } from '../../locations/phone-link';
import { LocationCardBase } from '../../locations/store-card/location-card-base';
import { IconComponent } from '../../widgets/icon.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';

/** Where an order is picked up, and how to get there. */
@Component({
  selector: 'app-custom-pickup-location-card',
  imports: [IconComponent, OutsideLinkDirective, TranslatePipe],
  template: `
    @if (location(); as store) {
      <address class="lead">
        {{ store.streetaddress }}
        <br />
        {{ store.city }}, {{ store.state }} {{ store.zip }}
      </address>
      <ul class="facts">
        <li>
          <svg type="map-pin-fill-16"></svg>
          <a [appOutsideLink]="store.directionsURL">{{ 'Location.get_directions' | translate }}</a>
        </li>
        @if (phone(); as phone) {
          <li>
            <svg type="phone-16"></svg>
            <a [href]="phone.link">
              {{ 'My_Orders.contact_the_store' | translate }}
              <span class="number">{{ phone.text }}</span>
            </a>
          </li>
        }
      </ul>
    }
  `,
  styles: `
    address {
      margin-block: var(--space-8) var(--space-4);
      font-style: normal;
    }
    @media (max-width: 767px) {
      .number {
        display: none;
      }
    }
  `,
})
export class CustomPickupLocationCardComponent extends LocationCardBase {
  /**
   * Worked out again when the location changes. If it comes out empty, as it may for a store
   * without a telephone, the template leaves out the whole list item.
   */
  protected readonly phone = computed(() => phoneLink(this.location()?.telephone));
}
