/*
 * Drives the payment list as the checkout page would, against a headless app whose backend can
 * refuse, hang or lose answers. A typical test signs in or stays a guest, fills a bag, loads the
 * billing schemes, and then selects or adds methods. `collect` validates and submits them, and
 * `expectTotalPaid` checks that the entries add up to the basket's total and tip. Cards typed on
 * the page, the wallet's dialogs, Apple Pay and the prepaid wallet each have their own group, with
 * the settings they need.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { spendElsewhere } from '../../../testing/spend-elsewhere';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { Basket } from '../../core/models/basket/basket';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { Order } from '../../core/models/order/order';
import { PaymentData, type PaymentEntry } from '../../core/models/payment/payment';
import { PaymentCard } from '../../core/models/payment/wallet';
import { ApplePayServiceDIToken } from '../../core/providers/apple-pay';
import { NoopPaymentProvider } from '../../core/providers/noop-payment';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { PaymentsService } from '../../wallet/payments.service';
import { PageVisit } from '../../widgets/page/page-visit';
import { CardEntry } from '../card-entry/card-entry';
import { InvalidCardFields } from '../card-entry/card-provider';
import { CustomPaymentList, paymentProviders } from './custom-payment-list';
import { DialogCardMethod } from './methods/custom-dialog-card';
import { GlimmetsMethod } from './methods/custom-gift-cards';
import { NewCardMethod } from './methods/new-card';
import { NewGiftCardMethod } from './methods/new-gift-card';
import { PrepaidMethod } from './methods/prepaid';
import { SavedCardMethod, SavedGiftCardMethod } from './methods/saved-accounts';

/**
 * The restaurant used by the tests of the prepaid wallet and of the card-payment component, in
 * place of the default `allModes`.
 */
const takesPrepaid = 2322;

let app: HeadlessApp;
let list: CustomPaymentList;
/**
 * Which kind of Apple Pay the stub reports. The stub reads it at each call, so a test can set it
 * after the setup but has to do so before it opens the checkout.
 */
let wallet: 'phone' | 'web' | null;

beforeEach(() => {
  wallet = null;
  const applePay = { isAvailableForIOS: () => wallet === 'phone', isAvailableForWEB: () => wallet === 'web' };
  app = new HeadlessApp([
    provideTexts(),
    provideRouter([]),
    provideDialogs(),
    paymentProviders,
    { provide: ApplePayServiceDIToken, useValue: applePay },
    { provide: PageVisit, useValue: { isActive: () => true } },
  ]);
  // Injected after the app has been created, because the app is given the providers that the list
  // needs.
  list = TestBed.inject(CustomPaymentList);
});
afterEach(() => {
  // Some spies sit on `CardEntry.prototype` and `NoopPaymentProvider`, which outlive a single
  // test; without this they would leak into the next one.
  vi.restoreAllMocks();
  app.close();
});

async function fillBag(juices: number, restaurant = allModes) {
  await app.actions.createBasket(restaurant);
  await app.actions.addToBasket([app.line('Apple Juice Box', juices)]);
}

/**
 * Signs in before the bag is filled, and stays a guest when `member` is empty. The random part of
 * the address gives each run a new account, while the name before the plus tells the tests'
 * members apart. Returns once the schemes have been dealt with.
 */
async function openCheckout({ member = '', juices = 15, restaurant = allModes } = {}) {
  if (member)
    await app.signIn({ email: `${member}+${crypto.randomUUID()}@vellani.example`, password: 'Welcome1!' });
  await fillBag(juices, restaurant);
  await list.initBillingSchemes();
}

/**
 * A function, because the total changes while a test adds products or a tip.
 */
const total = () => app.state.basket!.total;
/**
 * Gives the first match in list order. The cast hides that it is undefined when the list has no
 * such method, which some tests check for.
 */
const find = <T>(kind: abstract new (...args: never[]) => T) =>
  list.methods().find((method) => method instanceof kind) as T;
/**
 * Makes a 16-digit number that ends in the card's balance in cents: 5 dollars give '0500' and 20
 * give '2000'. Amounts of 100 dollars or more would make it longer. The eight random digits keep
 * the cards of different tests apart.
 */
const printedCard = (dollars: number) =>
  `6006${String(Math.random()).slice(2, 10).padEnd(8, '0')}${String(dollars * 100).padStart(4, '0')}`;

/**
 * Validates before it submits, so a method that isn't ready makes this reject and nothing is
 * submitted. Methods that pay nothing answer null and are dropped.
 */
async function collect(): Promise<PaymentEntry[]> {
  await Promise.all(list.validPayments());
  return (await Promise.all(list.submitPayments(true))).filter((entry) => !!entry);
}

/**
 * Compares with `toBeCloseTo`, since sums of dollar fractions may be off by a rounding error. It
 * returns the entries so that a test can also check who pays what.
 */
async function expectTotalPaid() {
  const entries = await collect();
  expect(entries.reduce((sum, { amount }) => sum + amount!, 0)).toBeCloseTo(total());
  expect(entries.reduce((sum, { tipportion }) => sum + tipportion, 0)).toBeCloseTo(
    app.state.basket!.tip ?? 0,
  );
  return entries;
}

describe('the payment list', () => {
  it('starts a member with their stored-value card, and the preferred card for the rest', async () => {
    const selections: unknown[] = [];
    // Subscribed before the checkout opens, so that the selections made while the list loads are
    // recorded too.
    list.selections.subscribe((method) => selections.push(method.type));
    await openCheckout({ member: 'ann' });

    // The card is selected first and the stored value second. The entries further down have the
    // same order, but there it is that of the list.
    expect(selections).toEqual(['creditcard', 'giftcard']);
    expect(list.getRemainingBalance()).toBe(0);
    expect(list.getPaymentType()).toBe('Credit Card, Vellani Gift Card');
    const { card_number, epin, last_fetched_amount } = list.glimmetsCard()!;
    expect(await expectTotalPaid()).toMatchObject([
      {
        billingmethod: 'billingaccount',
        billingaccountid: find(SavedCardMethod).billingSchemeAccount!.accountid,
      },
      {
        billingmethod: 'storedvalue',
        amount: last_fetched_amount,
        billingfields: [{ value: card_number }, { value: epin }],
      },
    ]);
  });

  it('follows the total and the balance after the payments were collected once', async () => {
    await openCheckout({ member: 'ann', juices: 2 });
    // Two juices cost no more than the stored value holds, so it pays alone and the saved card is
    // shut out.
    expect(await expectTotalPaid()).toHaveLength(1);
    expect(find(SavedCardMethod).isDisabled()).toBe(true);

    await app.actions.addToBasket([app.line('Apple Juice Box', 13)]);
    await app.actions.applyTip(2);
    expect(list.getRemainingBalance()).toBeGreaterThan(0);
    // The card has to be selected by hand: `deselectShutOut` only takes methods out, and never
    // brings one back when the total grows.
    find(SavedCardMethod).select();
    expect(await expectTotalPaid()).toHaveLength(2);

    // With 90 dollars the stored value covers the order again, so the card that was just selected
    // has to drop out by itself.
    const funded = new PunchhGiftCard({ ...list.glimmetsCard(), last_fetched_amount: 90 });
    TestBed.inject(LocalAppStateActions).setGlimmetsInfo(funded);
    expect(await expectTotalPaid()).toMatchObject([{ billingmethod: 'storedvalue' }]);
  });

  it('leaves the preferred card out while stored value covers the order, whichever is listed first', async () => {
    const ordering = TestBed.inject(OloOrderingService);
    // Bound before the spy is installed; looked up later, the method would be the mock itself and
    // call itself without end.
    const readSchemes = ordering.getBillingSchemes.bind(ordering);
    vi.spyOn(ordering, 'getBillingSchemes').mockImplementation(async (basket) =>
      (await readSchemes(basket)).reverse(),
    );
    await openCheckout({ member: 'ann', juices: 2 });
    expect(await expectTotalPaid()).toMatchObject([{ billingmethod: 'storedvalue' }]);
  });

  it('sends no payment for an order that costs nothing', async () => {
    await openCheckout({ member: 'ann', juices: 2 });
    // Only the total changes, the products stay. With nothing to share out, `submit` gives null
    // for a method and `collect` filters it away.
    app.actions.setBasket(new Basket({ ...app.state.basket, total: 0 }));
    expect(await collect()).toEqual([]);
  });

  it("drops a member's cards when they are signed out", async () => {
    await openCheckout({ member: 'ann' });
    await app.actions.clearAuthentication();

    expect(list.methods().filter((method) => method.billingSchemeAccount)).toEqual([]);
    expect(list.glimmetsCard()).toBeNull();
  });

  it("tells why the schemes couldn't be read, and builds one list from overlapping tries", async () => {
    app.backend.refuse(/billingschemes/, 'This restaurant takes no payments.');
    await openCheckout();
    expect([list.status(), list.loadFailure()]).toEqual(['failed', 'This restaurant takes no payments.']);
    // Without a method that pays, the whole total is still open.
    expect(list.getRemainingBalance()).toBe(total());

    app.backend.recover();
    // The second call starts before the first has finished. If both added their methods, the
    // guest's list would hold two instead of one.
    await Promise.all([list.initBillingSchemes(), list.initBillingSchemes()]);
    expect([list.status(), list.methods().length]).toEqual(['ready', 1]);
  });
});

describe("a member's wallet that can't be read", () => {
  it('leaves the other ways to pay, and comes with the next try', async () => {
    // Only the request for the member's stored cards fails. The billing schemes still arrive, so a
    // card can be entered in the dialog.
    app.backend.disconnect(/payment_methods/);
    await openCheckout({ member: 'ann' });
    expect([list.lacksWallet(), !!find(DialogCardMethod)]).toEqual([true, true]);

    app.backend.recover();
    await list.initBillingSchemes();
    expect(list.lacksWallet()).toBe(false);
    await expectTotalPaid();
  });
});

describe("the wallet's dialogs at the checkout", () => {
  // Makes a dialog close at once with the given data, so no modal opens. Calling it again replaces
  // the previous answer, and the returned spy shows what the dialog was called with.
  const closes = (dialog: 'creditDebitModal' | 'giftCardModal', data: unknown) =>
    vi.spyOn(TestBed.inject(PaymentsService), dialog).mockResolvedValue({ data } as never);
  // The answer for a card that isn't saved: its one-time token goes into the entry as
  // `billingaccountid`, with 'creditcard' as the billing method. A saved card is sent by its uuid
  // as 'billingaccount'.
  const approval = { one_time_token: 'once', masked_card_num: '4111XXXX1111', card_expiry_date: '1239' };

  it('pays with the card that was entered last, and keeps it when a change fails', async () => {
    await openCheckout();
    const method = find(DialogCardMethod);
    closes('creditDebitModal', approval);
    await method.promptNewCardModal();
    expect(await expectTotalPaid()).toMatchObject([
      { billingmethod: 'creditcard', billingaccountid: 'once' },
    ]);

    closes('creditDebitModal', new PaymentCard({ uuid: 'saved' }));
    await method.promptNewCardModal();
    // The dialog resolves with the failure as its data rather than rejecting. The card saved
    // before must survive that, and the message must reach the guest as an alert.
    closes('creditDebitModal', new HttpErrorResponse({ status: 422, error: { errors: ['Not saved'] } }));
    await method.promptNewCardModal();
    expect(await expectTotalPaid()).toMatchObject([
      { billingmethod: 'billingaccount', billingaccountid: 'saved' },
    ]);
    expect(JSON.stringify(app.state.alertContent)).toContain('Not saved');
  });

  it('keeps a gift card that was added before the schemes had arrived', async () => {
    await fillBag(1);
    const release = app.backend.hold(/billingschemes/);
    // Not awaited, because it can't finish until `release` is called. The gift card is added in
    // between, which is also why the test fills the bag itself: `openCheckout` would wait for the
    // schemes.
    void list.initBillingSchemes();
    closes('giftCardModal', new PunchhGiftCard({ card_number: '6006', epin: '1', last_fetched_amount: 20 }));
    const adding = list.addPaymentMethod('giftcard');
    release();
    await adding;

    expect(await expectTotalPaid()).toMatchObject([{ billingfields: [{ value: '6006' }, { value: '1' }] }]);
  });

  it('lets a gift card that was spent elsewhere be entered again once it has been filled', async () => {
    await openCheckout();
    const card = new PunchhGiftCard({ card_number: printedCard(5), epin: '1234', last_fetched_amount: 5 });
    const dialog = closes('giftCardModal', card);
    await list.addPaymentMethod('giftcard');
    await spendElsewhere(card);
    await list.readBalances();
    // The balance has been read as 0, so the gift card has no share, and the guest has selected
    // nothing else.
    expect(await collect()).toEqual([]);

    await list.addPaymentMethod('giftcard');
    // The last argument is an empty list even though the spent card was added before, so that card
    // isn't held against the guest.
    expect(dialog).toHaveBeenLastCalledWith(null, false, []);
  });

  it("selects a member's new stored-value card", async () => {
    await openCheckout({ member: 'eli' });
    closes('giftCardModal', new PunchhGiftCard({ uuid: 'new', card_number: '6008', last_fetched_amount: 5 }));
    await list.addPaymentMethod('giftcard');

    // The new card pays its full 5 dollars, and a second entry pays the rest.
    expect(find(GlimmetsMethod).share().amount).toBe(5);
    expect(await expectTotalPaid()).toHaveLength(2);
  });
});

describe('cards that are typed on the page', () => {
  // Runs after the outer setup but before a test opens the checkout, so the list is built for
  // cards typed on the page and not for the dialogs.
  beforeEach(() => void (environment.activePciCheckoutProduct = 'PCI_PROXY'));

  // A new entry goes to the end of the list, hence `at(-1)`. Filling in the number also starts the
  // delayed question whether the card needs a PIN.
  async function typeGiftCard(cardNumber: string, pin = '1234') {
    await list.addPaymentMethod('giftcard');
    const method = list.methods().at(-1) as NewGiftCardMethod;
    method.form.patchValue({ cardNumber, pin });
    return method;
  }

  it('checks a gift card once, and lets it follow the total', async () => {
    await openCheckout({ juices: 1 });
    const method = await typeGiftCard(printedCard(20));
    // The second call finds the first one's `runningCheck` and waits for it. Collecting later
    // returns early, as the card is already accepted, so one balance request serves three checks.
    await Promise.all([method.validateBalance(), method.validateBalance()]);
    await app.actions.addToBasket([app.line('Apple Juice Box')]);

    expect(await expectTotalPaid()).toMatchObject([{ billingmethod: 'storedvalue', billingschemeid: 378 }]);
    expect(app.backend.sent.filter((call) => call.includes('retrievebalance'))).toHaveLength(1);
  });

  // Each row ends at a different step of `lookUp`: an empty number fails the form, a wrong PIN
  // gets an unsuccessful reply, an empty card gets a balance of 0, and a lost connection proves
  // nothing about the card.
  it.each([
    ['required', '', '1234'],
    ['invalid', printedCard(20), '0000'],
    ['balance', printedCard(0), '1234'],
    ['outage', printedCard(20), '1234'],
  ])('marks a gift card as "%s" and lets it pay nothing', async (error, number, pin) => {
    await openCheckout();
    const method = await typeGiftCard(number, pin);
    if (error === 'outage') app.backend.disconnect(/retrievebalance/);

    // Only asks for some reason, since it differs by case: `false` from the form, the reply for a
    // refused card, the failure for an outage.
    await expect(method.valid()).rejects.toBeDefined();
    expect(method.form.controls.cardNumber.errors).toEqual({ [error]: true });
    expect(list.getRemainingBalance()).toBe(total());
  });

  it('says of a gift card that was spent elsewhere that it is empty', async () => {
    await openCheckout();
    const card = { card_number: printedCard(5), epin: '1234' };
    const method = await typeGiftCard(card.card_number);
    await method.validateBalance();
    await spendElsewhere(card);
    // `readBalance` forgets the accepted card and looks it up again, which now ends in a balance
    // of 0. The list's call must resolve although the card is refused, or the test would stop
    // here.
    await list.readBalances();
    expect(method.form.controls.cardNumber.errors).toEqual({ balance: true });
    expect(list.getRemainingBalance()).toBe(total());
  });

  it('refuses a gift card that has been entered, also when it is written with blanks', async () => {
    await openCheckout();
    const number = printedCard(5);
    await typeGiftCard(number);
    // Puts a blank after every four digits, which makes 20 characters and stays within the field's
    // limit of 24. `isEnteredElsewhere` compares numbers without blanks, and only with accepted
    // cards, so the first one must have been accepted by the time the second is checked.
    const second = await typeGiftCard(number.replace(/\d{4}/g, '$& '));

    await expect(second.valid()).rejects.toBe(false);
    expect(second.form.controls.cardNumber.errors).toEqual({ exists: true });
  });

  it('asks once, after the typing, whether the card needs a PIN', async () => {
    await openCheckout();
    const { form } = await typeGiftCard('6', '');
    // Follows the '6' well within the half second of `typingPause`, so the pause starts anew and
    // only the full number is asked about.
    form.patchValue({ cardNumber: printedCard(5) });

    // Polls, because the rule arrives after the pause and the backend's answer. It looks at the
    // validator and not at the errors, since a new validator takes effect only at the field's next
    // check.
    await vi.waitFor(() => expect(form.controls.pin.validator).toBeTruthy());
    expect(app.backend.sent.filter((call) => call.includes('binvalidation'))).toHaveLength(1);
  });

  // The first try has no PIN and is refused before any merge. With the PIN the card must pay in
  // both cases, even when the answer to the merge never arrives.
  it.each([false, true])("pays with a member's merged gift card (answer lost: %s)", async (isLost) => {
    await openCheckout({ member: 'eli' });
    const method = await typeGiftCard(printedCard(5), '');
    await expect(method.valid()).rejects.toBe('Missing required fields');

    if (isLost) app.backend.loseAnswers(/merge/);
    method.form.patchValue({ pin: '1234' });
    const [, gift] = await expectTotalPaid();
    // The number sent is that of the member's stored-value card, not the one typed. The empty
    // object accepts whatever the second field holds.
    expect(gift).toMatchObject({
      amount: 5,
      billingfields: [{ value: list.glimmetsCard()!.card_number }, {}],
    });
  });

  it("offers a merged gift card's money as stored value once its entry is removed", async () => {
    await openCheckout({ member: 'eli' });
    const method = await typeGiftCard(printedCard(5));
    await method.validateBalance();
    // Runs the pending effects, which bring the list in line with the entries. While the typed
    // card holds the merged money, stored value must not offer the same money a second time.
    TestBed.tick();
    expect(find(GlimmetsMethod)).toBeUndefined();

    method.remove();
    TestBed.tick();
    find(GlimmetsMethod).select();
    expect(await expectTotalPaid()).toMatchObject([{}, { billingmethod: 'storedvalue', amount: 5 }]);
  });

  // The first check has no answer yet, so it starts the captcha and rejects. 'first' is then used
  // up by the wrong PIN, which resets the widget. The next check therefore starts it again, and
  // 'second' gets the card accepted: two runs and two resets.
  it("asks for a gift card's balance only with a captcha's answer, which serves once", async () => {
    environment.enableGiftCardRecaptcha = true;
    await openCheckout();
    const balance = vi.spyOn(TestBed.inject(OloOrderingService), 'giftCardBalance');
    const method = await typeGiftCard(printedCard(5), '0000');
    const captcha = (method.captcha = { execute: vi.fn(), reset: vi.fn() });

    await method.validateBalance();
    await method.updateCaptcha('first');
    method.form.patchValue({ pin: '1234' });
    await method.validateBalance();
    await method.updateCaptcha('second');

    // The captcha's answer is the sixth argument of `giftCardBalance`. Checks that only started
    // the widget sent no request, so there are two calls and not four.
    expect(balance.mock.calls.map((call) => call[5])).toEqual(['first', 'second']);
    expect([captcha.execute.mock.calls.length, captcha.reset.mock.calls.length]).toEqual([2, 2]);
    expect(method.share().amount).toBe(5);
  });

  it("asks only for the zip beside the card-payment component, and sends its card's expiry", async () => {
    // Set before the checkout opens, because the method chooses the controls of its form when it
    // is created.
    Object.assign(environment, { olopay: true, isMobileApp: false });
    vi.spyOn(NoopPaymentProvider, 'getPaymentMethod').mockResolvedValue({
      object: 'payment_method',
      id: 'pm_1',
      card: { exp_year: 2039, exp_month: 12, last4: '1111', brand: 'visa' },
    });
    await openCheckout({ restaurant: takesPrepaid });
    const method = find(NewCardMethod);
    method.select();
    // The zip alone completes this form. The expiry in the entry comes from the stubbed card, as
    // `buildEntry` spreads the tokenized fields last.
    method.form.patchValue({ zip: '60657' });

    expect(await expectTotalPaid()).toMatchObject([
      { billingmethod: 'creditcardtoken', token: 'pm_1', expiryyear: 2039, expirymonth: 12, zip: '60657' },
    ]);
  });

  it('pays with a saved gift card by its account', async () => {
    await openCheckout({ member: 'fay' });
    find(SavedGiftCardMethod).select();

    const [, gift] = await expectTotalPaid();
    // Unlike a saved card, a saved gift card sends no scheme id. It pays its balance of 12.50, and
    // the entry before it pays the rest.
    expect(gift).toMatchObject({ amount: 12.5, billingmethod: 'billingaccount', billingschemeid: null });
  });

  it('counts a new card once its form is complete, also after the vault has refused a field', async () => {
    await openCheckout();
    const method = find(NewCardMethod);
    method.select();
    // Selected but not filled in, the card doesn't count as paying yet.
    expect(list.getRemainingBalance()).toBe(total());

    method.form.patchValue({ expiration: '1239', zip: '60657' });
    // Spying on the prototype also reaches the card entry that the method has already created. The
    // first call refuses the CVV, the second returns aliases.
    vi.spyOn(CardEntry.prototype, 'tokenize')
      .mockRejectedValueOnce(new InvalidCardFields(['cvv']))
      .mockResolvedValueOnce({ cardnumber: 'alias', cvv: 'alias of cvv' });
    await expect(collect()).rejects.toBeInstanceOf(InvalidCardFields);
    // The refused field is kept outside the form, which stays valid, so the card still covers the
    // total and the guest can try again.
    expect([method.invalidFields(), list.getRemainingBalance()]).toEqual([['cvv'], 0]);

    expect(await expectTotalPaid()).toMatchObject([
      { cardnumber: 'alias', cvv: 'alias of cvv', expiryyear: 2039 },
    ]);
    // The second check emptied the list before it asked the provider again.
    expect(method.invalidFields()).toEqual([]);
  });
});

describe('wallets', () => {
  const paymentData = { data: 'sealed' };
  const webToken = { paymentData, paymentMethod: { displayName: 'Visa 1234', network: 'Visa' } };
  // On the phone the payment data arrives as base64 of its JSON and the card's name and network
  // lie flat, while the web token nests them in `paymentMethod`.
  const phoneToken = {
    paymentData: btoa(JSON.stringify(paymentData)),
    paymentMethodDisplayName: 'Visa 1234',
    paymentMethodNetwork: 'Visa',
  };

  // The last column is what must be sent: the web token as it came, but for the phone only the
  // decoded payment data, wrapped in an object.
  it.each([
    ['web', webToken, webToken],
    ['phone', phoneToken, { paymentData }],
  ] as const)('lets Apple Pay on the %s pay alone, by its own call', async (device, token, sent) => {
    wallet = device;
    await openCheckout({ member: 'ann' });
    const pay = vi
      .spyOn(TestBed.inject(OloOrderingService), 'makeBasketPayment')
      .mockResolvedValue(new Order());
    list.applePay()!.select();
    // The member's saved methods were selected on opening; the wallet pushes them out.
    expect(list.selected()).toEqual([list.applePay()]);

    const billingaccounts = await Promise.all(list.submitPayments(token, list.applePay(), { zip: '60657' }));
    const data = new PaymentData({ billingaccounts });
    const override = list.getCheckoutOverrideFunc(data)!;
    // Added after the override was made but before it runs. It has to reach the request, so the
    // override must read the payment data when it is called and not copy it earlier.
    data.authtoken = 'added by the store';
    await override();

    expect(billingaccounts[0]!.amount).toBe(total());
    expect(pay.mock.calls[0][1]).toMatchObject({
      authtoken: 'added by the store',
      cardnumber: btoa(JSON.stringify(sent)),
      digitalwallet: { cardtype: 'Visa', cardlastfour: '1234' },
      zip: '60657',
    });
  });

  it("gives the guest's choice back when the wallet doesn't pay, also after a double press", async () => {
    wallet = 'web';
    await openCheckout({ member: 'ann' });
    const applePay = list.applePay()!;
    applePay.select();
    // The first press stores the member's methods as `displaced`. The second must not store again,
    // or `displaced` would hold the wallet itself and `deselect` would bring that back.
    applePay.select();
    applePay.deselect();

    expect(await expectTotalPaid()).toMatchObject([
      { billingmethod: 'billingaccount' },
      { billingmethod: 'storedvalue' },
    ]);
  });

  it('offers a prepaid wallet only with its provider, and names its charge in the order', async () => {
    await openCheckout({ restaurant: takesPrepaid });
    // The method is in the list, but `setUp` hasn't run, so selecting it is ignored.
    find(PrepaidMethod).select();
    expect(list.selected()).toEqual([]);

    // An empty script list is enough: `setUp` then has nothing to load but still marks the wallet
    // as ready.
    environment.prepaidProvider = { scripts: [] };
    const method = find(PrepaidMethod);
    await method.setUp();
    // Plays the provider's part. The charge has to be filled in before the override is requested,
    // as its body is built at that moment.
    Object.assign(method, {
      payment: { transactionId: 'charge' },
      prepaiddescription: 'Google Pay',
    }).select();
    const submit = vi
      .spyOn(TestBed.inject(OloOrderingService), 'submitBasket')
      .mockResolvedValue(new Order());
    await list.getCheckoutOverrideFunc(new PaymentData())!();

    // The wallet covers the whole total and is named by its description, yet contributes no entry,
    // because the charge travels in the override's body.
    expect([list.getRemainingBalance(), list.getPaymentType(), await collect()]).toEqual([
      0,
      'Google Pay',
      [],
    ]);
    expect(submit.mock.calls[0][1]).toMatchObject({
      usertype: 'guest',
      billingmethod: 'prepaid',
      prepaidtransactionid: 'charge',
    });
  });
});
