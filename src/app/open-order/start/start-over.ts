import { Injectable, inject } from '@angular/core';
import { listedLines } from '../../core/models/basket/listed-lines';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';

/** Asks before an order that can't move gives way to a new one. */
@Injectable({ providedIn: 'root' })
export class StartOver {
  private readonly store = inject(RootStore);
  private readonly alerts = inject(Alerts);

  /** The question takes the place of the recorded refusal. */
  isWantedAt({ storename, name }: Restaurant): Promise<boolean> {
    const { basket } = this.store.getValue().appState;
    const lines = listedLines(basket?.products, basket?.restaurant?.menu);
    this.store.dispatch('SET_ERRORS', null);
    return this.alerts.confirm({
      title: 'Order_Start.start_over.title',
      description: 'Order_Start.start_over.description',
      button: 'Order_Start.start_over.button',
      closeButton: 'Order_Start.start_over.keep',
      values: { restaurant: storename ?? name, names: lines.map((line) => line.name).join(', ') },
    });
  }
}
