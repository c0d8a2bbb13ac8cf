import type { Basket } from '../../core/models/basket/basket';
import { GenericTrackingEvent } from '../../core/models/events/events';
import type { PaymentData } from '../../core/models/payment/payment';

/** What analytics is told of an order's payment. */
export interface PaymentFacts {
  /** The names of the chosen methods, such as "Apple Pay, Credit Card". */
  paymentType: string;
  /** How a new card was entered, if one is among them. */
  newCard?: { oloPay: boolean; currentPCI?: string | null };
}

/** The events about a card that follow the checkout event of an order. */
export function cardEvents(
  paymentData: PaymentData | null,
  { paymentType, newCard }: PaymentFacts,
): GenericTrackingEvent[] {
  const accounts = paymentData?.billingaccounts ?? [];
  if (!accounts.some(({ billingmethod }) => billingmethod === 'creditcard')) return [];
  const events: object[] = [];
  if (newCard) {
    const provider = newCard.currentPCI?.includes('OLO') ? 'Payment-OLO' : 'Payment-PCI';
    const label = newCard.oloPay ? 'OloPay' : provider;
    events.push({ event: 'event', category: 'Checkout', action: 'Success', label });
  }
  if (accounts.some(({ saveonfile }) => saveonfile === true))
    events.push({ event_name: 'save_payment_info', params: { payment_type: paymentType } });
  return events.map((event) => new GenericTrackingEvent(event));
}

/** The tag manager expects every parameter, with this word in place of an empty one. */
const orUndefined = (value: unknown) => value || 'undefined';

export function paymentSelectedEvent(basket: Basket, paymentType?: string | null): GenericTrackingEvent {
  return new GenericTrackingEvent({
    event: 'add_payment_info',
    category: 'Ecommerce',
    params: {
      location_id: orUndefined(basket.restaurant?.id),
      order_type: orUndefined(basket.deliverymode),
      order_time: basket.inASAPMode() ? 'next available time' : 'scheduled',
      ecommerce: {
        currency: 'USD',
        value: orUndefined(basket.total),
        coupon: orUndefined(basket.appliedrewards?.[0]?.getName()),
        payment_type: orUndefined(paymentType),
        items: (basket.products ?? []).map((line) => ({
          item_id: orUndefined(line.productId),
          item_name: orUndefined(line.name),
          quantity: orUndefined(line.quantity),
          price: orUndefined(line.totalcost),
        })),
      },
    },
  });
}
