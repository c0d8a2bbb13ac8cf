import { DeliveryAddress } from '../app/core/models/basket/basket-parts';
import type { Order } from '../app/core/models/order/order';
import { type HeadlessApp, allModes } from './headless-app';
import { paymentFor } from './payment';

/** Orders juice and a cookie for tomorrow, so that the order can still be changed, and empties the bag. */
export async function placeOrder(app: HeadlessApp, mode = 'pickup'): Promise<Order> {
  const address = new DeliveryAddress({
    streetaddress: '1800 N Clybourn Ave',
    city: 'Chicago',
    zipcode: '60614',
  });
  await app.actions.createBasket(allModes, null, mode, mode === 'delivery' ? address : null);
  await app.actions.addToBasket([app.line('Apple Juice Box', 10), app.line('One Very Good Cookie', 3)]);
  await app.actions.setTimeWanted(
    app.state.basket!.getCurrentTime().plus({ days: 1 }).set({ hour: 12, minute: 0 }),
  );
  const order = await app.actions.checkout(paymentFor(app.state.basket!));
  app.actions.forgetPendingSubmit();
  app.actions.clearBasket();
  return order;
}
