/*
 * Runs whole starts of an order against a headless app with a scripted backend, and checks what is
 * left of the open order afterwards. A test fills a bag at one restaurant, tells the backend what
 * to refuse, hold or cut off, and then starts at one or more other restaurants. The first group
 * covers starts that succeed, the second mostly those that fail, after which the former order
 * should be back. What the guest is told counts as much as the state, so many tests end with the
 * text of the open alert or with its absence.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { answerAlert } from '../../../testing/alerts';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { Basket } from '../../core/models/basket/basket';
import { CustomField } from '../../core/models/basket/basket-parts';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { provideTexts } from '../../core/texts/provide-texts';
import { FinderService } from '../../locations/finder/finder.service';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { Sheets } from '../../widgets/sheets/sheets';
import { AvailabilityService } from '../availability/availability.service';
import type { AttemptOptions } from './order-attempt';

const byDriver = 2101;
const lacksJuice = 2203;
const [juice, cookie] = ['Apple Juice Box', 'One Very Good Cookie'];
const inChicago = { city: 'Chicago', state: 'IL', zipcode: '60614' };
const home = new SavedDeliveryAddress({ ...inChicago, streetaddress: '1755 N Clybourn Ave' });

describe('What a start does to the open order', () => {
  const openDialog = vi.fn();
  const router = { navigate: async () => true, url: '/order' };
  let app: HeadlessApp;

  // The dialog mock and the router object outlive a single test, so both are reset here. By
  // default the dialog answers true, which is the one answer that lets lines go.
  beforeEach(() => {
    openDialog.mockReset().mockResolvedValue({ data: true });
    router.url = '/order';
    app = new HeadlessApp([
      provideTexts(),
      { provide: Router, useValue: router },
      { provide: Sheets, useValue: { open: openDialog } },
      { provide: Platform, useValue: { is: () => false } },
    ]);
  });

  afterEach(() => app.close());

  // Undefined when no alert is open, even if the content of an earlier one is still in the state.
  // Several messages in one alert are joined by line breaks.
  const shownAlert = () =>
    app.state.openAlert ? app.state.alertContent?.description?.join('\n') : undefined;

  // Tries the restaurants in the order of the ids. A start that throws counts as false, so a test
  // can't tell it from one that was declined except by the alert.
  async function start(ids: number[], options: AttemptOptions = {}) {
    const all = (await TestBed.inject(ZenmurLocationService).locations())!;
    const stores = ids.map((id) => all.find((store) => store.id === id)!);
    // Each of them claims to deliver; the backend refuses where that isn't so.
    for (const store of stores) store.supportsdispatch ||= !store.candeliver;
    const finder = TestBed.inject(FinderService);
    return finder.basketAttempt(stores, options).catch(() => false);
  }

  // The restaurant is loaded before the lines are built by name, and the bag is filled in one
  // call.
  async function fill(store: number, ...products: string[]) {
    await app.actions.getLocation(store);
    await app.actions.addToBasket(products.map((name) => app.line(name)));
  }

  const scheduleTomorrowAt = (hour: number) =>
    app.actions.setTimeWanted(app.state.basket!.getCurrentTime().plus({ days: 1 }).set({ hour, minute: 0 }));

  // Makes the check before a transfer find nothing, so that no dialog opens and a line is lost
  // only in the transfer itself.
  const foreseeNothing = () =>
    vi.spyOn(TestBed.inject(AvailabilityService), 'checkForUnavailableProducts').mockResolvedValue([]);

  describe('when it succeeds', () => {
    // The first restaurant costs the order its juice and then refuses the address; the second one
    // takes what is left. The guest hears of the juice in both cases, since even a line given up
    // on purpose was given up for a restaurant that didn't get the order.
    it.each([
      ['that a transfer dropped', foreseeNothing],
      ['that the guest gave up', () => {}],
    ])('names a line %s at a restaurant that then refused the address', async (_case, prepare) => {
      await fill(pickupOnly, juice, cookie);
      prepare();
      expect(await start([lacksJuice, allModes], { address: home })).toBe(true);
      expect(app.bag).toEqual([`1 ${cookie}`]);
      expect(shownAlert()).toBe(`We’re sorry, these items are no longer in your bag: ${juice}`);
    });

    // The counterpart of the test above: here the restaurant for which the guest gave the line up
    // also takes the order, so the loss is no news.
    it('says nothing more of a line that the guest gave up for this restaurant', async () => {
      await fill(pickupOnly, juice, cookie);
      // A closed restaurant would say that it has moved the time; this one closes at night and on Sundays.
      const now = app.state.basket!.getCurrentTime();
      // One day after a Saturday is a closed Sunday, so the time moves on two days, to Monday
      // noon. On a Friday one day is enough and gives Saturday noon.
      const isSaturday = now.weekday === 6;
      await app.actions.setTimeWanted(now.plus({ days: isSaturday ? 2 : 1 }).set({ hour: 12, minute: 0 }));
      expect(await start([lacksJuice])).toBe(true);
      expect(shownAlert()).toBeUndefined();
    });

    // Two things go wrong in one start: the transfer drops the juice unannounced, and the new
    // restaurant refuses the time. The second must not replace the message about the first.
    it('says that the wanted time was refused, in one alert with the lost lines', async () => {
      await fill(allModes, juice, cookie);
      await scheduleTomorrowAt(3);
      foreseeNothing();
      app.backend.refuse(/PUT .*timewanted/, 'We are closed then.');
      await start([lacksJuice]);
      expect(app.state.alertContent?.title).toBe('Heads Up');
      expect(shownAlert()).toContain('We are closed then.');
      expect(shownAlert()).toContain('We couldn’t keep the time you chose (Tomorrow at 3:00 AM).');
      expect(shownAlert()).toContain(juice);
    });

    it('takes along the lines of a bag that has not been read yet', async () => {
      await fill(pickupOnly, juice);
      // Puts a basket into the state that has an id and a restaurant but no products, while the
      // backend still holds the juice. Missing products must not be taken for an empty bag.
      app.actions.setBasket(new Basket({ id: app.state.basket!.id, vendorid: pickupOnly }));
      await start([allModes]);
      expect(app.bag).toEqual([`1 ${juice}`]);
    });
  });

  describe('when it comes to nothing', () => {
    // Both cases fail at the second restaurant, but at different points. With false the guest
    // stops at the dialog, which needs no alert; with true the juice is removed first and the
    // address refused afterwards, so the refusal is shown and the line has to be added again.
    it.each([
      ['the guest cancels at the second restaurant', false],
      ['the guest gives a line up in vain', true],
    ])('puts restaurant, mode, time and lines back after %s', async (_case, answer) => {
      await fill(allModes, cookie);
      // Quantity and recipient differ from the defaults, so a line that is put back by its name
      // alone would fail the comparison below.
      await app.actions.addToBasket([Object.assign(app.line(juice, 2), { recipient: 'Mia' })]);
      await app.actions.setDeliveryMode('drivethru');
      await scheduleTomorrowAt(3);
      openDialog.mockResolvedValue({ data: answer });
      app.backend.refuse(/(delivery|dispatch)address/);

      expect(await start([byDriver, lacksJuice], { address: home })).toBe(false);
      expect(openDialog).toHaveBeenCalled();
      expect(app.state.selectedLocation?.id).toBe(allModes);
      expect(app.state.basket).toMatchObject({
        vendorid: allModes,
        deliverymode: 'drivethru',
        timewanted: { hour: 3 },
        products: [{ name: cookie }, { name: juice, quantity: 2, recipient: 'Mia' }],
      });
      expect(shownAlert()).toBe(answer ? 'Refused by the test' : undefined);
    });

    // Giving up the only line leaves nothing to carry back, and the order ends up in a new basket
    // with another id. Whatever hung on the old basket has to be applied again.
    it('puts promo code, tip and curbside answers back when the only line was given up', async () => {
      await fill(allModes, juice);
      await app.actions.makeCurbside();
      const { id, customfields } = app.state.basket!;
      await app.actions.setCustomField(new CustomField({ ...customfields![0], value: 'Red' }), id);
      await app.actions.applyCoupon('WELCOME10');
      await app.actions.applyTip(1, 2);

      await start([lacksJuice], { address: home });
      // The changed id proves that the values below were written to a new basket and didn't merely
      // survive in the old one.
      expect(app.state.basket!.id).not.toBe(id);
      expect(app.state.basket).toMatchObject({ coupon: { couponcode: 'WELCOME10' }, tip: 2 });
      expect(app.state.basket!.customfields![0].value).toBe('Red');
      expect(app.state.tipIndex).toBe(1);
      expect(shownAlert()).toBeUndefined();
    });

    // Two starts in a row: the first can restore the reward, the second is refused both reward and
    // tip. The guest then gets a line for each of them in the same alert.
    it('puts a reward back, and says so when discount and tip are refused', async () => {
      await app.signIn();
      await fill(allModes, juice);
      await app.actions.getRewards();
      await app.actions.applyReward(app.state.rewards![0] as OloReward);
      await app.actions.applyTip(1, 2);
      await start([lacksJuice], { address: home });
      expect(app.state.basket!.appliedrewards).toHaveLength(1);

      app.backend.refuse(/PUT .*(byref|tip)/);
      await start([lacksJuice], { address: home });
      expect(shownAlert()).toMatch(/reward is no longer applied.*\n.*tip is no longer on the order/);
    });

    // The refused transfer names the juice, and no other restaurant is left to try. Declining
    // keeps order and bag; agreeing begins an empty order at the new restaurant.
    it.each([
      ['secondary', false, [allModes, ['1 Apple Juice Box']]],
      ['primary', true, [pickupOnly, []]],
    ] as const)(
      'asks before it starts over when the only restaurant refuses a line (%s)',
      async (answer, isBegun, expected) => {
        await fill(allModes, juice);
        app.backend.refuse(/transfer/, `${juice} is currently unavailable.`);
        // Not awaited yet, because the start can't end before the alert has been answered.
        const attempt = start([pickupOnly]);
        expect(await answerAlert(answer)).toMatchObject({ title: 'Start a New Order?' });
        expect(await attempt).toBe(isBegun);
        expect([app.state.basket?.vendorid, app.bag]).toEqual(expected);
        expect(shownAlert()).toBeUndefined();
      },
    );

    // The same question is answered with yes twice. The first time no new basket can be created,
    // so the old order must still be whole; the second time it works, and only the tip is reported
    // as lost.
    it('says so when the new order that the guest agreed to can’t begin, and what it lost when it can', async () => {
      await fill(allModes, juice);
      await app.actions.applyTip(1, 2);
      app.backend.refuse(/transfer/, `${juice} is currently unavailable.`);
      app.backend.disconnect(/baskets.create/);
      const failed = start([pickupOnly]);
      await answerAlert('primary');
      expect(await failed).toBe(false);
      expect(shownAlert()).toBe('We couldn’t start your order. Please try again.');
      expect([app.state.basket?.vendorid, app.bag]).toEqual([allModes, [`1 ${juice}`]]);

      app.actions.closeAlertModal();
      app.backend.recover();
      app.backend.refuse(/transfer/, `${juice} is currently unavailable.`);
      const begun = start([pickupOnly]);
      await answerAlert('primary');
      expect(await begun).toBe(true);
      expect(shownAlert()).toBe('Your tip is no longer on the order. You can add it again before you pay.');
    });

    // Silence proves nothing about the restaurant, so the start stops at once. Of two restaurants
    // only the first is asked, and the single call that isn't a GET is its transfer.
    it('keeps the order’s own restaurant when nobody answers, also at the next start of the app', async () => {
      await fill(allModes, juice);
      app.backend.disconnect(/transfer/);
      const before = app.backend.sent.length;
      expect(await start([pickupOnly, lacksJuice])).toBe(false);
      // Neither the next restaurant nor the way back asks for anything.
      expect(app.backend.sent.slice(before).filter((call) => !call.startsWith('GET'))).toHaveLength(1);
      expect(app.state.selectedLocation?.id).toBe(allModes);

      // A new run of the app has to find the same restaurant and bag. The test waits for the
      // refresh, not just for the load, so that the state has been compared with the backend.
      app.restart();
      const loader = TestBed.inject(StoreConfigLoader);
      void loader.load();
      await loader.refreshed;
      expect(app.state).toMatchObject({ basket: { vendorid: allModes }, selectedLocation: { id: allModes } });
      expect(app.bag).toEqual([`1 ${juice}`]);
    });

    // The transfer takes effect but its answer is lost, and the basket can't be read either. Until
    // a read succeeds the app doesn't know where the order is and must not claim a move.
    it('says where the order is as soon as that is known, when the answer to its move was lost', async () => {
      await fill(allModes, juice);
      app.backend.loseAnswers(/transfer/);
      app.backend.disconnect(/GET .baskets/);
      expect(await start([pickupOnly])).toBe(false);
      expect(shownAlert()).not.toContain('has moved');
      app.backend.recover();
      await app.actions.getBasket(true);
      expect(shownAlert()).toMatch(/has moved from Vellani Clybourn to Vellani Bryant Park/);
    });

    // A lost connection may leave something to be told later. Once the guest has closed the alert
    // and done something else with success, no late message may come up.
    it.each([
      ['removes a dish', () => app.actions.deleteFromBasket(app.state.basket!.products![0])],
      ['starts again', () => start([pickupOnly])],
    ])('says nothing more of a lost connection when the guest then %s', async (_, goOn) => {
      await fill(allModes, juice, cookie);
      app.backend.disconnect(/baskets/);
      expect(await start([pickupOnly])).toBe(false);
      app.actions.closeAlertModal();
      app.backend.recover();
      await goOn();
      expect(shownAlert()).toBeUndefined();
    });

    // The guest had no order before, so a failed start would normally take the new one away again.
    // Here its menu is already open, and removing the basket or going on to the second restaurant
    // would pull it from under the guest.
    it('leaves the order with the menu that the guest has opened meanwhile', async () => {
      const release = app.backend.hold(/baskets.create/);
      app.backend.refuse(/(delivery|dispatch)address/);
      const attempt = start([allModes, byDriver], { address: home });
      // The restaurant is selected while the creation of the basket is still held back. Only after
      // that can the address be changed to its menu, and only then may the backend answer.
      await vi.waitFor(() => expect(app.state.selectedLocation?.id).toBe(allModes));
      router.url = `/location/${app.state.selectedLocation!.slug}/menu`;
      release();
      expect(await attempt).toBe(false);
      expect([app.state.basket?.vendorid, app.state.selectedLocation?.id]).toEqual([allModes, allModes]);
    });

    // The start brings a new address, but the restaurant doesn't deliver. The way back has to
    // restore the old address along with restaurant and mode, not the one that was just tried.
    it('keeps a delivery going to its former address', async () => {
      await fill(allModes, cookie);
      await app.actions.makeDelivery(home.toDeliveryAddress());
      const address = new SavedDeliveryAddress({ ...inChicago, streetaddress: '612 W Wellington Ave' });
      await start([pickupOnly], { address });
      expect(app.state.basket).toMatchObject({
        vendorid: allModes,
        deliverymode: 'delivery',
        deliveryaddress: { streetaddress: home.streetaddress },
      });
      expect(shownAlert()).toBeUndefined();
    });

    // The two addresses differ in the building field alone. A comparison by street and city would
    // take the unanswered change from #4 to #5 for no change at all.
    it('doesn’t take another flat in the house for the one that nobody confirmed', async () => {
      await fill(allModes, cookie);
      const flat = (building: string) => new SavedDeliveryAddress({ ...home, building });
      await app.actions.makeDelivery(flat('#4').toDeliveryAddress());
      app.backend.disconnect(/deliveryaddress/);
      expect(await start([allModes], { address: flat('#5') })).toBe(false);
      expect(app.state.basket?.deliveryaddress?.building).toBe('#4');
    });

    // The guest gave the juice up for a restaurant that then refused the address. The order
    // returns, but adding the line again is refused, so this time the loss has to be reported.
    it('names the line that can’t be put back', async () => {
      await fill(allModes, juice, cookie);
      app.backend.refuse(/POST .*products/);
      await start([lacksJuice], { address: home });
      expect(app.state.basket?.vendorid).toBe(allModes);
      expect(shownAlert()).toBe(`We’re sorry, these items are no longer in your bag: ${juice}`);
    });

    it('says where the order is when it can’t be moved back, and tries only once', async () => {
      await fill(allModes, cookie);
      const transfers = () => app.backend.sent.filter((call) => call.includes('/transfer'));
      // Holds the move there until the connection for transfers is cut, so that the first one
      // still goes through and the one back fails. The count of 2 below is one transfer in each
      // direction, without a second try.
      const release = app.backend.hold(/transfer/);
      const attempt = start([pickupOnly], { address: home });
      await vi.waitFor(() => expect(transfers()).toHaveLength(1));
      app.backend.disconnect(/transfer/);
      release();
      await attempt;
      expect(transfers()).toHaveLength(2);
      expect(app.state.selectedLocation?.id).toBe(pickupOnly);
      expect(shownAlert()).toMatch(/back to Vellani Clybourn. It’s now at Vellani Bryant Park/);
    });

    // With no order to return to, the new basket has to go altogether. The choice of restaurant
    // returns to what it was, which may be none.
    it.each([undefined, pickupOnly])(
      'leaves no order to a guest who had none (chosen: %s)',
      async (chosen) => {
        if (chosen) await app.actions.setLocation(chosen);
        app.backend.refuse(/deliveryaddress/);
        await start([allModes], { address: home });
        expect(app.state.basket).toBeNull();
        expect(app.state.selectedLocation?.id).toBe(chosen);
      },
    );

    // The first start fails after the second has been asked for. Its way back must not bring the
    // order home again, since the second one has the last word; the juice stays out and the cookie
    // moves along.
    it('doesn’t undo a start that was asked for meanwhile', async () => {
      await fill(allModes, cookie);
      const ends = await Promise.all([start([lacksJuice], { address: home }), start([pickupOnly])]);
      expect(ends).toEqual([false, true]);
      expect(app.state.basket?.vendorid).toBe(pickupOnly);
      expect(app.bag).toEqual([`1 ${cookie}`]);
    });
  });
});
