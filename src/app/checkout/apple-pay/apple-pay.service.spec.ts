/*
 * Runs `ApplePayService` against a fake browser session and a fake phone plugin and checks what
 * reaches the sheet, the order and the caller. `pay` starts a checkout with one fixed basket; the
 * test then plays the guest by calling the handlers that the service put on the session, or lets
 * the plugin's mock answer. `environment.isMobileApp` and `device` decide which sheet opens, so
 * they have to be set before `pay`.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { HeadlessApp } from '../../../testing/headless-app';
import { Basket } from '../../core/models/basket/basket';
import type { PaymentSubmitHandler } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import { ApplePayService } from './apple-pay.service';
import { brandApplePay } from './custom-apple-pay';

let app: HeadlessApp;
/**
 * The `Platform` below compares against this at each call, so a test can still change it after the
 * app is built.
 */
let device: string;

const service = () => TestBed.inject(ApplePayService);
/**
 * Gives a promise, or undefined when no sheet is available. The rows add up to the total: 10 + 1.1
 * + 2 + 0.1 + 5 - 5 = 13.2; the sheet's total is read from the form's text, not from the basket.
 */
const pay = (submit: PaymentSubmitHandler) =>
  service().checkout(
    new Basket({
      deliverymode: 'delivery',
      subtotal: 10,
      salestax: 1.1,
      tip: 2,
      fees: [{ description: 'Bag', amount: 0.1 }],
      customerhandoffcharge: 5,
      coupon: { couponcode: 'FIVE' },
      discounts: [{ amount: 5 }],
      total: 13.2,
    }),
    { paymentForm: { value: { amount: '13.2' } } },
    submit,
  );
const contact = {
  firstname: 'Gil',
  lastname: 'Okafor',
  emailaddress: 'gil@a.example',
  contactnumber: '312',
  zip: '60657',
};

beforeEach(() => {
  device = 'ios';
  app = new HeadlessApp([
    brandApplePay,
    { provide: Platform, useValue: { is: (name: string) => name === device } },
  ]);
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

afterEach(() => {
  app.close();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('on the web', () => {
  class Session {
    static readonly STATUS_SUCCESS = 0;
    static readonly STATUS_FAILURE = 1;
    static last: Session;
    static canMakePayments = () => true;
    /**
     * The service counts down from 10, so this makes it settle on 3.
     */
    static supportsVersion = (version: number) => version <= 3;
    readonly begin = vi.fn();
    readonly completeMerchantValidation = vi.fn();
    readonly completePayment = vi.fn();
    /**
     * `declare` creates no property, so a handler exists only once the service has assigned it.
     */
    declare onvalidatemerchant: (event: object) => void;
    declare onpaymentauthorized: (event: object) => void;
    declare oncancel: (event: object) => void;

    constructor(
      readonly version: number,
      readonly request: object,
    ) {
      Session.last = this;
    }
  }
  const token = { paymentData: {} };
  const validate = () => Session.last.onvalidatemerchant({ validationURL: 'https://wallet.example/start' });
  const authorize = () =>
    Session.last.onpaymentauthorized({
      payment: {
        token,
        billingContact: { givenName: 'Gil', familyName: 'Okafor', postalCode: '60657' },
        shippingContact: { emailAddress: 'gil@a.example', phoneNumber: '312' },
      },
    });

  beforeEach(() => {
    environment.isMobileApp = false;
    vi.stubGlobal('ApplePaySession', Session);
  });

  it('opens the sheet within the tap, has the merchant validated and places the order', async () => {
    const submit = vi.fn(async () => 'order');
    const run = pay(submit);
    // Read without awaiting: the session must exist and have begun by the time `checkout` returns.
    const session = Session.last;
    expect(session.begin).toHaveBeenCalled();
    expect(session).toMatchObject({
      version: 3,
      request: {
        lineItems: [
          { amount: '10.00' },
          { label: 'Promo "FIVE"', amount: '-5.00' },
          { amount: '1.10' },
          { label: 'Bag', amount: '0.10' },
          { label: 'Delivery Fee', amount: '5.00' },
          { label: 'Tip', amount: '2.00' },
        ],
        total: { label: 'Vellani', amount: '13.20' },
      },
    });
    validate();
    // Validation waits for an answer from the backend, so the call shows up only later.
    await expect
      .poll(() => session.completeMerchantValidation.mock.calls)
      .toMatchObject([[{ domainName: 'wallet.example' }]]);
    authorize();
    expect(await run).toBe('order');
    expect(submit).toHaveBeenCalledWith(token, contact);
    expect(session.completePayment.mock.calls).toEqual([[Session.STATUS_SUCCESS]]);
  });

  it('fails the sheet when the order is refused', async () => {
    const run = pay(() => Promise.reject('Declined'));
    authorize();
    await expect(run).rejects.toBe('Declined');
    expect(Session.last.completePayment.mock.calls).toEqual([[Session.STATUS_FAILURE]]);
  });

  it('ends with the cancellation, or with a refused validation', async () => {
    const cancelled = pay(vi.fn());
    Session.last.oncancel({ type: 'cancel' });
    await expect(cancelled).rejects.toEqual({ type: 'cancel' });
    // From here on the session request is refused, so the rejection comes from the validation and
    // not from the guest.
    app.backend.refuse(/create-session/);
    const refused = pay(vi.fn());
    validate();
    await expect(refused).rejects.toMatchObject({ status: 400 });
  });

  it('reports an order that was placed after the sheet gave up', async () => {
    const run = pay(async () => 'order');
    // Closing the sheet throws and a cancel arrives after the authorization; neither may turn a
    // placed order into a failure.
    Session.last.completePayment.mockImplementation(() => {
      throw new DOMException('Closed');
    });
    authorize();
    Session.last.oncancel({ type: 'cancel' });
    expect(await run).toBe('order');
  });

  it.each([
    ['no session', undefined],
    ['no wallet', { canMakePayments: () => false, supportsVersion: () => true }],
    ['no version', { canMakePayments: () => true, supportsVersion: () => false }],
  ])('starts nothing in a browser with %s', (_, session) => {
    // Each case stops at a different check: the missing global, `canMakePayments`, and the version
    // search that ends without a hit.
    vi.stubGlobal('ApplePaySession', session);
    expect(pay(vi.fn())).toBeUndefined();
  });
});

describe('in the phone app', () => {
  const payment = {
    paymentData: 'e30=',
    billingNameFirst: 'Gil',
    billingNameLast: 'Okafor',
    billingPostalCode: '60657',
    shippingEmailAddress: 'gil@a.example',
    shippingPhoneNumber: '312',
  };
  const plugin = { makePaymentRequest: vi.fn(), completeLastTransaction: vi.fn() };

  beforeEach(() => {
    environment.isMobileApp = true;
    plugin.makePaymentRequest.mockReset().mockResolvedValue(payment);
    // The real plugin never answers this once its sheet has gone.
    plugin.completeLastTransaction.mockReset().mockReturnValue(new Promise(() => {}));
    vi.stubGlobal('ApplePay', plugin);
  });

  it('lists the tip before the total, and places the order', async () => {
    const submit = vi.fn(async () => 'order');
    await pay(submit);
    // The phone's list has no separate total, so it comes last; amounts stay numbers here, whereas
    // the web gets text such as "13.20".
    expect(plugin.makePaymentRequest.mock.calls[0][0].items.slice(-2)).toEqual([
      { label: 'Tip', amount: 2 },
      { label: 'Vellani', amount: 13.2 },
    ]);
    // The whole payment is handed over here, where the web hands over just its token.
    expect(submit).toHaveBeenCalledWith(payment, contact);
    expect(plugin.completeLastTransaction.mock.calls).toEqual([['success']]);
  });

  it('fails the sheet when the order is refused', async () => {
    await expect(pay(() => Promise.reject('Declined'))).rejects.toBe('Declined');
    expect(plugin.completeLastTransaction.mock.calls).toEqual([['failure']]);
  });

  it('starts nothing on Android', () => {
    // `isMobileApp` is still true, so the browser's sheet is ruled out as well.
    device = 'android';
    expect(pay(vi.fn())).toBeUndefined();
  });
});
