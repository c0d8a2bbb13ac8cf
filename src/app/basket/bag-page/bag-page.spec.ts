/*
 * Drives the bag component against a headless app, following the way from a press on checkout
 * through the time dialog and the validation to the next route. In the suite, each test starts at
 * the bag with one line in the basket and the page already entered, so work begun on entry may
 * still be running. The results are read from the router's URL, the store and the list of calls
 * that the backend received. The suite blanks the template to test the class alone, while the last
 * test renders the real one.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideDialogs } from '../../../testing/dialogs';
import { textsOf } from '../../../testing/forms';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { Basket } from '../../core/models/basket/basket';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { provideTexts } from '../../core/texts/provide-texts';
import { SharedComponentService } from '../../open-order/order-type/shared-component.service';
import { RootStore } from '../../state/root-state';
import { BagService } from '../bag.service';
import { LineChanges } from '../basket-card/line-changes';
import { CustomBagComponent } from './custom-bag.component';

describe('The way from the bag to the checkout', () => {
  let app: HeadlessApp;
  let page: CustomBagComponent;
  const dialog = vi.fn<(step: string) => Promise<true>>();
  const url = () => TestBed.inject(Router).url;
  const validations = () => app.backend.sent.filter((call) => call.endsWith('/validate'));
  // Advance mode without a wanted time is what makes the gate ask for a time instead of
  // validating.
  const loseTime = () =>
    app.actions.setBasket(new Basket({ ...app.state.basket, timemode: 'advance', timewanted: null }));

  beforeEach(async () => {
    dialog.mockReset().mockResolvedValue(true);
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([{ path: '**', children: [] }]),
      { provide: SharedComponentService, useValue: { showTimeModeSelection: dialog } },
    ]);
    // With an empty template the view children are undefined, so no typed tip or code holds up the
    // checkout and nothing has to be rendered.
    TestBed.overrideTemplate(CustomBagComponent, '');
    await TestBed.inject(Router).navigateByUrl('/order/my-bag');
    await app.actions.createBasket(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    page = TestBed.createComponent(CustomBagComponent).componentInstance;
    page.ionViewWillEnter();
  });

  afterEach(() => {
    page.ionViewDidLeave();
    app.close();
  });

  it('is taken once for a double press, and only after the last tap on a stepper has arrived', async () => {
    const [juice] = app.state.basket!.products!;
    // Neither change is awaited, so both are still under way when checkout is pressed. The event
    // below must carry the last quantity, 3.
    for (const quantity of [2, 3]) void TestBed.inject(LineChanges).setQuantity(juice, quantity);
    await Promise.all([page.checkoutClick(), page.checkoutClick()]);

    expect([url(), validations().length, app.state.basketWasValidated]).toEqual(['/order/checkout', 1, true]);
    expect(TestBed.inject(RootStore).getValue().eventState.checkoutClicked).toMatchObject({
      products: [{ basketProduct: { quantity: 3 }, categoryProduct: { name: 'Apple Juice Box' } }],
    });
  });

  it('asks for a missing time again and again, until the guest steps back', async () => {
    loseTime();
    // A rejection with null stands for a guest who closes the dialog, after which the gate asks
    // anew. The third call changes the URL before it rejects, so the gate's next round finds the
    // guest gone and returns false before any validation.
    dialog.mockImplementation(() => {
      if (dialog.mock.calls.length === 3) TestBed.inject(Location).go('/order');
      return Promise.reject(null);
    });
    await page.validateBasket();
    expect(dialog.mock.calls.map(([step]) => step)).toEqual(['time', 'time', 'time']);
    expect(validations()).toEqual([]);
  });

  it('ends on a page that works when the dialog can’t be loaded', async () => {
    loseTime();
    dialog.mockRejectedValue(new Error('offline'));
    await page.validateBasket();
    // An error, unlike null, means that the dialog can't be shown. It must end the gate after one
    // call, or the gate would keep asking for ever.
    expect([dialog.mock.calls.length, page.paused(), page.busyLoader()]).toEqual([1, false, false]);
  });

  it('remembers for which time a restaurant has too many orders', async () => {
    // A day ahead, so that 18:00 is still to come at whatever hour the test runs.
    const time = app.state.basket!.getCurrentTime().plus({ days: 1 }).set({ hour: 18, minute: 0 });
    await app.actions.setTimeWanted(time);
    // 210 is the number that `isOrderVolumeError` looks for; another number would leave no moment
    // in the store.
    app.backend.refuse(/validate/, 'Too many orders.', 210);
    await page.validateBasket();
    expect(app.state.alertContent?.description).toEqual(['Too many orders.']);
    const { timewanted } = app.state.basket!;
    expect(app.state.orderVolumeErrorMoment).toEqual({ vendorid: allModes, time: timewanted });
    expect([url(), page.paused(), page.busyLoader()]).toEqual(['/order/my-bag', false, false]);
  });

  it('leads a curbside order without its answers to the questions', async () => {
    const questions = vi.spyOn(TestBed.inject(BagService), 'openCurbsideModal').mockResolvedValue();
    await app.actions.makeCurbside();
    await page.validateBasket();
    expect(questions).toHaveBeenCalledWith(true, true);
    expect([url(), page.paused()]).toEqual(['/order/my-bag', false]);
  });

  it('loses a line that is no longer sold, also when the app was opened at the bag', async () => {
    const soldOut = vi.spyOn(CategoryProduct.prototype, 'isAvailable').mockReturnValue(false);
    // The spy sits on the prototype and so reaches products of other tests too. It is restored
    // here even when an expectation fails.
    onTestFinished(() => soldOut.mockRestore());
    await vi.waitFor(() => expect(app.state.openAlert).toBe(true));

    expect(app.state.basket?.products).toEqual([]);
    expect(app.state.alertContent?.description?.join()).toContain('Apple Juice Box');
  });

  it('doesn’t fetch a guest back who has left during the validation', async () => {
    const answer = app.backend.hold(/validate/);
    const gate = page.validateBasket();
    // The request must be out before the page is left; otherwise the gate could stop ahead of the
    // validation, and the check after it would go untested.
    await vi.waitFor(() => expect(validations()).toHaveLength(1));
    page.ionViewDidLeave();
    answer();
    await gate;
    expect(url()).toBe('/order/my-bag');
    page.ionViewWillEnter();
    // Leaving has paused the page, so entering it again must lift that, although the validation
    // ended while it was out of view.
    expect([page.paused(), page.busyLoader()]).toEqual([false, false]);
  });

  it('leads a guest on from a bag that is gone, but not from the confirmation that has followed it', async () => {
    app.actions.clearBasket();
    await vi.waitFor(() => expect(url()).toBe('/order'));
    page.ionViewDidLeave();
    await TestBed.inject(Router).navigateByUrl('/order/confirmation');
    page.ionViewWillEnter();
    // Gives a redirect the chance to start. Without this wait the expectation would hold simply
    // because nothing had run yet.
    await new Promise((done) => setTimeout(done));
    expect(url()).toBe('/order/confirmation');
  });
});

it('names the total of a bag that costs nothing', async () => {
  const app = new HeadlessApp([
    provideTexts(),
    provideDialogs(),
    provideRouter([{ path: '**', children: [] }]),
  ]);
  await app.actions.createBasket(allModes);
  await app.actions.addToBasket([app.line('Apple Juice Box')]);
  // 0 is falsy, so a template that merely tests whether there is a total would drop the row.
  app.actions.setBasket(new Basket({ ...app.state.basket, total: 0 }));
  const { componentInstance: page } = TestBed.createComponent(CustomBagComponent);
  page.ionViewWillEnter();
  // Polls, since nothing here awaits the rendering that follows the entry.
  await expect.poll(() => textsOf('.submit__sum')).toEqual([expect.stringMatching(/Order Total\s+\$0.00/)]);
  page.ionViewDidLeave();
  app.close();
});
