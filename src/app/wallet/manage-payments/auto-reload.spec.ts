/*
 * Flips the auto-reload switch without a template and checks where it comes to rest, what was sent
 * and which dialogs were opened. Answers are held back or lost so that another flip, a guest who
 * moves on or a sign-out falls into the middle of a request. A flip shows at once but does its
 * work only in its turn, so these tests wait until the backend has seen the request before they go
 * on.
 */
import { TestBed } from '@angular/core/testing';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import { PaymentCard } from '../../core/models/payment/wallet';
import { provideTexts } from '../../core/texts/provide-texts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { PaymentsService } from '../payments.service';
import { AutoReload } from './auto-reload';

let app: HeadlessApp;

/**
 * The wallet has to be read first, because the switch goes by the cards in the store and a flip
 * without a stored-value card sends nothing. The random part gives each test a guest of its own.
 */
async function autoReloadOf(name: string) {
  await signInAs(`${name}+${crypto.randomUUID()}`);
  await TestBed.inject(LocalAppStateActions).getPaymentMethods();
  return TestBed.inject(AutoReload);
}

beforeEach(() => {
  // `AutoReload` isn't provided in root, so it has to be listed here to be injected.
  app = new HeadlessApp([provideDialogs(), provideTexts(), AutoReload]);
});
afterEach(() => app.close());

it('ends off when only the answer to switching off was lost', async () => {
  const autoReload = await autoReloadOf('omar');
  app.backend.loseAnswers(/auto_reload/);
  const flipped = autoReload.flip(false);
  // Checked before the flip is awaited: the switch shows off, and so no card, while the wallet
  // still names one.
  expect(autoReload.selectedGlimmetsReloadCard()).toBeUndefined();
  await flipped;
  expect([autoReload.isOn(), app.state.openAlert]).toEqual([false, undefined]);
});

it('carries out only the last of the flips made during a request', async () => {
  const autoReload = await autoReloadOf('omar');
  const chooseCard = vi.spyOn(TestBed.inject(PaymentsService), 'selectReloadGlimmetsCard');
  const changes = () => app.backend.sent.filter((call) => call.includes('auto_reload'));
  const release = app.backend.hold(/auto_reload/);
  void autoReload.flip(false);
  // The first flip must be under way before the next one comes. Overtaken any sooner, it would be
  // dropped and send nothing.
  await expect.poll(changes).toHaveLength(1);
  void autoReload.flip(true);
  // The flip before this one is dropped as overtaken. This one finds auto-reload switched off
  // already when its turn comes, so it sends nothing either and the count stays at one.
  const last = autoReload.flip(false);
  release();
  await last;
  expect(autoReload.isOn()).toBe(false);
  expect(changes()).toHaveLength(1);
  expect(chooseCard).not.toHaveBeenCalled();
});

it('opens no dialog for a guest who has moved on while switching off took its time', async () => {
  const autoReload = await autoReloadOf('omar');
  const chooseCard = vi.spyOn(TestBed.inject(PaymentsService), 'selectReloadGlimmetsCard');
  const release = app.backend.hold(/auto_reload/);
  let hasMovedOn = false;
  void autoReload.flip(false);
  await expect.poll(() => app.backend.sent.join()).toContain('auto_reload');
  // The function is asked only when the turn comes, so the variable can still change after this
  // call.
  const flipped = autoReload.flip(true, () => hasMovedOn);
  hasMovedOn = true;
  release();
  await flipped;
  expect(chooseCard).not.toHaveBeenCalled();
  expect(autoReload.isOn()).toBe(false);
});

it('brings no card back for the next guest when the answer comes after the sign-out', async () => {
  const autoReload = await autoReloadOf('omar');
  const release = app.backend.hold(/auto_reload/);
  const flipped = autoReload.flip(false);
  await expect.poll(() => app.backend.sent.join()).toContain('auto_reload');
  await signInAs(`mia+${crypto.randomUUID()}`);
  // The next guest starts with an empty wallet. The held answer brings the card of the guest
  // before, and adopting it would put that card back into the store.
  TestBed.inject(LocalAppStateActions).clearPunchhPaymentMethods();
  release();
  await flipped;
  expect(TestBed.inject(PaymentsService).glimmets()).toBeNull();
});

// Each row gives what the dialog for a new card closes with and how often the choice of a card
// must follow. Undefined ends the switching on after the first dialog, a saved card leads on to
// the second.
it.each([
  ['closes the card dialog', undefined, 0],
  ['saves a card and chooses none', new PaymentCard({ uuid: 'new' }), 1],
])('goes back off when a guest without cards %s', async (_, data, choices) => {
  const autoReload = await autoReloadOf('olga');
  const payments = TestBed.inject(PaymentsService);
  vi.spyOn(payments, 'creditDebitModal').mockResolvedValue({ data });
  const chooseCard = vi.spyOn(payments, 'selectReloadGlimmetsCard').mockResolvedValue({});
  await autoReload.flip(true);
  expect(chooseCard).toHaveBeenCalledTimes(choices);
  // Neither dialog gave a stored-value card, so the store is unchanged, and with the flip over the
  // switch again shows what the wallet says.
  expect(autoReload.isOn()).toBe(false);
  expect(app.state.openAlert).toBeFalsy();
});
