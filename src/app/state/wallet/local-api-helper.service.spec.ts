/*
 * Runs LocalApiHelperService against the backend of a HeadlessApp and checks the wallet as a guest
 * meets it: saved cards, the stored-value card, scan codes, the card form, orders and Apple Pay.
 * Many tests read a list, change something and read again, because the service's cache headers
 * decide whether the second read sees the change. Where the number of requests or their form
 * matters, the tests look at what was sent.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { PaymentCard, ScanPaymentType } from '../../core/models/payment/wallet';
import { Basket } from '../../core/models/basket/basket';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../root-state';
import { LocalApiHelperService } from './local-api-helper.service';

describe('LocalApiHelperService', () => {
  let wallet: LocalApiHelperService;
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp();
    wallet = TestBed.inject(LocalApiHelperService);
  });

  // Restoring the mocks undoes the spy on XMLHttpRequest.prototype, which would otherwise reach
  // into later tests.
  afterEach(() => {
    app.close();
    vi.restoreAllMocks();
  });

  /** Types a card into the vault's page. */
  async function oneTimeToken(number: string): Promise<string> {
    const card = { number, expiry: '09/29', name: 'Ann Moreno' };
    const url = `${process.env['SANDBOX_OUTSIDE']}/vault/cards`;
    // The token stands for the card from here on; the wallet's methods are never given the number.
    // Each card to be added gets a token of its own.
    return (await firstValueFrom(TestBed.inject(HttpClient).post<{ one_time_token: string }>(url, card)))
      .one_time_token;
  }

  it('asks once for the cards until one of them changes', async () => {
    await signInAs('ann+cards');
    const { cards, giftCard } = await wallet.retrievePayments();
    expect(cards![0]).toBeInstanceOf(PaymentCard);
    expect(giftCard).toBeInstanceOf(PunchhGiftCard);
    await wallet.retrievePayments();
    // Two reads, one request: the second was answered from the cache.
    expect(app.backend.sent.filter((call) => call.includes('payment_methods'))).toHaveLength(1);

    // The removal is sent with headers that drop the cached cards, so the next read goes to the
    // backend and finds only the second card.
    await wallet.deleteCreditCard(cards![0].uuid);
    expect((await wallet.retrievePayments()).cards?.map(({ uuid }) => uuid)).toEqual([cards![1].uuid]);
  });

  it('shows a removed card neither here nor in the account, wherever it was removed', async () => {
    const guest = await signInAs('ann+removes');
    const ordering = TestBed.inject(OloOrderingService);
    // Reads both lists one after the other, the wallet's count first and the ordering backend's
    // second.
    const lengths = async () => [
      (await wallet.retrievePayments()).cards!.length,
      (await ordering.billingAccounts(guest)).length,
    ];
    // Besides checking the start, this reads both lists once, so that an outdated cached answer
    // would show up in the counts below.
    expect(await lengths()).toEqual([2, 2]);
    const { cards } = await wallet.retrievePayments();
    // The first card goes through the ordering client and the second through the wallet, so each
    // way has to refresh both lists: 2, then 1, then 0.
    await ordering.deleteBillingAccount(guest, cards![0].uuid);
    expect(await lengths()).toEqual([1, 1]);
    await wallet.deleteCreditCard(cards![1].uuid);
    expect(await lengths()).toEqual([0, 0]);
  });

  it('adds a card and makes another the preferred one', async () => {
    await signInAs('ben+adds');
    const first = await wallet.addNewCreditCard(await oneTimeToken('4111 1111 1111 1111'), 'Ben', true);
    const second = await wallet.addNewCreditCard(await oneTimeToken('5555 5555 5555 4444'), 'Ben', false);
    // Only the second card is named in the request, yet the first must lose its mark, as the list
    // below shows.
    expect(await wallet.updatePayment(second, true)).toBeInstanceOf(PaymentCard);
    const { cards } = await wallet.retrievePayments();
    expect(cards?.map(({ uuid, preferred }) => [uuid, preferred])).toEqual([
      [first.uuid, false],
      [second.uuid, true],
    ]);
  });

  it('fills the stored-value card, with money and by itself', async () => {
    await signInAs('ben+saves');
    const card = await wallet.addNewCreditCard(await oneTimeToken('4111 1111 1111 1111'), 'Ben', true);
    // Without a stored-value card the call is a purchase, which creates one holding 25.
    const own = await wallet.fundGlimmets(card, '25');
    expect(own.last_fetched_amount).toBe(25);
    // With the uuid the same method reloads the existing card: 25 + 10 = 35.
    expect((await wallet.fundGlimmets(card, '10', own.uuid)).last_fetched_amount).toBe(35);
    // The merged gift card brings 15, so 35 becomes 50.
    expect(
      (await wallet.mergeGiftCardBalance('6006111133331500', '1234', own.uuid)).last_fetched_amount,
    ).toBe(50);
    // Called without a card number or PIN, the merge is refused, with exactly one message under
    // `base`.
    await expect(wallet.mergeGiftCardBalance()).rejects.toMatchObject({
      error: { errors: { base: [expect.any(String)] } },
    });

    // The amounts sent along are read from `own`, so the default of 25 comes back unchanged while
    // the paying card is filled in.
    expect(await wallet.toggleAutoReload(own, card.uuid)).toMatchObject({
      auto_reload_enabled: true,
      gc_user_auto_reload_preferred_payment: card.uuid,
      gc_user_auto_reload_default_amount: 25,
    });
    // No paying card means off; there is no separate switch.
    expect((await wallet.toggleAutoReload(own, null)).auto_reload_enabled).toBe(false);
    // The class of the argument picks the endpoint, and the reply decides the class of the result.
    expect(await wallet.updatePayment(own, true)).toBeInstanceOf(PunchhGiftCard);
    // Read anew, because `own` is still the object from the purchase and says 25.
    expect((await wallet.retrievePayments()).giftCard).toMatchObject({
      preferred: true,
      last_fetched_amount: 50,
    });
    // Purchase, reload and merge make three entries; switching auto-reload and the preference adds
    // none.
    expect(await firstValueFrom(wallet.getGlimmetsHistory(own.uuid))).toHaveLength(3);
  });

  it('makes codes that say what pays', async () => {
    await signInAs('ann+scans');
    const { giftCard } = await wallet.retrievePayments();
    const paying = { payment_type: ScanPaymentType.GIFT_CARD, gift_card_uuid: giftCard!.uuid };
    const first = await wallet.generateScanToken(paying);
    expect(first).toMatchObject({ type: 'GiftCard', single_scan_code: expect.any(String) });
    // The same request must give a new code each time, so this answer may not come from a cache.
    expect((await wallet.generateScanToken(paying)).single_scan_code).not.toBe(first.single_scan_code);
    // A request without payment_type is labelled as banked currency by the service itself.
    expect((await wallet.generateScanToken({ banked_reward_amount: 2 })).type).toBe('banked_currency');
  });

  it("says where a guest without an account orders, to open the vault's page", async () => {
    // Nobody is signed in yet, so the restaurant can only come from this basket.
    TestBed.inject(RootStore).dispatch('SET_BASKET', new Basket({ vendorid: 2101 }));
    expect(await wallet.getNewCreditCardIFrame()).toContain('<html');
    await signInAs('ann+frame');
    await wallet.getNewCreditCardIFrame();
    // The first request names restaurant 2101. The second has no vendorId, because a signed-in
    // guest makes the service pass over the basket.
    expect(app.backend.sent.filter((call) => call.includes('iframe'))).toEqual([
      'GET /punchhv2/iframe_payments/new?vendorId=2101',
      'GET /punchhv2/iframe_payments/new',
    ]);
  });

  it('places an order that is among the recent ones at once', async () => {
    const guest = await signInAs('ann+orders');
    const ordering = TestBed.inject(OloOrderingService);
    // Read before ordering, both for the count and so that a list kept from here would be noticed
    // at the end.
    const before = await ordering.recent(guest);
    const { cards } = await wallet.retrievePayments();
    // Looked up by name across the categories; a category without products counts as empty.
    const cookie = (await ordering.menu(allModes))
      .categories!.flatMap(({ products }) => products ?? [])
      .find(({ name }) => name === 'One Very Good Cookie')!;
    const line = { productid: cookie.id, quantity: 1, choices: [] };
    const basket = await ordering.addToBasket(await ordering.createBasket(allModes, guest), [line]);
    // The validated total is paid by one saved card without a tip, so the payment covers the
    // basket exactly.
    const { total: amount } = await ordering.validate(basket);
    const payment = { accountType: 'SavedCreditCard', accountId: cards![0].uuid, amount, tipportion: 0 };
    const order = await wallet.submitBasketAurus(basket, {
      authtoken: guest.authtoken,
      usertype: 'user',
      zenmur: { paymentAccounts: [payment] },
    });
    const recent = await ordering.recent(guest);
    // One more than before shows that submitting made the earlier list invalid.
    expect(recent).toHaveLength(before.length + 1);
    expect(recent.map(({ id }) => id)).toContain(order.id);
  });

  it("unpacks what the phone's wallet hands over, as often as it is tried", async () => {
    environment.isMobileApp = true;
    // Base64 text, as the service expects it when isMobileApp is set; it decodes and parses this
    // before sending.
    const payment = { paymentData: btoa('{"version":"EC_v1"}') };
    const sent = vi.spyOn(XMLHttpRequest.prototype, 'send');
    await wallet.createApplePayToken(payment, 2101);
    // The second call gets the same object. If the first had written the decoded data back into
    // it, decoding again would fail.
    expect(await wallet.createApplePayToken(payment, 2101)).toEqual({ token: expect.any(String) });
    // The body must hold paymentData as an object, not as the Base64 text that was passed in.
    expect(JSON.parse(sent.mock.lastCall![0] as string)).toEqual({
      vendorId: 2101,
      paymentToken: { token: { paymentData: { version: 'EC_v1' } } },
    });
  });
});
