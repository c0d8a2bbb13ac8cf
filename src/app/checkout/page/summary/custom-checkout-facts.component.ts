/*
 * Lists the facts of an order as icon, label and value, computed from the basket and the
 * restaurant. Each value has its own computed signal, and facts puts them in order. Labels are
 * translation keys that the template translates, while values arrive as finished text.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { asapMinutes } from '../../../basket/asap-minutes';
import type { Basket } from '../../../core/models/basket/basket';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { handoffNames } from '../../../core/ordering/handoff-names';
import { formatTime } from '../../../core/time/format-time';
import { addressLine } from '../../../open-order/address-line';
import { IconComponent } from '../../../widgets/icon.component';

interface Fact {
  /**
   * Also the key by which the template tracks the rows, so no two facts may share an icon.
   */
  icon: string;
  label: string;
  value: string | null;
  /**
   * When set, the value is drawn as a router link instead of bold text.
   */
  link?: string;
}

/** How, from where and when the order comes. The time leads to the bag, where all of it is changed. */
@Component({
  selector: 'app-custom-checkout-facts',
  template: `
    <ul class="facts">
      @for (fact of facts(); track fact.icon) {
        <li>
          <svg [type]="fact.icon"></svg>
          <span>
            {{ fact.label | translate }}
            @if (fact.link) {
              <a [routerLink]="fact.link">{{ fact.value }}</a>
            } @else {
              <b>{{ fact.value }}</b>
            }
          </span>
        </li>
      }
    </ul>
  `,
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
export class CustomCheckoutFactsComponent {
  readonly basket = input.required<Basket>();
  readonly location = input.required<Restaurant>();

  private readonly translate = inject(TranslateService);

  protected readonly facts = computed((): Fact[] => [
    { icon: 'receipt', label: 'Checkout.ordering_for', value: this.deliveryMode() },
    { icon: 'pin', label: 'Common.Labels.from', value: this.location().name },
    ...this.doors(),
    { icon: 'clock', label: 'Checkout.order_time', value: this.orderReadyTime(), link: '/order/my-bag' },
  ]);

  /**
   * A list of one or none, so that spreading it into facts adds no row for an order that isn't
   * delivered or has no address yet.
   */
  private readonly doors = computed(() => {
    const { deliveryaddress: address } = this.basket();
    if (!this.basket().isDelivery() || !address) return [];
    const { building, streetaddress, city, zipcode } = address;
    // Dropping empty parts before joining avoids a stray space: street A with building B gives "A
    // B", and without a building just "A".
    const street = [streetaddress, building].filter(Boolean).join(' ');
    const value = addressLine({ streetaddress: street, city, zipcode });
    return [{ icon: 'delivery', label: 'Common.Labels.deliver_to', value }];
  });

  private readonly deliveryMode = computed((): string => {
    // A basket without a mode is looked up under an empty key. A mode that has no name in the
    // table is shown as pickup.
    const name = handoffNames[this.basket().deliverymode ?? ''];
    return this.translate.instant(name ?? 'Order.handoff_options.pickup');
  });

  private readonly orderReadyTime = computed((): string => {
    const basket = this.basket();
    // Only an order for a chosen time has a date to format. One in ASAP mode gets a translated
    // range instead, with the result of asapMinutes as the parameters of the text.
    if (!basket.inASAPMode()) return formatTime(basket.getTimeWanted(), 'dddd, MMM. Do [at] hh:mm A');
    return this.translate.instant('Common.Labels.asap_time_range', asapMinutes(basket));
  });
}
