/*
 * Drives the sign-in page against the app's simulated back end and judges it by the DOM, the
 * recorded requests, the app state and a list of captured navigations. A test enters the page
 * through its Ionic hook, types into the rendered form and submits, while answers may be refused,
 * held back or lost. The app, the page and the list are module variables renewed before each test;
 * a test that needs a second page reassigns `page`, and the helpers follow it. Navigation is only
 * recorded, so a test that wants the guest gone has to call leave() itself.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideDialogs } from '../../../testing/dialogs';
import { fill, submit, textsOf } from '../../../testing/forms';
import { HeadlessApp, newRegular } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { DeviceService } from '../../device/device.service';
import { CustomSignInPageComponent } from './custom-sign-in-page.component';

let app: HeadlessApp;
let page: CustomSignInPageComponent;
let navigations: string[];

/**
 * Polls, because the busy mark goes away only after the pending work has settled and the view has
 * been rendered again.
 */
const expectIdle = () => expect.poll(() => textsOf('.is-busy')).toEqual([]);

/**
 * Nothing calls the Ionic hooks here, so they are called by hand. The tick then renders the
 * visit's form, which fill() needs to find in the DOM.
 */
function enter() {
  page.ionViewWillEnter();
  TestBed.tick();
}

/**
 * The tick removes the form of the ended visit, so that a later enter() starts from a new one.
 */
function leave() {
  page.ionViewDidLeave();
  TestBed.tick();
}

/**
 * The random part makes each address new, while the name in front decides the outcome below: ann
 * and dana are signed in, ben gets a verification mail and cleo has to migrate.
 */
function signInAs(name: string): string {
  const email = `${name}+${crypto.randomUUID()}@vellani.example`;
  fill('email', email);
  fill('password', 'Welcome1!');
  submit();
  return email;
}

beforeEach(() => {
  app = new HeadlessApp([
    provideDialogs(),
    provideTexts(),
    provideRouter([]),
    { provide: DeviceService, useValue: {} },
  ]);
  Object.assign(environment, { isMobileApp: false, showComponentFooter: false });
  navigations = [];
  // push() returns the new length, so the first navigation gives 1 and the mock resolves to true,
  // as the router does after a successful navigation.
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(
    async (url) => !!navigations.push(String(url)),
  );
  page = TestBed.createComponent(CustomSignInPageComponent).componentInstance;
  app.actions.setRedirect('/rewards?tab=history');
});
afterEach(() => {
  vi.restoreAllMocks();
  app.close();
});

// With the setting on, the page looks the account up (login-user) before it authenticates (login);
// with it off, the form authenticates directly. The second submit() comes while the first is
// pending and adds no request.
it.each([
  [true, ['POST /punchhv2/login-user', 'POST /punchhv2/login']],
  [false, ['POST /punchhv2/login']],
])(
  'with migrateUser %s, a double press signs in once and uses up the redirect',
  async (migrateUser, calls) => {
    environment.migrateUser = migrateUser;
    enter();
    signInAs('ann');
    submit();
    await expect.poll(() => navigations).toEqual(['/rewards?tab=history']);
    expect(app.backend.sent.filter((call) => call.includes('/login'))).toEqual(calls);
    expect(app.state.redirect).toBeNull();
  },
);

// Entering the page only reads the redirect. It is hanleSuccess, after a sign-in through the form,
// that clears it.
it('sends a signed-in guest away, and keeps the redirect', async () => {
  await app.signIn(newRegular());
  enter();
  expect(navigations).toEqual(['/rewards?tab=history']);
  expect(app.state.redirect).toBe('/rewards?tab=history');
});

it('begins the next visit with a remembered address, but no password', async () => {
  enter();
  document.querySelector<HTMLInputElement>('[type=checkbox]')!.click();
  const email = signInAs('ann');
  // hanleSuccess stores the address before it navigates, so the form may go once a navigation is
  // recorded.
  await expect.poll(() => navigations).toHaveLength(1);
  leave();
  // Without the logout, the next enter() would send the guest away as already signed in.
  await app.actions.userLoggedOut();
  enter();
  expect([...document.querySelectorAll<HTMLInputElement>('.field input')].map(({ value }) => value)).toEqual([
    email,
    '',
  ]);
});

it('shows a refusal as text, and no dialog, when the verification mail fails', async () => {
  app.backend.refuse(/send_verification_email/, '<b>No</b> mail');
  enter();
  signInAs('ben');
  // The tags are part of the expected text: rendered as markup, the message would read "No mail".
  await expect.poll(() => textsOf('.notice')).toEqual(['<b>No</b> mail']);
  expect(textsOf('[role=dialog]')).toEqual([]);
});

// Neither row gets an answer from the server. What the browser says about the connection decides
// between the two texts.
it.each([
  [false, 'We couldn’t log you in. Please check your connection and try again.'],
  [true, "Sorry, you've reached the limit on login attempts. Try again later."],
])('says why nobody has answered (online: %s)', async (isOnline, text) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  app.backend.disconnect();
  enter();
  signInAs('ann');
  await expect.poll(() => textsOf('.notice')).toEqual([text]);
});

// The two calls fail at different points: login-user in the page's own lookup, where bodyOf keeps
// the whole failure because its status is 500, and getorcreate later, inside authenticate.
it.each([/login-user/, /getorcreate/])(
  "keeps a failed server's own words from the guest: %s",
  async (call) => {
    app.backend.refuse(call, 'undefined method for nil', 0, 500);
    enter();
    signInAs('ann');
    await expect.poll(() => textsOf('.notice')).toEqual(['Sorry, something went wrong. Please try again.']);
  },
);

it.each([/getorcreate/, /GET .users/])('signs nobody in after an empty answer to %s', async (call) => {
  app.backend.refuse(call, 'Not now', 0, 200);
  enter();
  signInAs('ann');
  await expect.poll(() => textsOf('.notice')).toEqual(['Sorry, something went wrong. Please try again.']);
  expect(app.state.authentication).toBeFalsy();
});

// The lookup is answered only after leave(). A verified guest is still signed in, but nothing
// navigates, and neither ben's dialog nor cleo's migration step appears.
it.each([
  ['ann', true],
  ['ben', false],
  ['cleo', false],
])('leaves %s in peace when the answer comes after the page was left', async (name, isSignedIn) => {
  const release = app.backend.hold(/login-user/);
  enter();
  signInAs(name);
  leave();
  release();
  await expectIdle();
  expect(!!app.state.authentication).toBe(isSignedIn);
  expect(navigations).toEqual([]);
  expect(textsOf('[role=dialog], form')).toEqual([]);
});

it('signs in who pressed last, whatever answer comes first', async () => {
  // Each hold catches one lookup, so the two answers can be released separately.
  const releaseFirst = app.backend.hold(/login-user/, { once: true });
  const releaseSecond = app.backend.hold(/login-user/, { once: true });
  enter();
  signInAs('ann');
  leave();
  // The first page's flow is still pending and would ignore another submit, so the second guest
  // needs a page of their own.
  page = TestBed.createComponent(CustomSignInPageComponent).componentInstance;
  enter();
  signInAs('dana');
  releaseFirst();
  await expect.poll(() => textsOf('.is-busy')).toHaveLength(1);
  expect(app.state.authentication).toBeFalsy();
  releaseSecond();
  await expect.poll(() => navigations).toEqual(['/rewards?tab=history']);
  expect(app.state.authentication).toMatchObject({ firstname: 'Dana' });
  // Ann's lookup is answered, but a newer sign-in has begun by then, so her flow stops before it
  // authenticates. The one login request is Dana's.
  expect(app.backend.sent.filter((call) => call.endsWith('/login'))).toHaveLength(1);
});

// The component outlives the visit, so the migration step would still be open if ionViewDidLeave
// did not close it.
it('shows the sign-in form to whoever comes after an abandoned migration', async () => {
  enter();
  signInAs('cleo');
  await expect.poll(() => textsOf('h2')).toEqual(['Welcome to the new Vellani experience!']);
  leave();
  enter();
  expect(textsOf('[type=submit]')).toEqual(['Sign in']);
});

it('finishes a migration whose answer was lost', async () => {
  enter();
  signInAs('cleo');
  await expect.poll(() => textsOf('h2')).toHaveLength(1);
  fill('password', 'Orchard-tea-9');
  fill('confirmPassword', 'Orchard-tea-9');
  document.querySelector<HTMLInputElement>('[type=checkbox][aria-required]')!.click();
  // Both answers have to be lost. After a failed migrate request, moveAccount at once tries the
  // new password through login-user, and an answer there would already finish the first attempt.
  app.backend.loseAnswers(/migrate|login-user/);
  submit();
  await expect.poll(() => textsOf('.notice')).toEqual(['Sorry, something went wrong. Please try again.']);

  app.backend.recover();
  submit();
  // The repeated migration is refused because the account has moved, but the lookup with the new
  // password gives the token that opens the dialog.
  await expect.poll(() => textsOf('[role=dialog] h2')).toEqual(['Is that really you?']);
  expect(textsOf('.notice')).toEqual([]);
  expect(app.state.authentication).toBeFalsy();
});
