/*
 * Runs wallet changes against a backend whose answers can be lost, emptied or cut off, and checks
 * when a change counts as made. Each test starts signed in with a wallet already read, because
 * WalletWrites recognises a change by comparing a fresh wallet with what was known before. The
 * table of changes holds the calls together with their expectations, so the same change can be run
 * under different failures.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../testing/headless-app';
import { PunchhGiftCard } from '../core/models/loyalty/loyalty';
import { PaymentCard, type PaymentMethods } from '../core/models/payment/wallet';
import { environment } from '../core/settings/environment';
import { LocalAppStateActions } from '../state/local/local-app-state-actions';
import { balanceOf } from './payment-rules';
import { WalletWrites } from './wallet-writes';

/**
 * Builds a 16-digit number: a fixed start, eight random digits and the value in cents. For 5
 * dollars the end is "0500". Amounts from 100 dollars up would make it longer.
 */
const printedCard = (dollars: number) =>
  `6006${String(Math.random()).slice(2, 10).padEnd(8, '0')}${String(dollars * 100).padStart(4, '0')}`;

describe('A change of the wallet', () => {
  // Matches writes only, so the reads that look for a lost change still get through.
  const change = /^(POST|PUT|DELETE) /;
  let app: HeadlessApp;
  let writes: WalletWrites;
  let wallet: PaymentMethods;

  // Skips the cache, since a cached wallet could not show what the backend has done meanwhile.
  const read = () => TestBed.inject(LocalAppStateActions).getPaymentMethods({ skipCache: true });
  const balance = async () => balanceOf((await read())?.giftCard);
  const looks = () => app.backend.sent.filter((call) => call.includes('payment_methods')).length;

  beforeEach(async () => {
    app = new HeadlessApp();
    await app.signIn();
    // This read also fills the store, which gives WalletWrites the known cards and balance. It
    // stays as the "before" picture for the expectations below.
    wallet = (await read())!;
    writes = TestBed.inject(WalletWrites);
  });
  afterEach(() => app.close());

  // The functions run only when a test calls them, after beforeEach has set the wallet and the
  // service.
  const changes: Record<string, () => Promise<unknown>> = {
    'a new card': async () => {
      const outside = process.env['SANDBOX_OUTSIDE'];
      const card = { number: '4111 1111 1111 1111', expiry: '09/29', name: 'Ann' };
      // The card number goes to the vault directly; the app is given only the one-time token from
      // its reply.
      const reply = await fetch(`${outside}/vault/cards`, { method: 'POST', body: JSON.stringify(card) });
      const saved = await writes.addCard((await reply.json()).one_time_token, 'Ann', true);
      expect(saved).toBeInstanceOf(PaymentCard);
      expect(wallet.cards!.map(({ uuid }) => uuid)).not.toContain(saved.uuid);
    },
    'a removed card': async () => {
      await writes.removeCard(wallet.cards![0]);
      expect((await read())?.cards).toHaveLength(1);
    },
    'new funds': async () => {
      const { last_fetched_amount } = await writes.fund(wallet.cards![0], '25', wallet.giftCard!.uuid);
      expect(last_fetched_amount).toBe(balanceOf(wallet.giftCard) + 25);
    },
    "a gift card's money": async () => {
      const { last_fetched_amount } = await writes.mergeGiftCard(printedCard(5), '1234');
      expect(last_fetched_amount).toBe(balanceOf(wallet.giftCard) + 5);
    },
    'auto-reload': async () => {
      const { uuid } = wallet.cards![1];
      expect(await writes.setAutoReload(wallet.giftCard!, uuid)).toBeInstanceOf(PunchhGiftCard);
      expect((await writes.setAutoReload(wallet.giftCard!, null)).auto_reload_enabled).toBe(false);
    },
  };

  it.each(Object.keys(changes))('is made when only its answer is lost: %s', async (name) => {
    app.backend.loseAnswers(change);
    await changes[name]();
  });

  it('is charged once although the answer is empty', async () => {
    app.backend.emptyAnswers(change);
    await changes['new funds']();
  });

  it('is found when the backend makes it late', async () => {
    app.backend.disconnect(change);
    const before = looks();
    const removed = writes.removeCard(wallet.cards![0]);
    // Waits until the first look at the wallet has gone out. The deletion below is then made while
    // removeCard is already searching, so it must be found by looking rather than by the request's
    // own answer.
    await expect.poll(looks).toBe(before + 1);
    await fetch(`${environment.apiBaseUrl}/punchhv2/payment_cards/${wallet.cards![0].uuid}`, {
      method: 'DELETE',
      headers: { Authorization: `Bearer ${app.state.authenticationOauth!.access_token}` },
    });
    await removed;
  });

  it('fails when the wallet never shows it, and can be made again', async () => {
    app.backend.disconnect(change);
    // Status 0 is the original connection failure, passed on after the looks found no higher
    // balance. The repeat below draws a new card number, so it is a fresh attempt.
    await expect(changes["a gift card's money"]()).rejects.toMatchObject({ status: 0 });
    app.backend.recover();
    await changes["a gift card's money"]();
  });

  it.each(['a new card', "a gift card's money"])(
    'is not taken for made while nobody knows what the wallet held: %s',
    async (name) => {
      // After the restart no wallet has been read: the known cards are undefined and the known
      // balance is NaN. The looks can still read the wallet, but no card counts as new and no
      // balance as higher, so the connection failure stands.
      app.restart();
      writes = TestBed.inject(WalletWrites);
      app.backend.disconnect(change);
      await expect(changes[name]()).rejects.toMatchObject({ status: 0 });
    },
  );

  it('counts as made when a second press is refused only if the first had worked', async () => {
    const number = printedCard(5);
    app.backend.loseAnswers(change);
    // With reads cut off as well, the money moves but can't be seen. The service then remembers
    // the attempt and the balance from before it.
    app.backend.disconnect(/GET/);
    await expect(writes.mergeGiftCard(number, '1234')).rejects.toBeDefined();
    app.backend.recover();
    // The backend refuses the emptied card, but a repeated attempt is looked up even after a
    // refusal. The wallet holds 5 dollars more than the remembered balance, so the call succeeds.
    expect((await writes.mergeGiftCard(number, '1234')).last_fetched_amount).toBe(await balance());
    // This one's money never moved, and the second try says why.
    const other = printedCard(5);
    app.backend.disconnect(change);
    await expect(writes.mergeGiftCard(other, '1234')).rejects.toBeDefined();
    app.backend.recover();
    // The attempt is remembered by guest and card number, not by pin, so this counts as a repeat
    // too. The balance has not risen since the first try, and the refusal is passed on.
    await expect(writes.mergeGiftCard(other, '0000')).rejects.toMatchObject({ status: 422 });
    // By now the money is known to have come from that card, which is empty.
    await expect(writes.mergeGiftCard(number, '1234')).rejects.toMatchObject({ status: 422 });
  });
});
