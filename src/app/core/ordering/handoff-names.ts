import { OrderBase } from '../models/basket/order-base';

/** What guests call each way to get an order, as keys of screen texts. */
export const handoffNames: Record<string, string> = {
  [OrderBase.MODE_PICKUP]: 'Order.handoff_options.pickup',
  [OrderBase.MODE_CURBSIDE]: 'Order.handoff_options.curbside',
  [OrderBase.MODE_DRIVE_THRU]: 'Order.handoff_options.drive_thru',
  [OrderBase.MODE_DELIVERY]: 'Order.handoff_options.delivery',
  [OrderBase.MODE_DISPATCH]: 'Order.handoff_options.delivery',
};
