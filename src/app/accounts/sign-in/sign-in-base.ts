/*
 * Carries an e-mail sign-in from the typed values to the page that follows, for brand forms to
 * extend. A submit passes validateForm first; where a captcha is due, that stops the submit, and
 * updateCaptcha starts it again with the answer. The answer is kept in the form until a failure
 * clears it. A page that does the sign-in itself takes the answer from getCaptchaValue and has to
 * report the result through hanleSuccess or handleError, which do the follow-up work for both
 * ways.
 */
import { DestroyRef, Directive, ElementRef, type OnInit, inject, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { withoutTokens } from '../../core/http/without-tokens';
import { Login } from '../../core/models/account/account';
import { environment } from '../../core/settings/environment';
import { isOnline } from '../../native/network';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { HandleRememberMeService } from '../../state/sso/handle-remember-me.service';
import { SingleRequest } from '../../widgets/busy/single-request';
import { focusFirstInvalid } from '../../widgets/fields/focus-first-invalid';
import { FormService } from '../../widgets/forms/form.service';
import type { CaptchaComponent } from '../captcha/captcha.component';
import { SiwaService } from '../social/siwa.service';
import { signInFailureText } from './sign-in-failure';

export interface EmailLogin {
  email: string;
  password: string;
}

/** The form of e-mail and password, with its captcha, its error text and the step after a sign-in. */
@Directive()
export abstract class SignInBase implements OnInit {
  protected readonly environment = environment;
  protected readonly destroyRef = inject(DestroyRef);
  private readonly appStateActions = inject(AppStateActions);
  private readonly formService = inject(FormService);
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly rememberMeService = inject(HandleRememberMeService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly siwaService = inject(SiwaService);
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);

  /**
   * createForm reads rememberMeService, so this field has to stay below the injected ones.
   */
  protected readonly signInForm = this.createForm();
  protected readonly error = signal<string | null>(null);
  private readonly captcha = viewChild<CaptchaComponent>('captchaRef');
  private captchaValue: string | null = null;
  /**
   * Covers the direct sign-in only. A page that signs in for the form needs its own guard against
   * a double submit.
   */
  private readonly request = new SingleRequest();

  ngOnInit(): void {
    void this.siwaService.initSIWA();
  }

  /** The captcha's answer for the next sign-in; null without a captcha. */
  getCaptchaValue(): string | null {
    return this.captchaValue;
  }

  /** Follows every sign-in. A guest who has gone elsewhere meanwhile stays there. */
  hanleSuccess(): void {
    // Comes before the check below, so the address is handed over even when the guest has left the
    // form.
    this.rememberMeService.rememberAndEncryptEmail(this.signInForm);
    if (this.destroyRef.destroyed) return;
    // The redirect is read here and cleared on the next line; the other way round, each guest
    // would land on /order. An empty redirect falls back to /order as well. Replacing the URL
    // keeps the sign-in page out of the history.
    void this.router.navigateByUrl(this.store.getValue().appState.redirect || '/order', { replaceUrl: true });
    this.appStateActions.setRedirect(null);
  }

  /** Shows why a sign-in failed; `failure` is the body of the failed answer. */
  async handleError(failure: unknown): Promise<void> {
    // An answer serves one attempt. With the value gone and the widget reset, validateForm runs
    // the captcha again at the next submit.
    this.captchaValue = null;
    this.captcha()?.reset();
    if (!environment.production) {
      alert(withoutTokens(`Error: ${JSON.stringify(failure)} THIS MESSAGE WILL NOT BE SHOWN IN PRODUCTION`));
    }
    // Chosen in advance, but signInFailureText uses it only for a request without a readable
    // answer or for the edge network's refusal. While the device is online, such a failure is
    // taken for the rate limit.
    const unheard = (await isOnline()) ? 'Error.rate_limiting' : 'Error.not_signed_in';
    this.error.set(signInFailureText(failure, this.translate.instant(unheard)));
  }

  /** Signs in directly, without looking whether the account is verified or has to be moved. */
  protected async submitLogin(): Promise<void> {
    if (!this.validateForm()) return;
    const { email, password } = this.typedLogin();
    await this.request.run(async () => {
      try {
        await this.appStateActions.authenticate(new Login({ login: email, password }), this.captchaValue);
        this.hanleSuccess();
      } catch (failure) {
        await this.handleError(failure);
      }
    });
  }

  /** True when a submit may go on. Where a captcha has to run first, its answer submits again. */
  protected validateForm(): boolean {
    const suppressCaptcha = this.route.snapshot.queryParams['suppresscaptcha'];
    // The captcha goes before the field checks. With a key and an empty form, the first pass only
    // runs the captcha; its answer submits again, and that pass marks the fields. The answer then
    // stays for the corrected submit.
    if (environment.recaptchaKey && !this.captchaValue && !suppressCaptcha) {
      void this.captcha()?.execute();
      return false;
    }
    if (this.signInForm.valid) return true;
    this.formService.dirtyForm(this.signInForm);
    this.formFocus();
    return false;
  }

  protected updateCaptcha(answer: string): void {
    this.captchaValue = answer;
    void this.submitLogin();
  }

  /**
   * The controls may hold null, for example a password nobody has typed, which becomes an empty
   * string here. After validateForm has passed, both values are filled.
   */
  protected typedLogin(): EmailLogin {
    const { email, password } = this.signInForm.value;
    return { email: email ?? '', password: password ?? '' };
  }

  /**
   * Accepts everything unless a brand overrides it. createForm calls it while the base class is
   * still being constructed, so an override can't use fields of its own class: they are not set
   * yet.
   */
  protected getCustomEmailValidator(): ValidatorFn {
    return Validators.nullValidator;
  }

  private formFocus(): void {
    focusFirstInvalid(this.host);
  }

  /**
   * A remembered address is filled in at once and has to pass the same rules as a typed one. The
   * password always starts empty.
   */
  private createForm() {
    const emailRules = [Validators.required, Validators.email, this.getCustomEmailValidator()];
    return new FormGroup({
      email: new FormControl(this.rememberMeService.getRememberMeEmailDecrypted(), emailRules),
      password: new FormControl<string | null>(null, Validators.required),
      rememberMe: new FormControl<boolean | null>(null),
      recaptchaReactive: new FormControl<string | null>(null),
    });
  }
}
