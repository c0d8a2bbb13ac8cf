/*
 * Runs the renewal of a basket through the app's actions, against a backend that can be told to
 * refuse calls. Each test starts with two lines in the bag. The renewal is set off by
 * `initializeBasket` or by signing in or out, and the outcome is compared with what was held
 * before: what is carried over, what stays behind, what survives a refusal, and which baskets must
 * not be created again.
 */
import { openAlert } from '../../../../testing/alerts';
import { HeadlessApp, allModes } from '../../../../testing/headless-app';
import { placeOrder } from '../../../../testing/place-order';
import { DeliveryAddress } from '../../../core/models/basket/basket-parts';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { LastSessionOrder } from '../../../core/models/order/last-session-order';
import { DateTime } from '../../../core/time/date-time';

describe('A basket that is created again for another guest', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2), app.line('One Very Good Cookie')]);
  });

  afterEach(() => {
    // Undoes the `console.error` spy, which would otherwise stay in place for later tests.
    vi.restoreAllMocks();
    app.close();
  });

  it('has the same lines, options and answers', async () => {
    const { actions } = app;
    await actions.makeCurbside();
    const field = app.state.basket!.customfields!.find(({ label }) => label === 'Vehicle Color')!;
    await actions.setCustomField(Object.assign(field, { value: 'Red' }), app.state.basket!.id);
    await actions.setTimeWanted(DateTime.now().plus({ days: 1 }).startOf('hour'));
    await actions.applyCoupon('WELCOME10');
    // Taken before the renewal, because `app.state` holds the copy afterwards.
    const { id, bag, timewanted } = { ...app.state.basket!, bag: app.bag };

    await actions.initializeBasket();
    const { basket } = app.state;
    expect(basket!.id).not.toBe(id);
    expect(app.bag).toEqual(bag);
    expect(basket).toMatchObject({ deliverymode: 'curbside', coupon: { couponcode: 'WELCOME10' } });
    expect(basket!.timewanted!.valueOf()).toBe(timewanted!.valueOf());
    // Only label and value have to match; the copy's field may differ in its other properties.
    expect(basket!.customfields).toContainEqual(
      expect.objectContaining({ label: 'Vehicle Color', value: 'Red' }),
    );
    expect(app.state.errors).toBeUndefined();
  });

  it('has no address of the last guest when there was no dish in it', async () => {
    await app.signIn();
    const home = { streetaddress: '1755 N Clybourn Ave', city: 'Chicago', zipcode: '60614' };
    // This basket has no lines, so on sign-out `renew` takes the contents from the newly created
    // basket, and the delivery mode and address stay behind.
    await app.actions.createBasket(allModes, null, 'delivery', new DeliveryAddress(home));
    await app.actions.clearAuthentication();
    const told = () => app.state.alertContent?.description;
    // `renew` doesn't wait for the notice, so its text can appear after the sign-out has finished.
    await vi.waitFor(() => expect(told()).toContain('Your order is now set for pickup.'));
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    expect(app.state.basket).toMatchObject({ deliverymode: 'pickup', deliveryaddress: null });
  });

  it.each([
    ['the basket', /baskets.create/],
    ['the lines', /products.batch/],
    ['everything but the basket', /baskets\/(?!create)/],
  ])('loses nothing when the backend refuses %s', async (_, call) => {
    const { bag } = app;
    vi.spyOn(console, 'error').mockReturnValue();
    // A refused creation ends `renew` before there is a copy. Refused lines leave at best an empty
    // copy, which is not published in place of a bag with lines.
    app.backend.refuse(call, 'Not now');
    await app.actions.initializeBasket();
    expect(app.bag).toEqual(bag);
    await app.actions.openModalWithErrors('Heads Up');
    // Several refused calls may each leave an entry, so the set checks the distinct messages and
    // not their number.
    expect(new Set(app.state.alertContent!.description)).toEqual(new Set(['Not now']));
  });

  it('does without the options that the backend refuses, and says so', async () => {
    const { bag } = app;
    await app.actions.applyCoupon('WELCOME10');
    await app.actions.makeCurbside();
    app.backend.refuse(/coupon/, 'The promo code has expired.');
    app.backend.refuse(/deliverymode/, 'No curbside today.');
    await app.actions.initializeBasket();
    expect(app.bag).toEqual(bag);
    // The order counts: first the backend's refusals, handoff mode before coupon, then what the
    // guest has lost by them.
    expect((await openAlert()).description).toEqual([
      'No curbside today.',
      'The promo code has expired.',
      'Your order is now set for pickup.',
      expect.stringContaining('promo code or reward is no longer applied'),
    ]);
  });

  it('keeps what is added meanwhile, and what a second change of guest finds', async () => {
    const juice = app.line('Apple Juice Box');
    await Promise.all([
      app.actions.initializeBasket(),
      app.actions.initializeBasket(),
      app.actions.addToBasket([juice]),
    ]);
    // The juice added meanwhile keeps a line of its own, so the bag ends with 2 and 1 and not with
    // a single line of 3.
    expect(app.bag).toEqual(['2 Apple Juice Box', '1 One Very Good Cookie', '1 Apple Juice Box']);
  });

  it('takes no reward along, which belongs to the member who applied it', async () => {
    await app.signIn();
    await app.actions.getRewards();
    await app.actions.applyReward(app.state.rewards![0] as OloReward);
    const { bag } = app;
    // Empties the record in place, so that the last check sees only requests sent from the
    // sign-out on.
    app.backend.sent.length = 0;
    await app.actions.clearAuthentication();
    expect([app.bag, app.state.basket!.appliedrewards]).toEqual([bag, []]);
    expect(app.backend.sent).not.toContainEqual(expect.stringContaining('byref'));
  });

  it('is not the one that holds changes to a placed order, when they were begun signed out', async () => {
    await app.actions.modifyRecentOrder(await placeOrder(app));
    const { basket } = app.state;
    await app.signIn();
    // `toBe` asks for the very same object: `renew` has to return before it creates or publishes
    // anything.
    expect(app.state.basket).toBe(basket);
  });

  it('is not the one that was just ordered', async () => {
    const { basket } = app.state;
    // Puts the open basket into the store as the one last ordered, without going through a submit.
    app.actions.getStore().dispatch({
      type: 'SET_LAST_SESSION_ORDER',
      payload: new LastSessionOrder({ basket }),
    } as { type: string });
    await app.actions.initializeBasket();
    expect(app.state.basket).toBe(basket);
  });
});
