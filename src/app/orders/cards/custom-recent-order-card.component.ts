/*
 * Turns a placed order and its restaurant into the values that the card's template shows.
 * Everything here is derived by computed signals from the inputs and the fold state of the base
 * class, so a new order or a late restaurant updates the card without further calls. The guest's
 * actions, such as reordering or cancelling, are inherited.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { listedLines } from '../../core/models/basket/listed-lines';
import { formatTime } from '../../core/time/format-time';
import { phoneLink } from '../../locations/phone-link';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { ChipComponent } from '../../widgets/chip.component';
import { IconComponent } from '../../widgets/icon.component';
import { canBeChanged, readyTimeOf } from '../order-rules';
import { AddressLinkComponent } from '../parts/address-link.component';
import { OrderCostsComponent } from '../parts/order-costs.component';
import { OrderHeartComponent } from '../parts/order-heart.component';
import { foldLines, linesOfOrder } from './card-lines';
import { CustomCurbsideNotificationsComponent } from './custom-curbside-notifications.component';
import { OrderCardComponent } from './order-card.component';
import { RecentOrderCardBase } from './recent-order-card-base';

/**
 * Keys must match the order's status letter for letter: 'Completed' gives check-circle-12, whereas
 * 'completed' has no entry and falls back to clock-12.
 */
const statusIcons: Record<string, string> = {
  'In Progress': 'flame-12',
  Completed: 'check-circle-12',
  Canceled: 'cancel-12',
};

@Component({
  selector: 'app-custom-recent-order-card',
  templateUrl: './custom-recent-order-card.component.html',
  imports: [
    AddressLinkComponent,
    BusyDirective,
    ChipComponent,
    CurrencyPipe,
    CustomCurbsideNotificationsComponent,
    IconComponent,
    OrderCardComponent,
    OrderCostsComponent,
    OrderHeartComponent,
    TranslatePipe,
  ],
})
export class CustomRecentOrderCardComponent extends RecentOrderCardBase {
  protected readonly statusIcon = computed(() => statusIcons[this.order().status ?? ''] ?? 'clock-12');
  protected readonly phone = computed(() => phoneLink(this.selectedLocation()?.telephone));
  protected readonly canBeChanged = computed(() => canBeChanged(this.order()));
  protected readonly offersArrival = computed(() =>
    this.canDisplayArrivalNotificationButton(this.order(), this.selectedLocation()),
  );

  /**
   * An order without a ready time passes the empty result on, so the template can test this one
   * value before it reads day or time.
   */
  protected readonly ready = computed(() => {
    const ready = readyTimeOf(this.order());
    return ready && { day: formatTime(ready, 'dddd, MMMM D'), time: formatTime(ready, 'h:mmA') };
  });

  protected readonly products = computed(() => {
    const lines = listedLines(linesOfOrder(this.order()), this.selectedLocation()?.menu);
    // Folding comes after the menu lookup and before the options are described, so texts are built
    // just for the lines on show. Switching expandDetails runs this again.
    const { listed, heldBack } = foldLines(lines, this.expandDetails());
    return { heldBack, rows: listed.map((line) => ({ line, options: this.describeOptions(line) })) };
  });
}
