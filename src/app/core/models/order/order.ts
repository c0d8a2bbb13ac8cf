import { DateTime } from '../../time/date-time';
import { atStore, getNow, readStoreTime } from '../../time/store-time';
import { RawRecord, withParts } from '../base-model';
import { CustomField, DeliveryAddress, DeliveryStatus, Discount, Fee, Tax } from '../basket/basket-parts';
import { BasketProduct } from '../basket/basket-product';
import { OrderBase } from '../basket/order-base';
import type { Restaurant } from '../restaurant/restaurant';

/** A placed order. */
export class Order extends OrderBase {
  arrivalstatus: string | null = null;
  billingaccountid: number | string | null = null;
  billingaccountids: (number | string)[] | null = null;
  customerhandoffcharge: number | null = null;
  customfields: CustomField[] | null = null;
  deliveryaddress: DeliveryAddress | null = null;
  deliverymode: string | null = null;
  discount: number | null = null;
  discounts: Discount[] | null = null;
  hasolopass: boolean | null = null;
  /** The backend's id; the guest knows the order by its `oloid`. */
  id: string | null = null;
  iseditable: boolean | null = null;
  mode: string | null = null;
  oloid: string | null = null;
  orderref: string | null = null;
  posreferenceresponse: string | null = null;
  products: BasketProduct[] | null = null;
  salestax: number | null = null;
  status: string | null = null;
  subtotal: number | null = null;
  taxes: Tax[] | null = null;
  timemode: string | null = null;
  /** On the restaurant's clock; the backend's text while the restaurant is unknown. */
  timeplaced: DateTime | string | null = null;
  total: number | null = null;
  vendorextref: string | null = null;
  vendorid: number | string | null = null;
  vendorname: string | null = null;
  deliveries: DeliveryStatus[] | null = null;
  tip: number | null = null;
  unavailableproducts: BasketProduct[] | null = null;
  error: any = null;
  success: any = null;
  /** The restaurant fires the order by hand, at a time that the guest chose. */
  manualFireAsScheduledTime = false;
  /** As `timeplaced`. */
  declare readytime?: DateTime | string | null;
  declare restaurant?: Restaurant;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const record = withParts(raw, {
      unavailableproducts: [BasketProduct],
      products: [BasketProduct],
      taxes: [Tax],
      deliveries: [DeliveryStatus],
      discounts: [Discount],
      customfields: [CustomField],
      deliveryaddress: DeliveryAddress,
      fees: [Fee],
    });
    this.initialize(withTimes(record));
  }

  getCurrentTime(): DateTime {
    return atStore(getNow(), this.restaurant);
  }

  inASAPMode(): boolean {
    return this.timemode === 'asap' || (this.inManualFireMode() && !this.manualFireAsScheduledTime);
  }

  inLaterMode(): boolean {
    return (
      this.timemode === 'advance' ||
      this.timemode === 'later' ||
      (this.inManualFireMode() && this.manualFireAsScheduledTime)
    );
  }

  /** Unlike a basket's, a drive-thru order is no pickup order. */
  isPickup(): boolean {
    return this.isInStorePickup() || this.isCurbside();
  }

  /** The order as it stands once it has been cancelled. */
  asCancelled(): Order {
    return new Order({ ...this, status: 'Canceled', iseditable: false });
  }

  // The platform's interface: nothing in this app uses what follows.

  isScheduledOrder(): boolean {
    return this.status === 'Scheduled';
  }
}

/** Changes the given copy. */
function withTimes(record: RawRecord): RawRecord {
  const store = record.restaurant;
  for (const key of ['timeplaced', 'readytime']) {
    if (store && record[key]) record[key] = readStoreTime(record[key], store.utcoffset);
  }
  const wanted = record.customfields?.find((field: CustomField) => field.label === 'timewanted')?.value;
  if (!wanted) return record;
  const time = DateTime.fromISO(wanted);
  if (time.isValid) record.readytime = atStore(time, store);
  return { ...record, manualFireAsScheduledTime: true };
}
