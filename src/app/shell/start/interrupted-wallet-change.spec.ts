/*
 * Checks that a wallet charge cut off by a restart still reaches the guest's balance. Each case
 * starts a charge that gets no answer, restarts the app, runs followInterruptedWalletChange and
 * then lets the charge go through at the backend. The balance has to change without the test
 * reading the wallet again.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { WalletWrites } from '../../wallet/wallet-writes';
import { followInterruptedWalletChange } from './interrupted-wallet-change';

let app: HeadlessApp;

const balance = () => TestBed.inject(RootStore).getValue().localAppState.glimmetsInfo?.last_fetched_amount;
const readWallet = () => TestBed.inject(LocalAppStateActions).getPaymentMethods();

beforeEach(() => {
  app = new HeadlessApp();
});
afterEach(() => app.close());

it.each([
  ['a reloaded tab', false],
  ['the phone app, once ended,', true],
])('%s shows a charge that was under way as soon as it is through', async (_, isMobileApp) => {
  environment.isMobileApp = isMobileApp;
  await app.signIn();
  const { cards, giftCard } = (await readWallet())!;
  app.backend.hold(/reload/);
  app.backend.disconnect(/reload/);
  // Its answer never comes. On a busy machine the time limit ends it while later tests run.
  TestBed.inject(WalletWrites)
    .fund(cards![0], '25', giftCard!.uuid)
    .catch(() => {});
  // Ending the phone app loses the session storage, while a reloaded tab keeps it, so this case
  // passes only if the note of the charge outlives that storage.
  if (isMobileApp) sessionStorage.clear();
  app.restart();
  await TestBed.runInInjectionContext(followInterruptedWalletChange);
  await readWallet();
  expect(balance()).toBe(18.4);

  // This goes to the backend past the app's own actions, so only the recheck's reads can lift the
  // balance from 18.40 to 18.40 + 25 = 43.40.
  await fetch(`${environment.apiBaseUrl}/punchhv2/gift_cards/${giftCard!.uuid}/reload`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${app.state.authenticationOauth!.access_token}` },
    body: JSON.stringify({ transaction_token: cards![0].uuid, amount: 25 }),
  });
  await expect.poll(balance).toBe(43.4);
});
