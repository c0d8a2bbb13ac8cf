import { Injectable, inject } from '@angular/core';
import type { AuthenticatedUser } from '../../core/models/account/user';
import type { CheckoutEvent } from '../../core/models/events/events';
import { environment } from '../../core/settings/environment';
import { BrazeBridge } from '../../native/braze-bridge';
import { EventMoment } from '../event-moment';
import type { EventRecord, TrackingProvider } from '../tracked-events';

/** Tells the phone's customer-engagement SDK who the guest is, and how an order starts and ends. */
@Injectable({ providedIn: 'root' })
export class BrazeService implements TrackingProvider {
  private readonly moment = inject(EventMoment);
  private initialized = false;
  /** The guest whom the SDK knows. */
  private userId?: unknown;
  /** Above 0 from the report of an order's start until a basket is reported empty. */
  private previousBasketQuantity = 0;

  async initProvider(): Promise<boolean> {
    if (environment.isMobileApp && !this.initialized) {
      this.moment.authentication.subscribe((guest) => this.introduce(guest));
      this.initialized = true;
    }
    return this.initialized;
  }

  hasInitialized(): boolean {
    return this.initialized;
  }

  addedToBasket(): void {
    const { basket } = this.moment.value;
    const quantity = basket?.products?.length === 1 ? (basket.products[0].quantity ?? 0) : 0;
    if (quantity <= 0 || this.previousBasketQuantity) return;
    this.previousBasketQuantity = quantity;
    send('startOrder', { basketId: basket?.id });
  }

  removedFromBasket(): void {
    const { basket } = this.moment.value;
    if (basket?.products?.length !== 0) return;
    this.previousBasketQuantity = 0;
    send('basketEmpty', { basketId: basket.id });
  }

  checkoutConversion({ lastSessionOrder, products = [] }: CheckoutEvent): void {
    const basketId = lastSessionOrder?.basket?.id;
    const order = lastSessionOrder?.orderResponse;
    const orderId = order?.id ?? undefined;
    send('endOrder', { orderId, total: order?.total?.toString(), basketId });
    for (const { basketProduct: line } of products) {
      // An entry without a line holds a blank one.
      if (!line?.productId) continue;
      send('purchase', {
        productId: line.productId.toString(),
        productName: line.name ?? undefined,
        basketId,
        orderId,
        quantity: line.quantity?.toString(),
        price: line.totalcost?.toString(),
      });
    }
  }

  private introduce(guest?: AuthenticatedUser | null): void {
    if (!guest?.idpProfile) return;
    const userId = (guest.idpProfile as { user_id?: unknown }).user_id ?? undefined;
    if (userId !== undefined && userId === this.userId) return;
    this.userId = userId;
    send('login', { userId });
  }
}

function send(key: string, record: EventRecord): void {
  // A message that is lost costs the guest nothing.
  BrazeBridge.sendJSON({ key, value: JSON.stringify(record) }).catch(() => {});
}
