import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Basket } from '../../../core/models/basket/basket';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { IconComponent } from '../../../widgets/icon.component';

const modeNames: Record<string, string> = {
  [Basket.MODE_PICKUP]: 'Order.handoff_options.pickup',
  [Basket.MODE_CURBSIDE]: 'Order.handoff_options.curbside',
  [Basket.MODE_DRIVE_THRU]: 'Order.handoff_options.drive_thru',
  [Basket.MODE_DELIVERY]: 'Order.handoff_options.delivery',
  [Basket.MODE_DISPATCH]: 'Order.handoff_options.delivery',
};

type Text = string | null | undefined;

/** The backend may leave the state out of a delivery address. */
const formatAddress = (street: Text, city: Text, state: Text, zip: Text) =>
  [street, city, [state, zip].filter(Boolean).join(' ')].filter(Boolean).join(', ');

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

  protected readonly modeName = computed(() => modeNames[this.basket().deliverymode ?? ''] ?? '');
  protected readonly hasOtherModes = computed(
    () => this.location().getSupportedHandoffModes(true).length > 1,
  );

  protected readonly place = computed(() => {
    if (!this.basket().isDelivery()) {
      const { streetaddress, city, state, zip } = this.location();
      const address = formatAddress(streetaddress, city, state, zip);
      return { label: 'Common.Labels.from', link: '/order', address };
    }
    const to = this.basket().deliveryaddress;
    const address = to && formatAddress(to.streetaddress, to.city, to.state, to.zipcode);
    return address ? { label: 'Common.Labels.delivery_to', link: '/order/actions/delivery', address } : null;
  });

  protected readonly minutes = computed(() => {
    const from = Number(this.basket().leadtimeestimateminutes ?? 0);
    return { from, to: from + 5 };
  });
  protected readonly laterTime = computed(() =>
    this.basket().inLaterMode() ? this.basket().getTimeWantedLabel() : '',
  );
}
