/*
 * Drives the add-card dialog through its real vault frame, page store and message reader, while
 * the backend, the modal controller and the sign-in state are fakes. Time is faked too, so the
 * five seconds of silence, the half-second checks and the delayed discard can be stepped through
 * exactly. `open` creates the dialog, `openWithForm` also gives the frame its load event and by
 * default waits until the dialog listens, and `say` then plays the vault. Outcomes are read from
 * the calls of `dismiss`, which carry what the opener would get.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { of } from 'rxjs';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { provideRootState } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { PaymentsService } from '../payments.service';
import { AddScanCreditCardComponent } from './add-scan-credit-card.component';

const vault = 'https://vault.example';
/**
 * The token ends in equals signs on purpose: the reader cuts a message at its first "=" only, so
 * those inside the JSON must survive.
 */
const approval = { response_text: 'APPROVAL', one_time_token: 'dG9rZW4==', card_holder_name: 'Gil' };
const approved = `response=${JSON.stringify(approval)}`;

const api = { getNewCreditCardIFrame: vi.fn(), addNewCreditCard: vi.fn() };
const dismiss = vi.fn(async (_result?: unknown) => true);
const getPaymentMethods = vi.fn();
let fixture: ComponentFixture<AddScanCreditCardComponent>;

/**
 * These helpers query the document anew on each call, since the frame's content is written late
 * and the frame itself goes away on an error.
 */
const frame = () => document.querySelector('iframe');
const checkbox = () => document.querySelector<HTMLInputElement>('[type=checkbox]');
const submitButton = () => frame()!.contentDocument!.querySelector('button')!;
const errorText = () => document.querySelector('[role=alert]')?.textContent;
const results = () => dismiss.mock.calls.map(([result]) => result);

/**
 * Even 0 ms is useful: it lets settled promises run their callbacks before the view is refreshed.
 */
async function wait(ms = 0) {
  await vi.advanceTimersByTimeAsync(ms);
  fixture.detectChanges();
}

/**
 * The event is dispatched by hand because a real `postMessage` would not let the test choose the
 * origin. The target is the app's window or the frame's own, and the dialog listens on both.
 */
async function say(data: unknown, origin = vault, target: Window = window) {
  target.dispatchEvent(new MessageEvent('message', { data, origin }));
  await wait();
}

/**
 * Any object counts as signed in, null as a guest. The closing `wait` lets the fetched page reach
 * the frame, with no time spent on the fake clock.
 */
async function open({ isSignedIn = false, saveToPunchh = false } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideTexts(),
      { provide: LocalApiHelperService, useValue: api },
      { provide: ModalController, useValue: { dismiss, getTop: async () => undefined } },
      { provide: AppStateSelectors, useValue: { authentication: of(isSignedIn ? {} : null) } },
      { provide: PaymentsService, useValue: {} },
      provideRootState(),
      { provide: LocalAppStateActions, useValue: { getPaymentMethods } },
    ],
  });
  fixture = TestBed.createComponent(AddScanCreditCardComponent);
  fixture.componentRef.setInput('saveToPunchh', saveToPunchh);
  fixture.detectChanges();
  await wait();
}

/**
 * The default of 5000 ms is exactly the delay after which the dialog begins to listen, counted
 * from the load event. A shorter time leaves it deaf.
 */
async function openWithForm(options?: Parameters<typeof open>[0], ms = 5000) {
  await open(options);
  // The test's browser doesn't load a frame's document by itself.
  frame()!.dispatchEvent(new Event('load'));
  await wait(ms);
}

beforeEach(() => {
  vi.useFakeTimers();
  // Clearing forgets the calls but not the behaviour set by a test, so the answers of the backend
  // are set again below.
  vi.clearAllMocks();
  environment.cardVaultOrigins = [vault];
  api.getNewCreditCardIFrame.mockResolvedValue(
    '<form id="payment-form"><button id="buttonSubmit"></button></form>',
  );
  api.addNewCreditCard.mockResolvedValue('saved card');
});

// The kept page and the list of vault origins outlive a fixture and would leak into the next test.
afterEach(() => {
  vi.useRealTimers();
  environment.cardVaultOrigins = [];
  localStorage.clear();
});

it('lets the vault enable its button, but not in the first five seconds', async () => {
  await openWithForm({}, 4500);
  await say('enablePlaceOrder=true');
  expect(submitButton().disabled).toBe(true);
  // 4500 + 500 ms reaches the five seconds. The earlier message was lost, not queued, so the vault
  // has to say it again.
  await wait(500);
  await say('enablePlaceOrder=true', vault, frame()!.contentWindow!);
  expect(submitButton().disabled).toBe(false);
  await say('enablePlaceOrder=false');
  expect(submitButton().disabled).toBe(true);
});

// Whether the card is saved depends on three things: `saveToPunchh`, the sign-in and the checkbox.
// An unsaved card comes back as the vault's own answer, a saved one as the backend's.
it.each([
  { who: 'a guest', options: {}, asks: false, result: approval },
  { who: 'a member', options: { isSignedIn: true }, asks: true, result: 'saved card' },
  { who: 'a member who unticks', options: { isSignedIn: true }, asks: true, unticks: true, result: approval },
  { who: 'the wallet', options: { isSignedIn: true, saveToPunchh: true }, asks: false, result: 'saved card' },
])('closes once for $who, however often the vault approves', async ({ options, asks, unticks, result }) => {
  await openWithForm(options);
  expect(!!checkbox()).toBe(asks);
  if (unticks) checkbox()!.click();
  // Both events are dispatched before either `wait` runs. The first approval ends the listening at
  // once, so the second finds no listener.
  await Promise.all([say(approved), say(approved)]);
  expect(results()).toEqual([result]);
  expect(api.addNewCreditCard.mock.calls).toEqual(result === approval ? [] : [['dG9rZW4==', 'Gil', true]]);
});

it('shows the form also where the host has redirected the empty page, but not in the first, blank one', async () => {
  await open();
  const { src, contentWindow } = frame()!;
  // The first load event reports "about:blank" and must be passed over without using up the
  // one-time listener, or the second event would write nothing.
  const address = vi.spyOn(frame()!.contentDocument!, 'URL', 'get').mockReturnValue('about:blank');
  frame()!.dispatchEvent(new Event('load'));
  expect(submitButton()).toBeNull();
  address.mockRestore();
  // Changes only the address and keeps the document, as if the host had served the page under a
  // name without ".html".
  contentWindow!.history.replaceState(null, '', src.replace('.html', ''));
  frame()!.dispatchEvent(new Event('load'));
  expect(submitButton()).not.toBeNull();
});

it('ignores other senders and what it cannot read', async () => {
  await openWithForm();
  // Origins are compared whole, so one that merely begins with the vault's is refused. The next
  // three fail for other reasons: data that is no string, broken JSON, and JSON that holds no
  // object.
  await say(approved, `${vault}.evil.example`);
  await say(approval);
  await say('response={');
  await say('response=null');
  // An accepted answer would have the kept page dropped after 1500 ms, so waiting that long shows
  // that none was taken.
  await wait(1500);
  expect(results()).toEqual([]);
  expect(localStorage.getItem('ccIframe')).not.toBeNull();
});

// Any answer uses the kept page up, but only an approval ends the listening.
it('stays open after a declined card, drops the kept page, and takes the next card', async () => {
  await openWithForm();
  await say('response={"response_text":"DECLINED"}');
  await wait(1500);
  expect([results(), localStorage.getItem('ccIframe')]).toEqual([[], null]);
  await say(approved);
  expect(results()).toEqual([approval]);
});

it('closes with the failure of saving', async () => {
  api.addNewCreditCard.mockRejectedValue('Refused');
  await openWithForm({ saveToPunchh: true });
  await say(approved);
  expect(results()).toEqual(['Refused']);
});

it('reads the wallet again when the guest has closed it while the card was being saved', async () => {
  api.addNewCreditCard.mockImplementation(() => new Promise((done) => setTimeout(done, 1000)));
  await openWithForm({ saveToPunchh: true });
  await say(approved);
  fixture.destroy();
  // Advances the clock directly, since `wait` would also run change detection on the destroyed
  // fixture.
  await vi.advanceTimersByTimeAsync(1000);
  expect(getPaymentMethods).toHaveBeenCalledOnce();
});

it('never begins to listen once it is closed', async () => {
  // Closed after 1000 ms, while the timer that starts the listening is still pending. With
  // `saveToPunchh` set, an approval that was heard would reach the backend.
  await openWithForm({ saveToPunchh: true }, 1000);
  document.querySelector<HTMLElement>('[aria-label=Close]')!.click();
  await wait(5000);
  await say(approved);
  expect(api.addNewCreditCard).not.toHaveBeenCalled();
});

it('gives up on a page without the form after 15.5 seconds', async () => {
  api.getNewCreditCardIFrame.mockResolvedValue('{"url":"https://vault.example/page"}');
  await open();
  // Checks run every 500 ms, so 15 seconds make 30 of them and the frame is still there. The 31st,
  // at 15.5 seconds, is the last and gives up.
  await wait(15_000);
  expect(frame()!.src).toBe('https://vault.example/page');
  await wait(500);
  expect([frame(), errorText()]).toEqual([null, 'Sorry something is wrong, please try again later.']);
});

// Neither case waits for the checks: a failed fetch and an address that isn't http or https both
// fail the frame directly.
it.each([
  ['no page', () => Promise.reject()],
  ['an address that is a script', async () => '{"url":"javascript:alert(1)"}'],
])('shows the error at once for %s', async (_, content) => {
  api.getNewCreditCardIFrame.mockImplementation(content);
  await open();
  expect(errorText()).toContain('Sorry something is wrong');
});
