/*
 * Runs the wallet actions against a headless app with a simulated backend and checks what reaches
 * the local slice of the store. The cases turn on timing: a read that fails, one overtaken by a
 * newer balance, and one that outlives its guest.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import { HttpCache } from '../../core/http/cache/http-cache';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { LocalAppStateActions } from './local-app-state-actions';
import { RootStore } from '../root-state';

describe('LocalAppStateActions', () => {
  let actions: LocalAppStateActions;
  let store: RootStore;
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp();
    actions = TestBed.inject(LocalAppStateActions);
    store = TestBed.inject(RootStore);
  });

  afterEach(() => app.close());

  const wallet = () => store.getValue().localAppState;

  it('loads the cards of the guest, and keeps them when that fails', async () => {
    await signInAs('ann+local');
    const payments = await actions.getPaymentMethods();
    expect(wallet().parCreditCards).toBe(payments?.cards);
    expect(wallet().glimmetsInfo).toBe(payments?.giftCard);

    // With the cache emptied, the second read has to ask the backend, which is gone by then.
    TestBed.inject(HttpCache).forgetGuest();
    app.backend.disconnect();
    expect(await actions.getPaymentMethods()).toBeNull();
    expect(wallet().parCreditCards).toHaveLength(2);
  });

  it('lets no slow read bring back the balance from before a funding', async () => {
    await signInAs('ann+slow');
    const release = app.backend.hold(/payment_methods/);
    const slow = actions.getPaymentMethods();
    // If the read took turn 1, this takes turn 2. The late answer then stores its cards, but not
    // its balance, because 1 is not above 2.
    actions.setGlimmetsInfo(new PunchhGiftCard({ last_fetched_amount: 43.4 }));
    release();
    await slow;
    expect(wallet().glimmetsInfo?.last_fetched_amount).toBe(43.4);
    expect(wallet().parCreditCards).toHaveLength(2);
  });

  it('shows nobody the cards of the guest before', async () => {
    await signInAs('ann+switch');
    const late = actions.getPaymentMethods();
    store.dispatch('AUTHENTICATE_OAUTH', null);
    // Clearing with null takes no turn, so the late read isn't outdated by number; only the check
    // for the same guest keeps its cards out.
    actions.clearPunchhPaymentMethods();
    await late;
    expect(wallet()).toMatchObject({ parCreditCards: null, glimmetsInfo: null });
  });
});
