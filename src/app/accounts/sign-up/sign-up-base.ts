/*
 * Runs a sign-up from submit to the page that follows it. A submit passes the captcha and the form
 * check, then `register` chooses between a Facebook identity, an Apple identity and typed values.
 * The paths share the form, the busy promise and the handling of an overtaken sign-in, and most
 * end in a profile update followed by `updateSuccess`. Subclasses change the form, the check, the
 * record and the ending through protected methods, some of which already run during construction.
 */
import { Directive, ElementRef, computed, inject, signal, viewChild } from '@angular/core';
import { type ValidatorFn, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { extractErrorMessage } from '../../core/http/failures';
import { loggable, withoutTokens } from '../../core/http/without-tokens';
import type { AppleSignInRequest } from '../../core/models/account/account';
import { ContactDetails } from '../../core/models/account/contact';
import type { ProfileForm } from '../../core/models/account/profile-form';
import { environment } from '../../core/settings/environment';
import { PunchhService } from '../../loyalty/punchh.service';
import type { AppleAnswer } from '../../native/social/apple-sign-in';
import { AppStateActions } from '../../state/app/app-state-actions';
import { OvertakenSignIn } from '../../state/app/sign-in-attempts';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import { SingleRequest } from '../../widgets/busy/single-request';
import { focusFirstInvalid } from '../../widgets/fields/focus-first-invalid';
import { keepCaret } from '../../widgets/fields/keep-caret';
import { PhoneFormatter } from '../../widgets/forms/phone-formatter';
import type { CaptchaComponent } from '../captcha/captcha.component';
import { phoneDigits } from '../forms/phone-number';
import { SiwaService } from '../social/siwa.service';
import { type FacebookAnswer, type SocialUser, socialAuthRequest, toSocialUser } from '../social/social-user';
import { AccountCreation } from './account-creation';
import { describeFieldErrors, fieldErrorsOf } from './field-errors';
import { type SignUpForm, buildSignUpForm } from './sign-up-form';
import { type SignUpRecord, toProfileUpdate, toSignUpRecord } from './sign-up-records';
import { valuesFromApple, valuesFromFacebook } from './social-values';

/**
 * Creates an account, from typed values or from an identity that Apple or Facebook vouch for, and then writes its
 * profile. Once submitted, a sign-up runs to its end even if the guest leaves the page. The brand form lists
 * `AccountCreation` in its `providers`.
 */
@Directive()
export abstract class SignUpBase {
  protected readonly environment = environment;
  protected readonly appStateActions = inject(AppStateActions);
  protected readonly router = inject(Router);
  protected readonly store = inject(RootStore);
  private readonly alerts = inject(Alerts);
  private readonly accountCreation = inject(AccountCreation);
  private readonly phoneFormatter = inject(PhoneFormatter);
  private readonly punchhService = inject(PunchhService);
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;

  /**
   * Calls the subclass's `buildForm`, if it has one, and through it `getCustomEmailValidator`.
   * Neither override may rely on fields of the subclass, which are still undefined at this point.
   */
  readonly signUpForm = signal(this.buildForm());
  /** The request under way, for the page's busy cover. */
  readonly registerBusy = signal<Promise<unknown> | null>(null);
  /** The field errors of the last failed creation. */
  readonly apiErrors = signal<unknown>(null);
  readonly siwaSupported = signal(false);

  protected readonly hidePassword = signal(true);
  protected readonly hideConfirmPassword = signal(true);

  private readonly socialUser = signal<SocialUser | null>(null);
  private readonly appleUser = signal<AppleSignInRequest | null>(null);
  /**
   * At most one of the two identities is set, because each social handler clears the other's.
   */
  protected readonly isSocial = computed(() => !!(this.socialUser() ?? this.appleUser()));

  private readonly captcha = viewChild<CaptchaComponent>('captchaRef');
  /**
   * Filled by `updateCaptcha` and emptied when `createAccount` fails.
   */
  private captchaValue: string | null = null;
  /** Pending from the submit until the last dialog has closed, also while no busy cover shows. */
  private readonly submission = new SingleRequest();

  constructor() {
    // Not awaited, so `siwaSupported` stays false until the answer arrives.
    void inject(SiwaService)
      .initSIWA()
      .then((isSupported) => this.siwaSupported.set(isSupported));
  }

  /**
   * With a captcha key the first submit only starts the captcha, even if the form is invalid. Its
   * answer comes through `updateCaptcha`, which submits again, and that second run reaches the
   * form check.
   */
  async submitSignUp(): Promise<void> {
    await this.submission.run(async () => {
      if (environment.recaptchaKey && !this.captchaValue) {
        // Not awaited, so this run ends at once. Waiting here would keep the submission pending
        // while the captcha is still open.
        void this.captcha()?.execute();
      } else if (!this.isReadyToSend()) {
        // Marks untouched fields too, so that their state shows as changed before the focus moves
        // to the first invalid one.
        this.signUpForm().markAllAsDirty();
        this.formFocus();
      } else {
        // Removes the errors of the previous attempt before the new one starts.
        this.apiErrors.set(null);
        await this.register();
      }
    });
  }

  /** Completes a sign-up for whom Facebook vouches. */
  facebookLogin(answer: FacebookAnswer): void {
    const user = toSocialUser(answer);
    this.appleUser.set(null);
    this.socialUser.set(user);
    // `patchValue` changes only the controls it is given; what the guest typed into the others
    // stays.
    this.signUpForm().patchValue(valuesFromFacebook(user, answer));
  }

  /** Completes a sign-up for whom Apple vouches. */
  appleSignInClick(answer: AppleAnswer): void {
    this.socialUser.set(null);
    this.appleUser.set(this.punchhService.getPunchhAppleConnect(answer));
    this.signUpForm().patchValue(valuesFromApple(answer));
  }

  protected onPhoneInput(event: Event): void {
    const field = event.target as HTMLInputElement;
    // Formatting rewrites the text of the field, which could otherwise move the caret while the
    // guest types in the middle of the number.
    keepCaret(field, () => this.onPhoneChange(field.value));
  }

  protected onPhoneChange(typed: string | null): void {
    const { phone } = this.signUpForm().controls;
    const formatted = this.phoneFormatter.format(typed) ?? '';
    // An unchanged value is not set again, which spares a needless change event. A null or
    // undefined result of the formatter is stored as ''.
    if (formatted !== phone.value) phone.setValue(formatted);
  }

  protected updateCaptcha(answer: string): void {
    this.captchaValue = answer;
    void this.submitSignUp();
  }

  /** Runs before a subclass's fields are set. */
  protected buildForm(): SignUpForm {
    return buildSignUpForm(this.getCustomEmailValidator());
  }

  protected getCustomEmailValidator(): ValidatorFn {
    return Validators.nullValidator;
  }

  protected isReadyToSend(): boolean {
    return this.signUpForm().valid;
  }

  protected getPunchhSignUp(): SignUpRecord {
    return toSignUpRecord(this.signUpForm().getRawValue());
  }

  /** Where the guest goes once the profile is written. */
  protected async updateSuccess(): Promise<void> {
    this.leaveForRedirect();
  }

  /**
   * Returns the same promise it shows, so the caller still gets its result or its rejection. The
   * signal keeps the settled promise afterwards; it is not set back to null here.
   */
  protected showBusyDuring<T>(work: Promise<T>): Promise<T> {
    this.registerBusy.set(work);
    return work;
  }

  /** Without a message, the alert says that the sign-up has failed. */
  protected alertUser(message: string | null, failed = true): void {
    void this.alerts.ask({
      title: failed ? 'Error.something_wrong' : 'Common.Labels.Success',
      description: message || 'Error.signup_failed',
      button: 'Common.Labels.Ok',
    });
  }

  /**
   * A social identity goes before typed values: after `facebookLogin` or `appleSignInClick` the
   * sign-up record is not built at all.
   */
  private register(): Promise<void> {
    const [socialUser, appleUser] = [this.socialUser(), this.appleUser()];
    if (socialUser) return this.createSocialAccount(socialUser);
    if (appleUser) return this.createAccountWithApple(appleUser);
    return this.createAccount(this.getPunchhSignUp());
  }

  /**
   * Creates the account from typed values and settles what follows: 'found' skips the profile
   * update, any other outcome runs it. The login is read before the request, with null turned into
   * ''.
   */
  private async createAccount(record: SignUpRecord): Promise<void> {
    const { email, password } = this.signUpForm().getRawValue();
    const login = { email: email ?? '', password: password ?? '' };
    let outcome;
    try {
      outcome = await this.showBusyDuring(
        this.accountCreation.createOrFind(record, login, this.captchaValue),
      );
    } catch (failure) {
      // Dropped on every failure, also an overtaken one. Where a captcha key is set, the next
      // submit therefore has to get a new answer first.
      this.captchaValue = null;
      this.captcha()?.reset();
      if (failure instanceof OvertakenSignIn) return;
      return this.processCreateAccountError(failure);
    }
    // An account that was found may be older than this form, whose values must not replace its profile.
    if (outcome === 'found') await this.updateSuccess();
    else await this.submitUpdateUser();
  }

  private processCreateAccountError(failure: unknown): void {
    showToDeveloper(
      failure,
      (json) =>
        `This is the exact response from punchh: ${json} This message will not be shown in production`,
    );
    // Set before the alert, which reads it back. With `{ errors: { email: ['Taken'] } }` the alert
    // says 'Taken. '. If no field is named the description is '', so the message extracted from
    // the failure is used, and failing that the default of `alertUser`.
    this.apiErrors.set(fieldErrorsOf(failure));
    this.alertUser(describeFieldErrors(this.apiErrors()) || extractErrorMessage(failure));
  }

  /**
   * The phone travels inside the request here, whereas the Apple path passes it as a second
   * argument.
   */
  private createSocialAccount(user: SocialUser): Promise<void> {
    const request = socialAuthRequest(user, this.contactNumber);
    return this.awaitSocialAccount(this.appStateActions.getOrCreateFromSocial(request));
  }

  private createAccountWithApple(request: AppleSignInRequest): Promise<void> {
    return this.awaitSocialAccount(this.appStateActions.getOrCreateFromSocial(request, this.contactNumber));
  }

  /**
   * Takes a creation that has already started and serves both social paths.
   */
  private async awaitSocialAccount(creation: Promise<unknown>): Promise<void> {
    try {
      await this.showBusyDuring(creation);
    } catch (failure) {
      // An overtaken attempt ends quietly: no alert, no profile update and no navigation.
      if (failure instanceof OvertakenSignIn) return;
      showToDeveloper(
        failure,
        (json) => `This is the exact error: ${json} THIS MESSAGE WILL NOT BE SHOWN IN PRODUCTION`,
      );
      return this.alertUser(extractErrorMessage(failure));
    }
    await this.socialSuccess();
  }

  /**
   * Only the provider compared here gets the profile update and thus `updateSuccess`. With another
   * one the guest leaves directly, and a subclass's `updateSuccess` does not run.
   */
  private async socialSuccess(): Promise<void> {
    if (environment.ssoProvider === 'PUNCHH') await this.submitUpdateUser();
    else this.leaveForRedirect();
  }

  private async submitUpdateUser(): Promise<void> {
    try {
      await this.showBusyDuring(this.saveProfile(this.getUpdatedUser()));
    } catch (failure) {
      console.error('failed to update user ', loggable(extractErrorMessage(failure) ?? failure));
      return this.updateFailure();
    }
    // Stands outside the `try`, so an error from the dialogs or the navigation is not taken for a
    // failed update, which would run `updateSuccess` twice.
    await this.updateSuccess();
  }

  /** The account exists all the same, so the guest goes on; the settings page can mend the profile. */
  private updateFailure(): Promise<void> {
    return this.updateSuccess();
  }

  private getUpdatedUser(): ProfileForm {
    return toProfileUpdate(this.signUpForm().getRawValue(), { isSocial: this.isSocial() });
  }

  /**
   * The profile is written first; if that fails, the contact details are not sent. Without a
   * number in the update, as when `toProfileUpdate` has left it out, the second request is
   * skipped.
   */
  private async saveProfile(update: ProfileForm): Promise<void> {
    await this.appStateActions.updateUser(update);
    const { contactnumber: contactdetails } = update;
    if (contactdetails)
      await this.appStateActions.updateContactDetails(new ContactDetails({ contactdetails }));
  }

  private leaveForRedirect(): void {
    // Read before it is cleared below, so that the stored redirect serves one sign-up only. An
    // empty one becomes '/location'.
    const redirect = this.store.getValue().appState.redirect || '/location';
    void this.router.navigateByUrl(
      environment.requireCompleteProfile ? '/account/complete-profile' : redirect,
    );
    this.appStateActions.setRedirect(null);
  }

  private formFocus(): void {
    focusFirstInvalid(this.host);
  }

  private get contactNumber(): string | null {
    return phoneDigits(this.signUpForm().controls.phone.value);
  }

  // The platform's interface: nothing in this app uses what follows.

  /** Starts over, with an empty form and no social identity. */
  constructForm(): void {
    // Both identities must go together with the form. If one stayed, `isSocial` would remain true
    // and the next submit would use the old identity instead of the typed values.
    this.socialUser.set(null);
    this.appleUser.set(null);
    this.signUpForm.set(this.buildForm());
  }

  togglePasswordView(which?: 'confirm'): void {
    // Without an argument the password field is toggled; 'confirm' toggles the confirmation.
    (which === 'confirm' ? this.hideConfirmPassword : this.hidePassword).update((isHidden) => !isHidden);
  }
}

/** Outside production, shows a failure as it came. */
function showToDeveloper(failure: unknown, word: (json: string) => string): void {
  // The tokens are removed from the finished text, after `word` has put the JSON into it.
  if (!environment.production) alert(withoutTokens(word(JSON.stringify(failure))));
}
