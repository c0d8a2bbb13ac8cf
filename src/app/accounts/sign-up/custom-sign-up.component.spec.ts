/*
 * Submits the sign-up form against the app's simulated back end, with the profile and e-mail
 * confirmation dialogs replaced by mocks. A test patches the form, awaits submitSignUp and
 * compares the recorded requests, the app state, the URL and the calls of the dialogs. An
 * unverified guest passes both dialogs and ends signed out on the login page; a verified one skips
 * the second and goes on to the redirect. The mocks run in the middle of a submission, so a test
 * can use them to verify the address, read the state or submit again at that moment.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { PushTokens } from '../../core/models/account/user';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { TemplateService } from '../../device/script-loader';
import { RootStore } from '../../state/root-state';
import { CompleteProfileDialog } from '../complete-profile/custom-complete-profile-dialog';
import { EmailConfirmationDialog } from '../email-confirmation/custom-email-confirmation-dialog';
import { facebookUser } from '../social/social-user';
import { CustomSignUpComponent } from './custom-sign-up.component';
import type { SignUpValues } from './sign-up-form';

describe('CustomSignUpComponent', () => {
  let app: HeadlessApp;
  let fixture: ComponentFixture<CustomSignUpComponent>;
  let signUp: CustomSignUpComponent;
  const completeProfile = vi.fn<() => Promise<void>>();
  const confirmEmail = vi.fn<(token: string) => Promise<void>>();

  const url = () => TestBed.inject(Router).url;
  const creations = () => app.backend.sent.filter((call) => call.includes('/punchhv2/create'));
  // Fills in a valid form, so that a test names only what matters to it. The random address
  // belongs to no account yet; tests that need an existing one pass their own. The phone is left
  // out because it is optional.
  const fill = (values: Partial<SignUpValues> = {}) =>
    signUp.signUpForm().patchValue({
      first_name: 'Dana',
      last_name: 'Okafor',
      email: `dana-${crypto.randomUUID()}@vellani.example`,
      password: 'Welcome1!',
      password_confirmation: 'Welcome1!',
      terms_and_conditions: true,
      ...values,
    });
  // Used as the profile dialog's implementation, it marks the address as verified while the
  // submission waits, so the submission finds a verified guest when it goes on.
  const verifyAddress = async () =>
    void TestBed.inject(RootStore).dispatch('PUNCHH_USER', new PunchhUser({ email_verified: true }));

  beforeEach(async () => {
    // The mocks are shared by all tests here, so earlier calls and implementations have to go. By
    // default both dialogs close at once.
    completeProfile.mockReset().mockResolvedValue();
    confirmEmail.mockReset().mockResolvedValue();
    app = new HeadlessApp([
      provideTexts(),
      provideDialogs(),
      provideRouter([{ path: '**', children: [] }]),
      { provide: CompleteProfileDialog, useValue: { open: completeProfile } },
      { provide: EmailConfirmationDialog, useValue: { open: confirmEmail } },
    ]);
    fixture = TestBed.createComponent(CustomSignUpComponent);
    signUp = fixture.componentInstance;
    await fixture.whenStable();
  });

  afterEach(() => {
    vi.restoreAllMocks();
    app.close();
  });

  it.each<[keyof SignUpValues, string, string]>([
    ['first_name', 'a'.repeat(31), 'First Name must be no more than 30 characters'],
    ['last_name', 'Okafor»', ''],
    ['email', 'dana@vellani.x', 'Enter a valid email'],
    ['email', `${'a'.repeat(49)}@vellani.com`, 'Email must be no more than 60 characters.'],
    ['phone', '(312) 555', 'Enter a valid phone number'],
    ['password_confirmation', 'Welcome2!', 'Passwords do not match'],
  ])('sends nothing for the %s "%s", and says "%s"', async (field, value, message) => {
    fill({ [field]: value });
    // Patching values touches no control, unlike a guest who leaves a field, so that is made up
    // for here.
    signUp.signUpForm().markAllAsTouched();
    await signUp.submitSignUp();
    await fixture.whenStable();

    const screen: HTMLElement = fixture.nativeElement;
    expect(screen.querySelector('.invalid')?.querySelector('[aria-live]')?.textContent?.trim()).toBe(message);
    expect(screen.querySelector<HTMLButtonElement>('[type=submit]')?.disabled).toBe(true);
    expect(app.backend.sent).toEqual([]);
  });

  it('creates the account with the consents, the digits of the phone and the push token, and lets a guest be called Blank', async () => {
    // Only an Apple token is stored, so the record must carry apn_token and no gcm_token at all.
    TestBed.inject(RootStore).dispatch('PUSH_TOKENS', new PushTokens({ apnToken: 'iphone' }));
    const create = vi.spyOn(app.actions, 'createUser');
    const update = vi.spyOn(app.actions, 'updateUser');
    fill({ first_name: 'Blank', phone: '(312) 555 0199' });
    fixture.nativeElement.querySelector('[type=checkbox]').click();
    await signUp.submitSignUp();

    const [[record, captcha]] = create.mock.calls;
    expect(record).toMatchObject({
      user: {
        phone: '3125550199',
        apn_token: 'iphone',
        marketing_email_subscription: false,
        marketing_pn_subscription: true,
      },
    });
    expect(record).not.toHaveProperty('user.gcm_token');
    expect(captcha).toBeNull();
    expect(update.mock.calls[0][0]).toMatchObject({ firstname: 'Blank', lastname: 'Okafor' });
    expect(app.backend.sent).toContainEqual(expect.stringMatching(/^PUT .*contactdetails/));
  });

  it('keeps an unverified guest signed in through both dialogs, and ignores submits until then', async () => {
    const tokensDuringDialogs: unknown[] = [];
    // Runs inside an open dialog and waits for the second submit. That submit therefore has to
    // return at once: if it waited for the running submission, each would wait for the other.
    const submitAgain = async () => {
      tokensDuringDialogs.push(app.state.authenticationOauth?.access_token);
      await signUp.submitSignUp();
    };
    completeProfile.mockImplementation(submitAgain);
    confirmEmail.mockImplementation(submitAgain);
    fill();
    await Promise.all([signUp.submitSignUp(), signUp.submitSignUp()]);

    const [[token]] = confirmEmail.mock.calls;
    expect(token).toBeTruthy();
    // The token seen during both dialogs is the one handed to the confirmation, so the sign-out
    // comes only after the second dialog has closed.
    expect(tokensDuringDialogs).toEqual([token, token]);
    expect(creations()).toHaveLength(1);
    expect(app.state.authentication).toBeNull();
    expect(url()).toBe('/account/login');
  });

  it('keeps the bag for a guest who mistyped the address and comes back with another account', async () => {
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    fill();
    // This guest is unverified, so the submission ends with a sign-out, which must not empty the
    // bag.
    await signUp.submitSignUp();
    await app.signIn();
    expect(app.bag).toEqual(['1 Apple Juice Box']);
  });

  it('goes on to the check of the address when neither the update nor the first dialog get through', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    // Creating the account and signing in use neither method, so they still get through, and the
    // failure falls on the steps after them.
    app.backend.disconnect(/^PUT|^DELETE/);
    completeProfile.mockRejectedValue(new TypeError('Failed to fetch'));
    fill();
    await signUp.submitSignUp();

    expect(log).toHaveBeenCalledWith('failed to update user ', expect.any(String));
    expect(confirmEmail).toHaveBeenCalledOnce();
    expect(app.state.authentication).toBeNull();
  });

  // Without a redirect, the guest goes to /order. Unlike hanleSuccess of the sign-in form, the
  // sign-up leaves the redirect in the state.
  it.each([
    [null, '/order'],
    ['/rewards?tab=all', '/rewards?tab=all'],
  ])('leads a verified guest from redirect %s to %s, and keeps the redirect', async (redirect, page) => {
    app.actions.setRedirect(redirect);
    completeProfile.mockImplementation(verifyAddress);
    fill();
    await signUp.submitSignUp();

    expect([url(), app.state.redirect]).toEqual([page, redirect]);
    expect(app.state.authentication).toBeTruthy();
    expect(confirmEmail).not.toHaveBeenCalled();
  });

  it('leaves a verified guest on the page that they went to meanwhile', async () => {
    completeProfile.mockImplementation(verifyAddress);
    fill();
    const submission = signUp.submitSignUp();
    // Destroying the form while the submission is pending is what happens when the guest leaves
    // the page. The URL then stays at the router's initial "/".
    fixture.destroy();
    await submission;
    expect(url()).toBe('/');
  });

  // The number counts the creation requests of both attempts. In the first two cases the account
  // exists, so the second attempt finds it by a lookup and creates nothing: 1. In the last case
  // the lookup finds no account and the creation is sent again: 2.
  it.each([
    ['its answer was lost', () => app.backend.loseAnswers(/punchhv2\/create/), 1],
    ['the sign-in after it failed', () => app.backend.refuse(/getorcreate/), 1],
    ['it never arrived', () => app.backend.disconnect(), 2],
  ])('finishes a creation at the second attempt when %s', async (_, breakIt, creationCount) => {
    breakIt();
    fill();
    await signUp.submitSignUp();
    expect(completeProfile).not.toHaveBeenCalled();

    app.backend.recover();
    await signUp.submitSignUp();
    expect(creations()).toHaveLength(creationCount);
    // The first attempt failed before any dialog, so the one call belongs to the second.
    expect(confirmEmail).toHaveBeenCalledExactlyOnceWith(expect.any(String));
    expect(url()).toBe('/account/login');
  });

  it('leaves alone who has logged in since, whatever the sign-up was waiting for', async () => {
    // Stays in force for both rounds. The lost answer of the first creation makes the second
    // attempt begin with login-user, the other step to be overtaken.
    app.backend.loseAnswers(/punchhv2.create/);
    fill();
    // After a lost answer, the second attempt first looks for the account.
    for (const step of ['create', 'login-user']) {
      const release = app.backend.hold(new RegExp(step), { once: true });
      const submission = signUp.submitSignUp();
      // The other sign-in has to start after this request is sent. Started earlier, it would be
      // the older of the two, and the sign-up would rightly win.
      await vi.waitFor(() => expect(app.backend.sent.at(-1)).toContain(step));
      await app.signIn();
      const { authentication } = app.state;
      release();
      await submission;
      expect(app.state).toMatchObject({ authentication });
      // Being overtaken by a newer sign-in is no failure to tell the guest about.
      expect(app.state.alertContent).toBeUndefined();
      // The next round has to start with nobody signed in.
      await app.actions.userLoggedOut();
    }
    expect(completeProfile).not.toHaveBeenCalled();
  });

  it('does not write over the profile of an older account that a second attempt finds', async () => {
    // An attempt that fails without field errors leaves open whether the account exists, so the
    // second one looks first and finds Ann's. The form still says Dana Okafor, and those names
    // must not reach her profile.
    app.backend.disconnect();
    fill({ email: `ann+${crypto.randomUUID()}@vellani.example` });
    await signUp.submitSignUp();
    app.backend.recover();
    await signUp.submitSignUp();

    expect(app.state.punchhUser?.first_name).toBe('Ann');
    expect(app.backend.sent).not.toContain('PUT /punchhv2/update');
  });

  it('uses a captcha answer for one attempt only', async () => {
    const answers = ['first', 'second'];
    let answer: (text?: string) => void;
    // Imitates the captcha script: render keeps the callback, and execute passes it the next
    // answer in a later task, after execute itself has returned.
    const grecaptcha = {
      ready: (start: () => void) => start(),
      render: (_: HTMLElement, { callback }: { callback: typeof answer }) => void (answer = callback),
      execute: () => setTimeout(() => answer(answers.shift())),
      reset: vi.fn(),
    };
    vi.stubGlobal('grecaptcha', grecaptcha);
    // restoreAllMocks doesn't undo a stubbed global, so this test removes it itself.
    onTestFinished(() => void vi.unstubAllGlobals());
    vi.spyOn(TestBed.inject(TemplateService), 'loadScript').mockResolvedValue({
      script: '',
      loaded: true,
      status: '',
    });
    environment.recaptchaKey = 'key';
    fill({ email: 'ann@vellani.example' });
    await fixture.whenStable();

    for (const attempts of [1, 2]) {
      // This call only starts the captcha; its answer submits again. The address is taken, so the
      // creation is refused and the widget reset, which shows that the attempt is over.
      await signUp.submitSignUp();
      await vi.waitFor(() => expect(grecaptcha.reset).toHaveBeenCalledTimes(attempts));
    }
    // The captcha's answer follows the "=" in the recorded request, so a request ending in
    // "=first" gives "first".
    expect(creations().map((call) => call.split('=')[1])).toEqual(['first', 'second']);
    expect(app.state.alertContent?.description).toEqual(['Email has already been taken. ']);
  });

  describe('with a social identity', () => {
    const accept = () => signUp.signUpForm().patchValue({ terms_and_conditions: true });
    // Without `user`, this is the answer Apple gives for a guest who has authorised the app
    // before; names come with the first authorisation only.
    const appleAnswer = () => ({ authorization: { code: 'code', id_token: crypto.randomUUID(), state: '' } });

    it('leaves a returning guest the names and the phone that Apple withholds', async () => {
      const profiles: unknown[] = [];
      // Taken while the dialog is open, because an unverified guest is signed out once the
      // submission ends.
      completeProfile.mockImplementation(
        async () => void profiles.push(app.state.authentication?.idpProfile),
      );
      // Both rounds use the same id_token and so mean the same guest. Only the first one adds the
      // names.
      const answer = appleAnswer();
      // The stand-in finds an Apple guest by this address.
      const email = `apple-${answer.authorization.id_token.slice(-30)}@vellani.example`;
      const user = { email, name: { firstName: 'Dana', lastName: 'Okafor' } };
      signUp.appleSignInClick({ ...answer, user });
      signUp.signUpForm().patchValue({ terms_and_conditions: true, phone: '(312) 555 0199' });
      await signUp.submitSignUp();

      // Starts a new form, so the names and the phone of the second round can't come from what was
      // typed in the first.
      signUp.constructForm();
      signUp.appleSignInClick(answer);
      accept();
      await signUp.submitSignUp();

      const profile = { first_name: 'Dana', last_name: 'Okafor', phone: '3125550199', email };
      expect(profiles).toMatchObject([profile, profile]);
      expect(creations()).toEqual([]);
    });

    // "Dana " gives no last name and the password fields stay empty, yet the second submit goes
    // through, since the guest can't see those fields. The phone still counts: "312" stops the
    // submit, while an empty one is allowed.
    it('checks the phone number, but not the fields that the guest cannot see', async () => {
      signUp.facebookLogin(facebookUser({ token: crypto.randomUUID() }, { name: 'Dana ' }));
      signUp.signUpForm().patchValue({ terms_and_conditions: true, phone: '312' });
      await signUp.submitSignUp();
      expect(app.backend.sent).toEqual([]);

      signUp.signUpForm().patchValue({ phone: '' });
      await signUp.submitSignUp();
      expect(completeProfile).toHaveBeenCalledOnce();
    });

    it('keeps the identity for another attempt after a refusal', async () => {
      app.backend.refuse(/apple/, 'Try later');
      signUp.appleSignInClick(appleAnswer());
      accept();
      await signUp.submitSignUp();
      expect(app.state.alertContent?.description).toEqual(['Try later']);

      app.backend.recover();
      // Neither a new Apple answer nor a second consent is given, so this succeeds only if the
      // form has kept both after the refusal.
      await signUp.submitSignUp();
      expect(completeProfile).toHaveBeenCalledOnce();
    });
  });
});
