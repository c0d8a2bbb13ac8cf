import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { Clock } from '../../core/time/clock';
import { formatTime } from '../../core/time/format-time';
import { atStore } from '../../core/time/store-time';
import { IconComponent } from '../../widgets/icon.component';
import { findHandoffInstructions, nearDayKey, readyTimeOf } from '../order-rules';

/** When a placed order is ready: a range of minutes, or the day and time on the restaurant's clock. */
@Component({
  selector: 'app-custom-ready-time',
  templateUrl: './custom-ready-time.component.html',
  styleUrl: './custom-ready-time.component.css',
  imports: [IconComponent, TranslatePipe],
  host: { '[class.is-canceled]': 'isCanceled()' },
})
export class CustomReadyTimeComponent {
  readonly order = input.required<Order>();
  readonly location = input<Restaurant>();
  /** The estimate that the basket was submitted with. */
  readonly leadMinutes = input<number>();

  private readonly clock = inject(Clock);
  private readonly translate = inject(TranslateService);

  protected readonly isCanceled = computed(() => this.order().status === 'Canceled');

  protected readonly lead = computed(() => {
    const order = this.order();
    if (order.isDelivery())
      return order.inASAPMode() ? 'Confirmation.delivered_in' : 'Confirmation.delivered';
    return order.inASAPMode() ? 'Confirmation.ready_in' : 'Confirmation.ready';
  });

  protected readonly range = computed(() => {
    const minutes = this.leadMinutes();
    return this.order().inASAPMode() && minutes != null ? `${minutes} - ${Number(minutes) + 5}` : undefined;
  });

  protected readonly readyTimeLabel = computed(() => {
    const store = this.location();
    return store && this.order().inLaterMode() ? this.getOrderReadyTime(this.order(), store) : undefined;
  });

  /** Where the guest gets the order. The restaurant may have words of its own, so nothing is said before it is known. */
  protected readonly instructions = computed(() => {
    const [order, store] = [this.order(), this.location()];
    if (!store || order.isDelivery() || this.isCanceled()) return undefined;
    return findHandoffInstructions(order, store);
  });

  /** The wait that is left, on the face of an hour. */
  protected readonly ring = computed(() => {
    const order = this.order();
    const ready = this.location() && readyTimeOf(order, this.location());
    if (!ready || order.timemode !== 'asap' || this.isCanceled()) return undefined;
    const now = this.clock.now();
    return { from: now.minute / 60, left: Math.min(Math.max(ready.diff(now, 'hour'), 0), 1) };
  });

  /** ["Tomorrow", "July 5", "8:15am"] */
  getOrderReadyTime(order: Order, store: Restaurant): [day: string, date: string, time: string] | undefined {
    const ready = readyTimeOf(order, store);
    if (!ready) return undefined;
    const dayKey = nearDayKey(ready, atStore(this.clock.now(), store));
    const day = dayKey ? this.translate.instant(dayKey) : formatTime(ready, 'dddd');
    return [day, formatTime(ready, 'MMMM D'), formatTime(ready, 'h:mma')];
  }
}
