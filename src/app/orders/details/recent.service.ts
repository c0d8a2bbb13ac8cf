import { Injectable, type Type, inject } from '@angular/core';
import { loadPart } from '../../core/load-part';
import type { Order } from '../../core/models/order/order';
import { ModalOptions } from '../../core/models/screen';
import { environment } from '../../core/settings/environment';
import { getNow } from '../../core/time/store-time';
import { Sheets } from '../../widgets/sheets/sheets';

const defaultRecentDays = 90;

/** Tells which orders count as recent, and shows one of them in a sheet. */
@Injectable({ providedIn: 'root' })
export class RecentService {
  private readonly sheets = inject(Sheets);

  /** The orders that were placed within the last `recentOrdersDays` days. */
  checkOldestSupportedDay(orders: Order[] | null | undefined): Order[] | undefined {
    const oldest = getNow().minus({ days: environment.recentOrdersDays ?? defaultRecentDays });
    return orders?.filter(({ timeplaced }) => Number(timeplaced) > Number(oldest));
  }

  /** Settles once the sheet begins to close. */
  async openOrderDetailsModal(
    orderId: string | number,
    component?: Type<unknown>,
    options = new ModalOptions(),
  ): Promise<void> {
    const view =
      component ?? (await loadPart(() => import('./order-details.component'))).OrderDetailsComponent;
    const componentProps = { isModalView: true, id: orderId };
    await this.sheets.open(view, { cssClass: 'order-details', componentProps }, options);
  }
}
