/*
 * Drives a `CardEntry` through its ways of taking a card: the vault's fields, the hosted frame and
 * the card-payment component. `FakeScript` takes the place of what the vault's and the frame's
 * scripts would define as globals. The first two groups pick their provider through `environment`,
 * which works after the entry is made because the provider is chosen only in `setUp`. A test
 * usually arranges the script's next answer, awaits `setUp` and then calls `tokenize` or
 * `submitOrder`.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { paymentFor } from '../../../testing/payment';
import { extractErrorMessage, isUnanswered } from '../../core/http/failures';
import { NoopPaymentProvider } from '../../core/providers/noop-payment';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { TemplateService } from '../../device/script-loader';
import { RootStore } from '../../state/root-state';
import { CardEntries, type CardEntry } from './card-entry';
import { brandCardFieldLook } from './custom-card-field-look';

/** Plays either script: it gets ready by itself, and says what the test tells it to. */
class FakeScript {
  private readonly handlers: [string, (value?: unknown) => void][] = [];
  /**
   * Raises "ready" from a timer, so handlers that are registered after this call still hear it.
   */
  readonly initialize = vi.fn((..._options: unknown[]) => void setTimeout(() => this.raise('ready')));
  /**
   * The same mock under the vault's name, so calls to either count for both.
   */
  readonly initTokenize = this.initialize;
  readonly setStyle = vi.fn();
  readonly setPlaceholder = vi.fn();
  readonly submit = vi.fn();

  on(event: string, handler: (value?: unknown) => void) {
    this.handlers.push([event, handler]);
  }
  raise(event: string, value?: unknown) {
    for (const [name, handler] of this.handlers) if (name === event) handler(value);
  }
  answerWith(event: string, value: unknown) {
    this.submit.mockImplementation(() => this.raise(event, value));
  }
}

let app: HeadlessApp;
let entry: CardEntry;
let vault: FakeScript;
let frame: FakeScript;

const setUp = () => entry.setUp({ cardHostId: 'card', cvvHostId: 'cvv', look: brandCardFieldLook });
const lastEvent = () => TestBed.inject(RootStore).getValue().eventState.genericTrackingEvent;
const tokenRequest = /POST .baskets.*checkout/;

beforeEach(async () => {
  app = new HeadlessApp([
    provideTexts(),
    provideRouter([]),
    { provide: TemplateService, useValue: { loadScript: async () => ({}) } },
  ]);
  await app.actions.getLocation(allModes);
  await app.actions.addToBasket([app.line('Apple Juice Box')]);
  vault = new FakeScript();
  frame = new FakeScript();
  // `loadScript` above loads nothing, so whether a script counts as present depends on the globals
  // stubbed here.
  vi.stubGlobal('Inline', vault);
  vi.stubGlobal('Olo', {
    // A plain function, because an arrow function can't be called with `new`; the returned object
    // becomes the instance.
    CheckoutFrame: function () {
      return frame;
    },
  });
  entry = TestBed.inject(CardEntries).create();
});

afterEach(() => {
  app.close();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe("the vault's fields", () => {
  beforeEach(() => void (environment.activePciCheckoutProduct = 'PCI_PROXY'));

  async function typeCard(number: string) {
    const body = JSON.stringify({ number });
    const answer = await fetch(`${process.env['SANDBOX_OUTSIDE']}/vault/transactions`, {
      method: 'POST',
      body,
    });
    vault.answerWith('success', await answer.json());
  }

  it('are set up once, and give the aliases of the card that was typed last', async () => {
    // Both calls share one promise, so the fields are drawn once.
    await Promise.all([setUp(), setUp()]);
    expect(vault.initTokenize).toHaveBeenCalledOnce();
    expect(vault.setPlaceholder).toHaveBeenCalledWith('cardNumber', 'Card Number*');
    await typeCard('4111111111111111');
    await entry.tokenize({ isValid: true });
    await typeCard('5555555555554444');
    // The alias keeps the first six and last four digits: 5555555555554444 gives 555555AAAAAA4444.
    expect(await entry.tokenize({ isValid: true })).toEqual({
      cardnumber: '555555AAAAAA4444',
      cvv: 'a1b2c3',
    });
    expect(entry.transactionData()?.cardInfo?.brand).toBe('MCC');
  });

  it("name the fields that the vault refuses before the form's own faults count", async () => {
    await setUp();
    vault.answerWith('validate', {
      hasErrors: true,
      fields: { cardNumber: { valid: true }, cvv: { valid: false } },
    });
    // The vault's refusal wins over the invalid form; once the vault accepts, the same form
    // rejects with plain `false`.
    await expect(entry.tokenize({ isValid: false })).rejects.toMatchObject({ fields: ['cvv'] });
    await typeCard('4111111111111111');
    await expect(entry.tokenize({ isValid: false })).rejects.toBe(false);
  });

  it('leave no check waiting when the vault is silent or names no transaction', async () => {
    await setUp();
    // Faked only after `setUp`, which waits for the script's own "ready" timer.
    vi.useFakeTimers();
    // The `catch` is attached before the clock moves, so the rejection is never unhandled; it
    // turns the failure into true or false.
    const silence = entry.tokenize({ isValid: true }).catch(isUnanswered);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(await silence).toBe(true);
    vault.answerWith('success', {});
    await expect(entry.tokenize({ isValid: true })).rejects.toThrow();
  });

  it('say that the script is missing, and can be set up again', async () => {
    vi.stubGlobal('Inline', undefined);
    // Resolves even though the script is missing; the failure is kept as text and thrown by
    // `tokenize`, hence `toMatch`.
    await setUp();
    await expect(entry.tokenize({ isValid: true })).rejects.toMatch('couldn’t load the card fields');
    vi.stubGlobal('Inline', vault);
    // A kept failure lets `setUp` start afresh instead of returning its earlier promise.
    await setUp();
    expect([entry.failure(), entry.busy()]).toEqual([null, false]);
  });

  it('are not drawn for an entry that has gone', async () => {
    const settingUp = setUp();
    entry.dispose();
    await settingUp;
    expect(vault.initTokenize).not.toHaveBeenCalled();
  });
});

describe('the hosted frame', () => {
  beforeEach(() => void (environment.activePciCheckoutProduct = 'OLO_CHECKOUT_JS'));
  const pay = () => entry.submitOrder(paymentFor(app.state.basket!));

  it('places the order with a token that is renewed after two hours', async () => {
    await setUp();
    expect(frame.initialize.mock.calls[0][0]).not.toHaveProperty('basketGuid');
    frame.answerWith('success', { oloid: '81' });
    // Only `Date` is faked, so timers and requests still run. The token from `setUp` is 110
    // minutes old and is used again; 10 minutes later it reaches 120 and a second one is fetched.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 110 * 60_000 });
    expect(await pay()).toMatchObject({ oloid: '81' });
    vi.setSystemTime(Date.now() + 10 * 60_000);
    await pay();
    const [first, second] = frame.submit.mock.calls.map(([order]) => order);
    expect(first).toMatchObject({ id: app.state.basket!.id, firstname: 'Gil' });
    expect(second.accessToken).not.toBe(first.accessToken);
    expect(app.backend.sent.filter((call) => tokenRequest.test(call))).toHaveLength(2);
  });

  // A refusal is recognised by its code, and 0 counts as one. The first error supplies the text, a
  // single object works like a list, and without a code or any error the answer counts as lost.
  it.each([
    {
      errors: [
        { code: 0, description: 'Declined' },
        { code: 7, description: 'Other' },
      ],
      text: 'Declined',
      lost: false,
    },
    { errors: { code: 210, description: 'Too busy' }, text: 'Too busy', lost: false },
    { errors: [{ description: 'No answer' }], text: null, lost: true },
    { errors: [], text: null, lost: true },
  ])('tells a refusal from a lost answer: $errors', async ({ errors, text, lost }) => {
    await setUp();
    frame.answerWith('error', errors);
    const failure = await pay().catch((reason: unknown) => reason);
    expect([extractErrorMessage(failure), isUnanswered(failure)]).toEqual([text, lost]);
  });

  // Only the refused token is tracked as "OLO-Fail"; the other two fail later, in the frame's own
  // set-up, which sends no event.
  it.each([
    { cause: 'its token is refused', arrange: () => app.backend.refuse(tokenRequest), action: 'OLO-Fail' },
    { cause: 'its script is missing', arrange: () => vi.stubGlobal('Olo', undefined) },
    {
      cause: 'it throws',
      arrange: () =>
        frame.initialize.mockImplementation(() => {
          throw new Error('Broken');
        }),
    },
  ])("gives way to the vault's fields when $cause", async ({ arrange, action }) => {
    arrange();
    await setUp();
    expect([entry.currentPCI(), entry.failure(), lastEvent()?.action]).toEqual(['PCI_PROXY', null, action]);
    expect(vault.setPlaceholder).toHaveBeenCalledWith('cvv', 'CVV*');
  });

  it('takes no card when it fails without a fallback', async () => {
    // With another fallback than "PCI_PROXY" the failure is thrown on and kept, and the vault
    // stays untouched.
    environment.fallbackPciCheckoutProduct = 'AURUS';
    app.backend.refuse(tokenRequest);
    await setUp();
    await expect(entry.tokenize({ isValid: true })).rejects.toMatch('couldn’t load');
    expect(vault.initTokenize).not.toHaveBeenCalled();
  });

  it.each([
    [true, 'OLO_CHECKOUT_JS'],
    [false, 'PCI_PROXY'],
  ])('can be made to fail by the address: with production %s it is %s', async (production, provider) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    environment.production = production;
    // Outside production the address parameter makes the frame fail, so the vault takes over; in
    // production it is ignored.
    await TestBed.inject(Router).navigateByUrl('/?forcedOloIframeFailure=true');
    await setUp();
    expect(entry.currentPCI()).toBe(provider);
  });
});

describe('the card-payment component', () => {
  const form = { isValid: true, cardNumber: '4111111111111111', cvv: '123', expiration: '0931' };
  const method = {
    object: 'payment_method',
    id: 'pm_1',
    card: { exp_year: 2031, exp_month: 9, last4: '1111', brand: 'visa' },
  };

  beforeEach(() => {
    Object.assign(environment, { olopay: true, olopayEnv: 'test', activePciCheckoutProduct: 'PCI_PROXY' });
    // `oloPay` is read once when the entry is made, so the entry from the outer set-up would miss
    // the flag changed above.
    entry = TestBed.inject(CardEntries).create();
  });

  // In the phone app the typed values are passed on, with 0931 written as 09/31; on the web they
  // go out empty.
  it.each([
    [true, { cardNumber: '4111111111111111', ccv: '123', expiry: '09/31' }],
    [false, { cardNumber: '', ccv: '', expiry: '' }],
  ])('starts once and gives a token (phone app: %s)', async (isMobileApp, typed) => {
    environment.isMobileApp = isMobileApp;
    const initialize = vi.spyOn(NoopPaymentProvider, 'initialize');
    const getPaymentMethod = vi.spyOn(NoopPaymentProvider, 'getPaymentMethod').mockResolvedValue(method);
    await setUp();
    entry.select();
    entry.select();
    expect(await entry.tokenize(form)).toMatchObject({
      billingmethod: 'creditcardtoken',
      token: 'pm_1',
      expiryyear: 2031,
    });
    expect(initialize.mock.calls).toEqual([[{ env: 'test' }]]);
    expect(getPaymentMethod).toHaveBeenCalledWith(typed);
  });

  it('fails with an answer that is no payment method', async () => {
    // An answer counts as a payment method by its `object`; here that is "error", so the answer
    // itself becomes the rejection.
    vi.spyOn(NoopPaymentProvider, 'getPaymentMethod').mockResolvedValue({ ...method, object: 'error' });
    await expect(entry.tokenize(form)).rejects.toMatchObject({ object: 'error' });
  });
});
