/*
 * Shows one order or favourite with the brand's own view, as a page or as a sheet. Loading,
 * cancelling and closing come from `OrderDetailsBase`; this class derives from the order what the
 * template displays. When the base sets another order, for example after a cancellation, `facts`
 * is worked out again.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomBasketCardComponent } from '../../basket/basket-card/custom-basket-card.component';
import { formatTime } from '../../core/time/format-time';
import { phoneLink } from '../../locations/phone-link';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { IconComponent } from '../../widgets/icon.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';
import { KeepFocusDirective } from '../../widgets/page/keep-focus.directive';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { canBeChanged, isOver, readyTimeOf } from '../order-rules';
import { OrderHeartComponent } from '../parts/order-heart.component';
import { CustomPickupLocationCardComponent } from './custom-pickup-location-card.component';
import { CustomSheetFactsComponent } from './custom-sheet-facts.component';
import { OrderDetailsBase, orderDetailsProviders } from './order-details-base';
import { progressOf } from './order-status';

/**
 * `orderDetailsProviders` gives each instance its own `PageVisit` and `ShownOrder`, so a sheet
 * over a page doesn't share the page's order or end its visit.
 */
@Component({
  selector: 'app-custom-order-details',
  templateUrl: './custom-order-details.component.html',
  styleUrl: './custom-order-details.component.css',
  providers: orderDetailsProviders,
  imports: [
    BusyDirective,
    CustomBasketCardComponent,
    CustomFooterComponent,
    CustomPickupLocationCardComponent,
    CustomSheetFactsComponent,
    IconComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    KeepFocusDirective,
    NgTemplateOutlet,
    OrderHeartComponent,
    OutsideLinkDirective,
    RetryNoticeComponent,
    RouterLink,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class CustomOrderDetailsComponent extends OrderDetailsBase {
  /**
   * An arrow function, so that it keeps its `this` when the template hands it on as a value. It
   * passes no refresher, as there is none to complete.
   */
  protected readonly retry = () => this.doRefresh();
  /**
   * Undefined while no order is there, as before the first answer or for a favourite, so the
   * template has to check it first.
   */
  protected readonly facts = computed(() => {
    const order = this.order();
    if (!order) return undefined;
    const ready = readyTimeOf(order);
    // Without a ready time, `ready` stays empty and nothing is formatted. The no-break spaces in
    // the pattern keep "March 7" and "5:30 PM" whole, so that a line can break only after a comma.
    return {
      isOver: isOver(order),
      canBeChanged: canBeChanged(order),
      progress: progressOf(order),
      ready: ready && formatTime(ready, 'dddd, MMMM\u00a0D, h:mm\u00a0A'),
      guestPhone: phoneLink(order.deliveryaddress?.phonenumber),
    };
  });
}
