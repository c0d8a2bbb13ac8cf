/*
 * Derives what the summary says about an order from two inputs, the basket and its restaurant: the
 * name of the mode, the place and the time. The values are computed, so they follow a new basket
 * or restaurant without further calls. Changes of mode and time are handed to the parent as
 * outputs, while the place carries a link of its own.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Basket } from '../../../core/models/basket/basket';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { handoffNames } from '../../../core/ordering/handoff-names';
import { Clock } from '../../../core/time/clock';
import { addressLine } from '../../../open-order/address-line';
import { IconComponent } from '../../../widgets/icon.component';
import { asapMinutes } from '../../asap-minutes';

/** How, from where and when the order comes, each with the way to change it. */
@Component({
  selector: 'app-custom-order-facts',
  templateUrl: './custom-order-facts.component.html',
  styles: `
    :host {
      display: block;
    }
    .icon {
      flex: none;
    }
  `,
  imports: [IconComponent, RouterLink, TranslatePipe],
})
export class CustomOrderFactsComponent {
  readonly basket = input.required<Basket>();
  readonly location = input.required<Restaurant>();
  readonly changeHandoff = output();
  readonly changeTime = output();

  private readonly clock = inject(Clock);

  /**
   * A basket without a mode, or with one that has no entry, gets an empty name.
   */
  protected readonly modeName = computed(() => handoffNames[this.basket().deliverymode ?? ''] ?? '');
  /**
   * With a single supported mode there is nothing to switch to.
   */
  protected readonly hasOtherModes = computed(
    () => this.location().getSupportedHandoffModes(true).length > 1,
  );

  /**
   * Every mode that isn't a delivery shows the restaurant's address. A delivery shows the guest's,
   * and gives null while that address yields no text, so a label never stands without its place.
   */
  protected readonly place = computed(() => {
    if (!this.basket().isDelivery()) {
      return { label: 'Common.Labels.from', link: '/order', address: addressLine(this.location()) };
    }
    const address = addressLine(this.basket().deliveryaddress ?? {});
    return address ? { label: 'Common.Labels.delivery_to', link: '/order/actions/delivery', address } : null;
  });

  protected readonly minutes = computed(() => asapMinutes(this.basket()));
  /**
   * Empty unless the basket is in later mode; the label is worked out against the clock's present
   * time.
   */
  protected readonly laterTime = computed(() =>
    this.basket().inLaterMode() ? this.basket().getTimeWantedLabel(this.clock.now()) : '',
  );
}
