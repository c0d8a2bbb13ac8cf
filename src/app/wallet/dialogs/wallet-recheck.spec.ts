/*
 * Checks that the recheck still reacts to the "online" event for the same guest, and has ended
 * once another one signs in.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { WalletRecheck } from './wallet-recheck';

let app: HeadlessApp;

beforeEach(() => {
  app = new HeadlessApp();
});
afterEach(() => app.close());

it.each([
  ['reads the wallet when the device is back online', false, 1],
  ['reads nothing more once another guest has signed in', true, 0],
])('%s', async (_, guestChanges, reads) => {
  await app.signIn();
  const read = vi.spyOn(TestBed.inject(LocalAppStateActions), 'getPaymentMethods').mockResolvedValue(null);
  TestBed.inject(WalletRecheck).start();
  if (guestChanges) await app.signIn();
  // `start` reads at once, so that call is forgotten here and only those caused by the event
  // count.
  read.mockClear();
  dispatchEvent(new Event('online'));
  expect(read).toHaveBeenCalledTimes(reads);
});
