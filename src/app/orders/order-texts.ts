import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import type { Order } from '../core/models/order/order';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { handoffNames } from '../core/ordering/handoff-names';
import { environment } from '../core/settings/environment';
import { Clock } from '../core/time/clock';
import type { DateTime } from '../core/time/date-time';
import { formatTime } from '../core/time/format-time';
import { atStore } from '../core/time/store-time';
import { type ReadyTime, readyTime } from '../open-order/ready-time';
import { RootStore } from '../state/root-state';
import { countdownText, nearDayKey, offersArrivalNotice, readyTimeOf } from './order-rules';

/** What screens say about the time and the handoff of a placed order. What depends on the present reads the `Clock`. */
@Injectable({ providedIn: 'root' })
export class OrderTexts {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);
  private readonly platform = inject(Platform);
  private readonly clock = inject(Clock);

  /** The day on which the order is ready, or with `timeOnly` the time, rounded up to five minutes. */
  getDateForOrder(order: Order, timeOnly = false, store?: Restaurant | null): string {
    store ??= this.store.getValue().appState.selectedLocation;
    const ready = readyTimeOf(order, store);
    if (!ready) return '';
    if (timeOnly) return formatTime(ready.plus({ minutes: (60 - ready.minute) % 5 }), 'hh:mma');
    const day = nearDayKey(ready, atStore(this.clock.now(), store));
    return day ? this.translate.instant(day) : formatTime(ready, 'dddd, MMMM Do YYYY');
  }

  canDisplayArrivalNotificationButton(order: Order, store: Restaurant | null | undefined): boolean {
    const isPhone = environment.isMobileApp || this.platform.is('mobileweb');
    return offersArrivalNotice(order, store, this.clock.now(), isPhone);
  }

  // The platform's interface: nothing in this app uses what follows.

  /** With `verbose` and no countdown it gives the time with its label. */
  timeTilReady(order: Order, verbose = false): string | ReadyTime {
    if (order.status === 'Canceled') return 'Canceled';
    if (order.status === 'Completed') return order.isDelivery() ? 'Delivered' : 'Picked Up';

    const [label, time] = readyTime(order, true);
    if (!environment.showTimeReadyRange || !environment.countDownReadyTime)
      return verbose ? [label, time] : time;

    const ready = readyTimeOf(order);
    if (order.timemode === 'asap' && ready) return this.countDown(order, ready);
    const lead = verbose ? ['scheduled for', order.isPickup() ? 'pickup' : 'delivery'] : ['', ''];
    return [...lead, time].join(' ');
  }

  getHandoffType({ deliverymode }: Order): string {
    return this.translate.instant(handoffNames[deliverymode ?? ''] ?? 'Order.handoff_options.delivery');
  }

  /** At its end the order counts as completed, until it is read again. */
  private countDown(order: Order, ready: DateTime): string {
    const text = countdownText(ready, this.clock.now());
    if (text) return text;
    order.status = 'Completed';
    return order.isPickup() ? 'Ready Now' : 'Complete';
  }
}
