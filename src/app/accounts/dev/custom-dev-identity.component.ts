/*
 * Runs sign-in and sign-up with Apple or Facebook from one page. Both start in `withIdentity`,
 * which clears the last outcome, asks the network for an identity and hands it to the caller's
 * step. Sign-in passes it on to `AppStateActions`; sign-up stores it in the `identity` signal,
 * from which an effect gives it to the sign-up form. A failure at either stage ends as text in
 * `failure`.
 */
import { ChangeDetectorRef, Component, effect, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { failureText } from '../../core/http/failure-text';
import { environment } from '../../core/settings/environment';
import { PunchhService } from '../../loyalty/punchh.service';
import type { AppleAnswer } from '../../native/social/apple-sign-in';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { AzureGuardService } from '../azure/azure-guard.service';
import { CustomSignUpComponent } from '../sign-up/custom-sign-up.component';
import { FacebookService } from '../social/facebook.service';
import { SiwaService } from '../social/siwa.service';
import { type FacebookAnswer, socialAuthRequest, toSocialUser } from '../social/social-user';

type Network = 'Apple' | 'Facebook';
/**
 * The property's name tells the two apart: the code tests `'apple' in identity` and takes anything
 * else for Facebook's.
 */
type Identity = { apple: AppleAnswer } | { facebook: FacebookAnswer };

/** Starts what no guest's screen offers: sign-in and sign-up with Apple or Facebook, and the tenant's pages. */
@Component({
  selector: 'app-custom-dev-identity',
  templateUrl: './custom-dev-identity.component.html',
  styleUrl: './custom-dev-identity.component.css',
  imports: [BusyDirective, CustomSignUpComponent, FormNoticeComponent, IonContent, RouterLink],
})
export class CustomDevIdentityComponent extends SeoPageBase {
  protected readonly appStateActions = inject(AppStateActions);
  protected readonly tenant = inject(AzureGuardService);
  private readonly siwa = inject(SiwaService);
  private readonly facebook = inject(FacebookService);
  private readonly punchhService = inject(PunchhService);
  private readonly changeDetector = inject(ChangeDetectorRef);

  protected readonly networks: Network[] = ['Apple', 'Facebook'];
  protected readonly guest = toSignal(inject(AppStateSelectors).authentication);
  protected readonly failure = signal<string | null>(null);
  /** The identity with which the sign-up form goes on. */
  protected readonly identity = signal<Identity | null>(null);
  /**
   * Undefined as long as the view holds no sign-up form.
   */
  private readonly signUpForm = viewChild(CustomSignUpComponent);

  private readonly activeRoute = inject(ActivatedRoute);
  /**
   * Signals, because the route's parameters can change while the page stays, for instance from no
   * `tenantOutcome` to one.
   */
  protected readonly tenantPath = toSignal(this.activeRoute.paramMap);
  protected readonly tenantAnswer = toSignal(this.activeRoute.queryParamMap);

  constructor() {
    super();
    void this.siwa.initSIWA();
    effect(() => {
      // Reads both signals before the early return, so that the effect depends on both. The form
      // and the identity may arrive in either order; the hand-over waits until both are there.
      const [form, identity] = [this.signUpForm(), this.identity()];
      if (!form || !identity) return;
      if ('apple' in identity) form.appleSignInClick(identity.apple);
      else form.facebookLogin(identity.facebook);
    });
  }

  /**
   * Forgets the identity, so that a later visit doesn't start with the sign-up of the last one.
   */
  ionViewDidLeave(): void {
    this.identity.set(null);
    // Ionic doesn't redraw a hidden page, so the form would stay.
    this.changeDetector.detectChanges();
  }

  /**
   * Each network's answer needs its own conversion into a request, but both end in the same
   * `getOrCreateFromSocial`.
   */
  protected signIn(network: Network): Promise<void> {
    return this.withIdentity(network, (identity) =>
      this.appStateActions.getOrCreateFromSocial(
        'apple' in identity
          ? this.punchhService.getPunchhAppleConnect(identity.apple)
          : socialAuthRequest(toSocialUser(identity.facebook)),
      ),
    );
  }

  /**
   * Sends nothing itself: setting the signal lets the effect in the constructor continue with the
   * form.
   */
  protected signUp(network: Network): Promise<void> {
    return this.withIdentity(network, (identity) => this.identity.set(identity));
  }

  private async withIdentity(network: Network, use: (identity: Identity) => unknown): Promise<void> {
    this.failure.set(null);
    this.identity.set(null);
    try {
      // Awaits `use` as well, so that a rejected request is caught here like a refused identity.
      // The returned promise therefore resolves in both cases, and callers look at `failure`.
      await use(await this.askForIdentity(network));
    } catch (failure) {
      this.failure.set(`${network}: ${describeFailure(failure)}`);
    }
  }

  private async askForIdentity(network: Network): Promise<Identity> {
    if (network === 'Facebook') return { facebook: await this.facebook.handleLogin() };
    // Apple has two ways in, the phone's own sign-in and the one for browsers; the setting picks
    // one. Facebook's service has a single call for both.
    return { apple: await (environment.isMobileApp ? this.siwa.nativeSignIn() : this.siwa.webSignIn()) };
  }
}

/** Apple's failures hold only a code, in `error`. */
function describeFailure(failure: unknown): string {
  // `Object()` turns null and undefined into an empty object, so that reading `error` can't throw.
  // `{ error: 'x' }` from Apple is shown as "Apple: x".
  const { error } = Object(failure) as { error?: unknown };
  return typeof error === 'string' ? error : failureText(failure);
}
