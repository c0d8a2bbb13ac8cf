import { BaseModel, RawRecord, withParts } from '../base-model';
import { Basket } from '../basket/basket';
import { Order } from './order';
import { PaymentData } from '../payment/payment';

/** What the confirmation page shows about the order just placed. */
export class LastSessionOrder extends BaseModel {
  paymentData: PaymentData | null = null;
  orderResponse: Order | null = null;
  basket: Basket | null = null;

  constructor(raw: RawRecord) {
    super();
    this.initialize(withParts(raw, { basket: Basket, paymentData: PaymentData, orderResponse: Order }));
  }

  /** What stays once the order is nobody's business here: by its id, the basket is still known as paid. */
  withoutContents(): LastSessionOrder {
    return new LastSessionOrder({ basket: { id: this.basket?.id } });
  }
}
