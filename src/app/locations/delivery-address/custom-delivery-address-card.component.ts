import { Component } from '@angular/core';
import { IconComponent } from '../../widgets/icon.component';
import { DeliveryAddressCardBase } from './delivery-address-card-base';

/** Its two buttons lie side by side, so that to start an order never also changes the choice. */
@Component({
  selector: 'app-custom-delivery-address-card',
  template: `
    @let place = address();
    <button class="choice__main" type="button" [attr.aria-pressed]="active()" (click)="toggleActive()">
      <span class="choice__badge"><svg type="heart-active-24"></svg></span>
      <span class="choice__text">
        @if (place.streetaddress) {
          <b>{{ place.streetaddress }}</b>
        }
        @if (place.city || place.state || place.zipcode) {
          <span class="choice__line">{{ place.city }}, {{ place.state }} {{ place.zipcode }}</span>
        }
        @if (place.building) {
          <span class="choice__line">{{ place.building }}</span>
        }
      </span>
    </button>
    @if (selectButtonText(); as text) {
      <button
        class="btn btn--primary btn--primary--sm"
        type="button"
        [attr.aria-label]="place.streetaddress ? text + ', ' + place.streetaddress : null"
        (click)="useAddress()"
      >
        {{ text }}
      </button>
    }
  `,
  styles: `
    /* Where the address would be squeezed, the button takes a row of its own */
    :host {
      flex-wrap: wrap;
    }
    .choice__main {
      flex: 100 1 11rem;
    }
    .btn {
      flex: auto;
    }
  `,
  imports: [IconComponent],
  host: { class: 'choice', '[class.is-active]': 'active()' },
})
export class CustomDeliveryAddressCardComponent extends DeliveryAddressCardBase {}
