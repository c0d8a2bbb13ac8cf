/*
 * Lists the recent orders from the store and opens each one's details in two ways, as a page
 * through its route or as a sheet through `RecentService`. Entering the page asks `OrderService`
 * for fresh orders; the list isn't taken from that call but follows the store.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { Order } from '../../core/models/order/order';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { sheetOf } from '../../widgets/sheets/sheets';
import { OrderService } from '../order.service';
import { CustomOrderDetailsComponent } from './custom-order-details.component';
import { RecentService } from './recent.service';

/** For developers: no guest's screen leads to the details of an order, so this page does. */
@Component({
  selector: 'app-custom-dev-orders',
  imports: [IonContent, RouterLink],
  template: `
    <ion-content>
      <div class="head"><h1 class="head__title">Order Details</h1></div>
      <ul class="group">
        @for (order of orders(); track order.id) {
          <li class="group__head">
            <span>#{{ order.oloid }}, {{ order.deliverymode }}, {{ order.status }}</span>
            <a class="btn btn--text" [routerLink]="['/order/recent/order-details', order.id]">Page</a>
            <button class="btn btn--text" type="button" (click)="openSheet(order)">Sheet</button>
          </li>
        } @empty {
          <li class="lead">Sign in as a guest with orders, such as gus&#64;vellani.example.</li>
        }
      </ul>
    </ion-content>
  `,
  styles: 'li > span { flex: 1 }',
})
export class CustomDevOrdersComponent extends SeoPageBase {
  private readonly orderService = inject(OrderService);
  private readonly recentService = inject(RecentService);

  /**
   * Undefined until the store emits, which the template treats like an empty list, so the hint to
   * sign in shows meanwhile.
   */
  protected readonly orders = toSignal(inject(AppStateSelectors).recent);

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    // Runs at each entering, as Ionic may keep the page alive between visits. It isn't awaited:
    // the orders already in the store show in the meantime.
    void this.orderService.doRefresh();
  }

  protected openSheet({ id }: Order): Promise<void> {
    // The sheet gets the same id that the link puts in the address, here as text.
    return this.recentService.openOrderDetailsModal(String(id), CustomOrderDetailsComponent, sheetOf(0.9));
  }
}
