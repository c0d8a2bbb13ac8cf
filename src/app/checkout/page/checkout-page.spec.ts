/*
 * Drives the checkout page's class through whole orders against the simulated backend of a
 * HeadlessApp, with no markup rendered. The setup before a test signs a member in and fills a
 * basket; enter() then builds the page and waits until it can take an order. Tests press
 * placeOrder() or triggerApplePay() and judge the outcome by the page's error, the router's URL,
 * the app's state and the list of calls sent. Failures are staged by holding, refusing or losing
 * backend answers, so a rule has to be in place before the press it is meant for.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, NavigationStart, Router, provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { NEVER, filter, first, interval, lastValueFrom, take } from 'rxjs';
import { answerAlert } from '../../../testing/alerts';
import { paymentFor } from '../../../testing/payment';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes, newRegular } from '../../../testing/headless-app';
import { spendElsewhere } from '../../../testing/spend-elsewhere';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { AuthenticatedUser } from '../../core/models/account/user';
import { DeliveryAddress } from '../../core/models/basket/basket-parts';
import { PaymentEntry } from '../../core/models/payment/payment';
import { ApplePayServiceDIToken } from '../../core/providers/apple-pay';
import type { PaymentSubmitHandler } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { PaymentsService } from '../../wallet/payments.service';
import { SavedCardMethod } from '../payment/methods/saved-accounts';
import { LogOut } from '../../widgets/account/log-out';
import { PaymentList } from '../payment/payment-list';
import { OrderCompletion } from '../submit/order-completion';
import { SubmitRecovery } from '../submit/submit-recovery';
import { CheckoutGuard } from './checkout.guard';
import { CustomCheckoutComponent } from './custom-checkout.component';

@Component({ template: 'Hi' })
class NoteComponent {}

/**
 * Shared by the tests: the setup renews app, while page and payments change only with enter(), so
 * a test that enters twice goes on with the second page.
 */
let app: HeadlessApp;
let page: CustomCheckoutComponent;
let payments: PaymentList;
/**
 * Plays the Apple Pay sheet. Without an implementation it returns undefined, which to the page
 * means that no sheet came.
 */
const sheet =
  vi.fn<(basket: unknown, method: unknown, submit: PaymentSubmitHandler) => Promise<unknown> | undefined>();

const url = () => TestBed.inject(Router).url;
/**
 * Matches by substring, so 'submit' counts a call with that word anywhere in it.
 */
const sent = (part: string) => app.backend.sent.filter((call) => call.includes(part));
/**
 * Makes the next payment check reject with the given value; the check after it is the real one
 * again. The rejected promise is made only when the page asks for it, so it does not lie around
 * unhandled.
 */
const failCheck = (failure: unknown) =>
  vi.spyOn(payments, 'validPayments').mockImplementationOnce(() => [Promise.reject(failure)]);
/**
 * A guest who approves at once. The sheet's result is the promise of submit itself, so a test can
 * await sheet.mock.results[0].value to learn how the order went.
 */
const authorize = () =>
  sheet.mockImplementation((_basket, _method, submit) => submit({ paymentData: {} }, { firstname: 'Emma' }));

async function openDialog() {
  const dialog = await TestBed.inject(ModalController).create({ component: NoteComponent });
  await dialog.present();
  return dialog;
}

/**
 * The catch-all route has no component, so the page is created by hand and its Ionic hook called
 * by hand, too. Navigation comes first, because tests compare the URL to see whether an order has
 * led away from the checkout.
 */
async function enter() {
  await TestBed.inject(Router).navigateByUrl('/order/checkout');
  const fixture = TestBed.createComponent(CustomCheckoutComponent);
  page = fixture.componentInstance;
  payments = fixture.debugElement.injector.get(PaymentList);
  page.ionViewWillEnter();
  // The expression yields 'ready' only if the button is free and the payments have loaded; a false
  // from the left side fails the comparison and keeps the wait going.
  await vi.waitFor(() => expect(page.canPlaceOrder() && payments.status()).toBe('ready'));
}

beforeEach(async () => {
  // The mock is made once for the whole file, so calls and behaviour of the previous test would
  // otherwise still be on it.
  sheet.mockReset();
  vi.spyOn(console, 'error').mockReturnValue();
  const applePay = { isAvailableForIOS: () => false, isAvailableForWEB: () => true, checkout: sheet };
  app = new HeadlessApp([
    provideTexts(),
    provideDialogs(),
    provideRouter([{ path: '**', children: [] }]),
    { provide: ApplePayServiceDIToken, useValue: applePay },
  ]);
  // A plain shared object that restoreAllMocks() does not touch; the test of the phone app sets it
  // to true.
  environment.isMobileApp = false;
  // Has to come before the first createComponent(). With an empty template no child component is
  // built, so tests reach the form and the payments through the class.
  TestBed.overrideTemplate(CustomCheckoutComponent, '');
  // The random part gives every test a member of its own, so nothing kept under an earlier address
  // can show up.
  await app.signIn({ email: `eli+${crypto.randomUUID()}@vellani.example`, password: 'Welcome1!' });
  await app.actions.createBasket(allModes);
  await app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
});

afterEach(() => {
  // Ends the visit while the app is still open. The page is undefined if no test has entered yet,
  // as when the guard's test runs alone.
  page?.ionViewDidLeave();
  vi.restoreAllMocks();
  app.close();
});

describe('Entering the checkout', () => {
  // The basket is marked as validated in both rows, so only the place the guest comes from
  // decides: from the bag the mark is enough, from '/order' one more validation is sent.
  it.each([
    ['/order/my-bag', 0],
    ['/order', 1],
  ])('from %s validates a validated basket %i times', async (redirect, count) => {
    app.actions.setBasketWasValidated(true);
    app.actions.setRedirect(redirect);
    await enter();
    expect(sent('/validate')).toHaveLength(count);
  });

  it('is refused while a curbside question is open', async () => {
    await app.actions.makeCurbside();
    // The guard answers with true or a UrlTree. String() turns the tree into its path, while an
    // open door would read 'true'.
    expect(String(TestBed.inject(CheckoutGuard).canActivate())).toBe('/order/my-bag');
  });
});

// Stands outside the group below because it needs another member and has to fill the basket before
// it enters. Three presses take three ways: the first is refused for the balance, the second stops
// because the selected payments no longer cover the total, and the third pays with the saved card.
it('an order whose stored value was spent elsewhere is refused once, and then paid by card', async () => {
  await app.signIn(newRegular());
  await app.actions.addToBasket([app.line('Apple Juice Box', 2)], allModes);
  await enter();
  // Spends the value without the page's knowledge, so it has to follow enter(), which has loaded
  // the old balance.
  await spendElsewhere(TestBed.inject(PaymentsService).glimmets()!);
  await page.placeOrder();
  expect(page.error()).toContain("balance doesn't cover");
  await page.placeOrder();
  expect(page.error()).toContain('no longer cover');

  payments
    .methods()
    .find((method) => method instanceof SavedCardMethod)!
    .select();
  await page.placeOrder();
  expect(url()).toBe('/order/confirmation');
});

describe('At the checkout', () => {
  // Runs after the outer setup, so the member and the basket are there when the page opens.
  beforeEach(enter);

  // The copied record counts as the same guest, so the form is not filled in again and 'Elias'
  // stays. With null the guest has changed: the form is reset, names and phone become null, and
  // guestoptin becomes true, its value for a guest without an account.
  it('what was typed outlasts a new record of the member, but not the member', () => {
    const { firstName } = page.checkoutForm.controls;
    firstName.setValue('Elias');
    TestBed.inject(RootStore).dispatch(
      'AUTHENTICATE',
      new AuthenticatedUser({ ...app.state.authentication }),
    );
    expect(firstName.value).toBe('Elias');
    TestBed.inject(RootStore).dispatch('AUTHENTICATE', null);
    expect(page.checkoutForm.value).toMatchObject({ firstName: null, phone: null, guestoptin: true });
  });

  it('a guest without an account finds what they typed again, but not in the next order', async () => {
    // The member's visit has to end before the logout; the same page object is then entered again
    // as a guest's.
    page.ionViewDidLeave();
    app.actions.forgetOrders();
    await app.actions.userLoggedOut();
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    const { checkoutForm: form } = page;
    // Waits until the page shows the store's basket, since typed details are kept under the id of
    // the basket on the page.
    const visit = async () => {
      page.ionViewWillEnter();
      await vi.waitFor(() => expect(page.basket()?.id).toBe(app.state.basket!.id));
    };
    await visit();
    // An empty last name and an unfinished address are chosen on purpose: both differ from null,
    // so they count as typed in and come back marked as dirty and touched. The phone stays null
    // and unmarked, which gives true, true, false below.
    const typed = { firstName: 'Gil', lastName: '', email: 'gil@', guestoptin: false };
    form.patchValue(typed);
    page.ionViewDidLeave();
    await visit();
    expect(form.value).toMatchObject(typed);
    const { lastName, email, phone } = form.controls;
    const isMarked = [lastName, email, phone].map(({ dirty, touched }) => dirty && touched);
    expect(isMarked).toEqual([true, true, false]);

    // A paid order's page leaves when the next basket is there already.
    await app.actions.createBasket(allModes);
    // Leaving stores the details under the id of the old basket on the page, not of the new one in
    // the store. The next visit compares the two ids, finds them different and leaves the form
    // empty.
    page.ionViewDidLeave();
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    await visit();
    expect(form.value).toMatchObject({ firstName: null, email: null, guestoptin: true });
  });

  // Two presses in the same moment must lead to one submit. Afterwards the web app has a new,
  // empty bag, while the phone app has none, hence undefined there. The reported order still
  // carries the id of the basket that was paid, which is why it is read before the press.
  it.each([false, true])('an order replaces its basket, once (phone app: %s)', async (isMobileApp) => {
    environment.isMobileApp = isMobileApp;
    const { id } = app.state.basket!;
    await Promise.all([page.placeOrder(), page.placeOrder()]);
    expect([url(), sent('submit').length, app.state.pendingSubmit]).toEqual(['/order/confirmation', 1, null]);
    await vi.waitFor(() => expect(app.bag).toEqual(isMobileApp ? undefined : []));
    expect(TestBed.inject(RootStore).getValue().eventState.checkout).toMatchObject({
      paymentType: 'Credit Card',
      lastSessionOrder: { basket: { id }, paymentData: { guestoptin: false } },
    });
  });

  it.each(['the button', 'a wallet'])(
    'a total that %s has not shown is shown first, and paid with the next press',
    async (way) => {
      // Only a delivery order has instructions to save, and it is the answer to that saving which
      // tells the page of the tip.
      await app.actions.makeDelivery(
        new DeliveryAddress({ streetaddress: '1755 N Clybourn Ave', city: 'Chicago', zipcode: '60614' }),
      );
      // As from another tab; saving the instructions brings the new total.
      await TestBed.inject(OloOrderingService).applyTip(app.state.basket!, 3);
      // Needed for the wallet's row only; the button does not open the sheet.
      authorize();
      const press = () => (way === 'a wallet' ? page.triggerApplePay() : page.placeOrder());
      await press();
      // The wallet's way runs on through the sheet's own promise, so the result is waited for
      // instead of being read right after the press.
      await vi.waitFor(() => expect(page.error()).toMatch(/Your total is now \$\d/));
      expect(sent('submit')).toEqual([]);
      await press();
      await vi.waitFor(() => expect(sent('submit')).toHaveLength(1));
    },
  );

  // Plays three stages: a purchase in one go, a reload after the report was made, and a reload
  // before it. The flag isReported, kept with the pending submit, is all that differs between the
  // last two.
  it('a purchase is reported once, also when a reload comes before its confirmation', async () => {
    const reports = vi.spyOn(TestBed.inject(EventStateActions), 'checkout');
    await page.placeOrder();
    const { lastSessionOrder } = app.state;
    expect(reports).toHaveBeenCalledOnce();
    const pending = {
      basket: lastSessionOrder!.basket!,
      sentAt: Date.now(),
      utcoffset: -6,
      isReported: true,
    };

    app.restart();
    // After a restart the service is injected and spied on anew, as the earlier spy belongs to the
    // app before it.
    const again = vi.spyOn(TestBed.inject(EventStateActions), 'checkout');
    app.actions.keepPendingSubmit(pending);
    await TestBed.inject(OrderCompletion).complete();
    expect(again).not.toHaveBeenCalled();

    app.restart();
    const late = vi.spyOn(TestBed.inject(EventStateActions), 'checkout');
    app.actions.keepPendingSubmit({ ...pending, isReported: false, paymentType: 'Credit Card' });
    await TestBed.inject(OrderCompletion).complete();
    // The late report has to be complete although the page is gone: payment type and restaurant
    // come from what was kept with the pending submit.
    expect(late.mock.calls[0][0]).toMatchObject({
      paymentType: 'Credit Card',
      lastSessionOrder: { basket: { restaurant: { name: 'Vellani Clybourn' } } },
    });
  });

  it('an order that is placed is confirmed at once, whatever else is on its way', async () => {
    // The pattern matches whatever does not contain 'submit', so only the submit itself gets its
    // answer. Confirmation must not wait for any other call.
    app.backend.hold(/^(?!.*submit)/);
    // Not awaited, since the promise may depend on the held answers; the URL tells when the order
    // is through.
    void page.placeOrder();
    await vi.waitFor(() => expect(url()).toBe('/order/confirmation'), { timeout: 4000 });
    expect(app.state.basket).toBeNull();
  });

  it('an order is confirmed although the guest taps elsewhere as the confirmation opens', async () => {
    const router = TestBed.inject(Router);
    // A double press before it shows, and another one as it does.
    const presses = ['/home', '/order/my-bag', '/order', '/home'];
    router.events.subscribe((event) => {
      // The length of the list is the state of the test. With 4 and 3 presses left, a tap cuts in
      // as the confirmation starts to open; with 2 and 1 left, it comes once it is open. At 0 the
      // confirmation is left alone and has to stay.
      const isOpening = presses.length > 2 && event instanceof NavigationStart;
      const hasOpened = [1, 2].includes(presses.length) && event instanceof NavigationEnd;
      if (!(isOpening || hasOpened) || event.url !== '/order/confirmation') return;
      const press = () => void router.navigateByUrl(presses.shift()!);
      if (isOpening) press();
      else setTimeout(press);
    });
    await page.placeOrder();
    await vi.waitFor(() => expect([url(), presses]).toEqual(['/order/confirmation', []]));
  });

  it('a tap on the open confirmation leads on, also while the page of an earlier tap still loads', async () => {
    const router = TestBed.inject(Router);
    // A route whose guard gives no answer keeps its navigation open for good. It goes in front
    // because the catch-all route would match '/slow' first.
    router.resetConfig([{ path: 'slow', canActivate: [() => NEVER], children: [] }, ...router.config]);
    await page.placeOrder();
    void router.navigateByUrl('/slow');
    // Ten steps, since a busy machine delays the app's seven, too.
    await lastValueFrom(interval(100).pipe(take(10)));
    await router.navigateByUrl('/home');
    // Gives anything that would pull the guest back to the confirmation one more turn before the
    // URL is read.
    await new Promise((done) => setTimeout(done));
    expect(url()).toBe('/home');
  });

  // A text is shown as it is, whereas a missing reason or a programming error gets the general
  // message, so that 'x is undefined' does not reach the guest. The value false stops the order
  // without a banner.
  it.each([
    { failure: 'Missing required fields', banner: 'Missing required fields' },
    { failure: undefined, banner: 'We couldn’t place your order. Please try again.' },
    { failure: new TypeError('x is undefined'), banner: 'We couldn’t place your order. Please try again.' },
    { failure: false, banner: null },
  ])('a check that fails with $failure sends nothing and unlocks the button', async ({ failure, banner }) => {
    failCheck(failure);
    await page.placeOrder();
    expect([page.error(), page.canPlaceOrder(), sent('submit')]).toEqual([banner, true, []]);
  });

  it('a check that leaves a part unpaid sends nothing, and says so', async () => {
    // The checks themselves succeed, but each deselects its payment, so the page has to look at
    // the covered amount again after they are done.
    vi.spyOn(payments, 'validPayments').mockImplementationOnce(() =>
      payments.selected().map(async (method) => method.deselect()),
    );
    await page.placeOrder();
    expect([page.error(), sent('submit')]).toEqual([expect.stringContaining('no longer cover'), []]);
  });

  it('a guest who leaves before the order is sent has not ordered', async () => {
    // The check itself leads away, so the guest is gone exactly between the press and the sending.
    vi.spyOn(payments, 'validPayments').mockImplementation(() => [
      TestBed.inject(Router).navigateByUrl('/order/my-bag').then(),
    ]);
    await page.placeOrder();
    expect(sent('submit')).toEqual([]);
  });

  it('a guest who has left hears of a refusal in an alert', async () => {
    app.backend.refuse(/submit/, 'Your card was declined.');
    // hold() returns the function that lets the answer through; together with refuse() it delays
    // the refusal until the guest has left.
    const answer = app.backend.hold(/submit/);
    const placing = page.placeOrder();
    // Leaving before the submit is out would cancel the order, as in the test before, and there
    // would be no refusal to report.
    await vi.waitFor(() => expect(sent('submit')).toHaveLength(1));
    await TestBed.inject(Router).navigateByUrl('/order/my-bag');
    answer();
    await placing;
    expect(app.state.alertContent?.description).toEqual(['Your card was declined.']);
  });

  it('an order leads nobody back who has logged out before its answer', async () => {
    const answer = app.backend.hold(/submit/);
    const placing = page.placeOrder();
    await vi.waitFor(() => expect(sent('submit')).toHaveLength(1));
    // The logout asks in an alert first. Awaiting it here would block, as the answer is only given
    // in the next line.
    void TestBed.inject(LogOut).handleOnLogout();
    await answerAlert('primary');
    await vi.waitFor(() => expect(url()).toBe('/order'));
    answer();
    await placing;
    // The order went through, yet its answer may neither navigate nor open an alert, because the
    // guest it belonged to has left.
    expect([url(), app.state.openAlert]).toEqual(['/order', false]);
  });

  it('nor who logs out as the confirmation opens', async () => {
    const router = TestBed.inject(Router);
    // first() is essential: the subscriber navigates itself, and that start would call it again
    // without end.
    const opens = router.events.pipe(
      filter((event) => event instanceof NavigationStart),
      first(),
    );
    opens.subscribe(() => {
      // Without forgetting the orders the app would return to the confirmation, as it does for a
      // guest who merely taps elsewhere.
      app.actions.forgetOrders();
      void router.navigateByUrl('/order');
    });
    await page.placeOrder();
    expect(url()).toBe('/order');
  });

  it('signing out brings no paid order back into the bag', async () => {
    app.backend.loseAnswers(/submit/);
    // Matches the reading of a single basket but no path below it; the dots stand for the slashes.
    // With it cut off as well, the app cannot find out whether the lost submit became an order.
    app.backend.disconnect(/^GET .baskets.[^/]+$/);
    await page.placeOrder();
    app.backend.recover();
    await app.actions.userLoggedOut();
    await TestBed.inject(SubmitRecovery).resume();
    // The outcome is still open at the logout, so the guest is told that the order may have been
    // placed, and neither the basket nor the pending submit stays behind.
    expect([app.state.basket, app.state.pendingSubmit, url()]).toEqual([null, null, '/order']);
    expect(app.state.alertContent?.description).toEqual([expect.stringContaining('may have been placed')]);
  });

  it('an order that is found late leaves the bag that was begun meanwhile', async () => {
    app.backend.loseAnswers(/submit/);
    app.backend.disconnect(/^GET .baskets.[^/]+$/);
    await page.placeOrder();
    app.backend.recover();
    await app.actions.addToBasket([app.line('One Very Good Cookie')], allModes);
    // An open dialog would cover the confirmation, so it has to be gone from the document by the
    // time the order is found.
    const dialog = await openDialog();
    await TestBed.inject(SubmitRecovery).resume();
    expect([url(), app.bag, dialog.isConnected]).toEqual([
      '/order/confirmation',
      ['1 One Very Good Cookie'],
      false,
    ]);
  });

  // In the first row the basket still cannot be read, so nothing is known and the pending submit
  // is kept. In the second the old basket is refused, which settles the matter: the pending submit
  // goes, and the newer bag is left untouched.
  it.each([
    { what: 'the submitted bag stays while it cannot be read', isGone: false, bag: ['2 Apple Juice Box'] },
    { what: 'a newer bag stays when no order is found', isGone: true, bag: ['1 One Very Good Cookie'] },
  ])('two minutes after a lost submit, $what', async ({ isGone, bag }) => {
    app.backend.disconnect(/submit|^GET .baskets.[^/]+$/);
    await page.placeOrder();
    page.ionViewDidLeave();
    if (isGone) {
      app.backend.recover();
      // Takes the id of the submitted basket, so it has to run before createBasket() puts another
      // one into the store.
      app.backend.refuse(new RegExp(`^GET .baskets.${app.state.basket!.id}$`));
      await app.actions.createBasket(allModes);
      await app.actions.addToBasket([app.line('One Very Good Cookie')]);
    }
    const pending = app.state.pendingSubmit!;
    // Moves the sending back by 3 * 60,000 ms, so that the limit of two minutes has passed without
    // any waiting.
    app.actions.keepPendingSubmit({ ...pending, sentAt: pending.sentAt - 3 * 60_000 });
    await TestBed.inject(SubmitRecovery).resume();
    expect([app.bag, url(), !!app.state.pendingSubmit]).toEqual([bag, '/order/checkout', !isGone]);
  });

  it('the page tells of an open submit on every visit, until its outcome is known', async () => {
    app.backend.disconnect(/submit/);
    await page.placeOrder();
    app.backend.recover();
    // Builds a second page, which shows the message though it did not place the order itself. It
    // vanishes with the pending submit, without another visit.
    await enter();
    expect(page.error()).toContain("haven't heard back");
    app.actions.forgetPendingSubmit();
    expect(page.error()).toBeNull();
  });

  it('a copy of the bag is not paid while the first one may still become an order', async () => {
    // The basket whose submit got no answer. Within this test the name hides the rxjs operator
    // imported above.
    const first = app.state.basket!;
    const { emailaddress: email } = app.state.authentication!;
    app.backend.disconnect(/submit/);
    await page.placeOrder();
    expect(page.error()).toContain("haven't heard back");
    app.backend.recover();
    await app.actions.userLoggedOut();
    await app.signIn({ email: email!, password: 'Welcome1!' });
    await enter();
    // Makes sure that signing in again has brought a basket with another id; otherwise the test
    // would only repeat the press on the same one.
    expect(app.state.basket!.id).not.toBe(first.id);

    const before = sent('submit').length;
    await page.placeOrder();
    expect([page.error(), sent('submit').length]).toEqual([
      expect.stringContaining("haven't heard back"),
      before,
    ]);
    const ordering = TestBed.inject(OloOrderingService);
    // Pays the first basket past the page, as if the lost submit had arrived after all. The next
    // press then leads to the confirmation, and the count of submits rises by one over both steps
    // together.
    await ordering.multiplePayments(first, paymentFor(first));
    await page.placeOrder();
    expect([url(), sent('submit').length]).toEqual(['/order/confirmation', before + 1]);
    expect(app.bag ?? []).toEqual([]);
  });

  it('payments go to the payments API in their order and its form', async () => {
    const submit = vi.spyOn(TestBed.inject(LocalApiHelperService), 'submitBasketAurus');
    const billingfields = [
      { name: 'Number', value: '6006' },
      { name: 'PIN', value: '1234' },
    ];
    // The null in the middle has to be left out without disturbing the order. The card's number
    // and PIN move from the billing fields to accountId and pin, and the missing tipportion of the
    // saved card is sent as 0.
    const entries = [
      { billingmethod: 'storedvalue', billingfields, amount: 5, tipportion: 2 },
      null,
      { billingmethod: 'billingaccount', billingaccountid: 'saved', amount: 3 },
    ];
    vi.spyOn(payments, 'submitPayments').mockReturnValue(
      entries.map(async (raw) => raw && new PaymentEntry(raw)),
    );
    await page.placeOrder();
    expect(submit.mock.calls[0][1]).toHaveProperty('zenmur.paymentAccounts', [
      { accountType: 'GiftCard', accountId: '6006', pin: '1234', amount: 5, tipportion: 2 },
      { accountType: 'SavedCreditCard', accountId: 'saved', amount: 3, tipportion: 0 },
    ]);
  });

  describe('Apple Pay', () => {
    // Nothing is awaited between the taps and the count, because browsers open the Apple Pay sheet
    // only within the user's gesture. A request sent first would lose that moment, so the number
    // of calls must not have grown.
    it('opens within the tap, once, and is deselected when no sheet comes', async () => {
      const requests = app.backend.sent.length;
      page.triggerApplePay();
      page.triggerApplePay();
      expect([sheet.mock.calls.length, app.backend.sent.length]).toEqual([1, requests]);
      expect(sheet.mock.lastCall![1]).toHaveProperty('paymentForm.value.amount', app.state.basket!.total);
      await vi.waitFor(() => expect(payments.applePay()!.isSelected()).toBe(false));
      expect(page.error()).toBeNull();
    });

    it("waits for a member's contact form", () => {
      page.checkoutForm.controls.phone.setValue('');
      page.triggerApplePay();
      expect(sheet).not.toHaveBeenCalled();
      // An emptied phone number stops the tap before the sheet, and the field is marked as dirty
      // so that it shows its error.
      expect([payments.applePay()!.isSelected(), page.checkoutForm.controls.phone.dirty]).toEqual([
        false,
        true,
      ]);
    });

    // The sheet hands over 'Emma', but the order has to carry 'Eli', the member's name. The
    // refused token makes the payment travel as a billing account instead of failing.
    it("sends the payment in its first form when no token can be had, under the member's own name", async () => {
      const submit = vi.spyOn(TestBed.inject(LocalApiHelperService), 'submitBasketAurus');
      app.backend.refuse(/create-token/);
      authorize();
      page.triggerApplePay();
      await sheet.mock.results[0].value;
      expect(submit.mock.calls[0][1]).toMatchObject({
        firstname: 'Eli',
        billingaccounts: [{ billingmethod: 'digitalwallet' }],
      });
    });

    it('pays no total that has changed since its sheet opened', async () => {
      // The tip changes the total while the sheet is open, so the approved amount is no longer the
      // one to pay.
      sheet.mockImplementation(async (_basket, _method, submit) => {
        await app.actions.applyTip(0, 3);
        return submit({ paymentData: {} }, {});
      });
      page.triggerApplePay();
      await expect(sheet.mock.results[0].value).rejects.toBeDefined();
      expect([page.error(), sent('submit')]).toEqual([expect.stringMatching(/Your total is now/), []]);
    });

    it('shows no success in its sheet for an order that was not sent', async () => {
      failCheck(false);
      authorize();
      page.triggerApplePay();
      // The sheet learns the outcome from this promise alone, so a stopped order must reject it,
      // even when the reason is just false.
      await expect(sheet.mock.results[0].value).rejects.toBe(false);
    });
  });
});
