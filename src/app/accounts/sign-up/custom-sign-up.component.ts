/*
 * Shows the sign-up form and adapts the submit flow of `SignUpBase` by overriding its hooks. The
 * base builds the form, creates the account and writes the profile, then calls back into
 * `updateSuccess` here. That override offers the profile dialog first, then either navigates on
 * or, for an unverified address, asks for confirmation and signs the guest out. Signals derived
 * from the form's state tell whether the guest can continue. The store's `appState` supplies the
 * push tokens, the user and the redirect.
 */
import { Component, DestroyRef, type OnInit, computed, inject } from '@angular/core';
import { ReactiveFormsModule, type ValidatorFn } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { loggable } from '../../core/http/without-tokens';
import { LoyaltySignUp } from '../../core/models/account/account';
import { SeoService } from '../../device/seo.service';
import { showKeyboardBar } from '../../native/screen/keyboard';
import { ButtonComponent } from '../../widgets/button/button.component';
import { trackControl } from '../../widgets/fields/control-state';
import { confirmationMessages, passwordMessages } from '../../widgets/fields/field-messages';
import { FormFieldComponent } from '../../widgets/fields/form-field.component';
import { IdentityFieldsComponent } from '../../widgets/fields/identity-fields.component';
import { CaptchaComponent } from '../captcha/captcha.component';
import { CompleteProfileDialog } from '../complete-profile/custom-complete-profile-dialog';
import { EmailConfirmationDialog } from '../email-confirmation/custom-email-confirmation-dialog';
import { brandEmailValidator } from '../forms/account-validators';
import { CustomConsentsComponent } from '../forms/custom-consents.component';
import { AccountCreation } from './account-creation';
import { SignUpBase } from './sign-up-base';
import type { SignUpForm } from './sign-up-form';
import type { SignUpRecord } from './sign-up-records';

const messages = {
  phone: { minlength: 'Error.enter_valid_phone', maxlength: 'Error.enter_valid_phone' },
  password: passwordMessages,
  confirmation: confirmationMessages,
};

/** The sign-up form. A new guest is offered to complete the profile, and stays signed in only with a verified address. */
@Component({
  selector: 'app-custom-sign-up',
  templateUrl: './custom-sign-up.component.html',
  styleUrl: './custom-sign-up.component.css',
  imports: [
    ButtonComponent,
    CaptchaComponent,
    CustomConsentsComponent,
    FormFieldComponent,
    IdentityFieldsComponent,
    ReactiveFormsModule,
    RouterLink,
    TranslatePipe,
  ],
  providers: [AccountCreation],
})
export class CustomSignUpComponent extends SignUpBase implements OnInit {
  private readonly seoService = inject(SeoService);
  private readonly completeProfileDialog = inject(CompleteProfileDialog);
  private readonly emailConfirmationDialog = inject(EmailConfirmationDialog);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly messages = messages;
  /**
   * Takes the signal and not the form it holds now, because `constructForm` can put another form
   * into it. The base's fields are set before this one, so `signUpForm` already exists.
   */
  private readonly formState = trackControl(this.signUpForm);
  /** Has a new identity after every change of the form. */
  private readonly values = computed(() => this.formState() && this.signUpForm().getRawValue());

  protected readonly needsPhone = computed(() => !!this.values()?.send_compliance_sms);
  /**
   * A social guest needs only the ticked terms, whatever the other controls say. Everyone else
   * needs a valid form and, once `send_compliance_sms` is ticked, a phone that is not empty: a
   * valid form with that box ticked and phone '' gives false.
   */
  protected readonly canContinue = computed(() => {
    const values = this.values();
    if (this.isSocial()) return !!values?.terms_and_conditions;
    return !!this.formState()?.valid && (!this.needsPhone() || !!values?.phone);
  });

  constructor() {
    super();
    showKeyboardBar();
  }

  ngOnInit(): void {
    this.addSeoData();
  }

  protected override buildForm(): SignUpForm {
    const form = super.buildForm();
    // Replaces the unticked default of `buildSignUpForm`. The base calls this method while it sets
    // its own fields, so nothing here may read a field of this class.
    form.controls.push_notifications.setValue(true);
    return form;
  }

  protected override getCustomEmailValidator(): ValidatorFn {
    return brandEmailValidator;
  }

  /** With a social identity, only the fields on the screen count: the guest could not correct the others. */
  protected override isReadyToSend(): boolean {
    const { phone, terms_and_conditions } = this.signUpForm().controls;
    return this.isSocial() ? phone.valid && terms_and_conditions.valid : super.isReadyToSend();
  }

  protected override getPunchhSignUp(): SignUpRecord {
    const record = super.getPunchhSignUp();
    if (record instanceof LoyaltySignUp) {
      // Only a `LoyaltySignUp` has the `user` that takes the tokens; a `UserBase` goes out
      // unchanged. `Object.assign` skips a null or undefined source, so with an `apnToken` and no
      // `gcmToken` only `apn_token` is added, and no empty key is sent.
      const { apnToken, gcmToken } = this.appState.pushTokens ?? {};
      Object.assign(record.user, apnToken && { apn_token: apnToken }, gcmToken && { gcm_token: gcmToken });
    }
    return record;
  }

  /**
   * The base awaits this inside its submission, so a second submit stays held off until the
   * dialogs have closed. It runs after a profile update, whether that succeeded or failed, and
   * also when the account was found and no update was made.
   */
  protected override async updateSuccess(): Promise<void> {
    await this.openCompleteProfile();

    // Read only after the dialog has closed, so that the check sees the user as the store holds it
    // by then, not as it was before the dialog.
    const { punchhUser, authenticationOauth, redirect } = this.appState;
    if (punchhUser?.email_verified) {
      // A guest who has left the page meanwhile stays where they went.
      if (!this.destroyRef.destroyed) await this.router.navigateByUrl(redirect || '/order');
      return;
    }
    // The token was taken from the state above, before the sign-out below. The order matters: the
    // dialog gets the token while the guest is still signed in, and the login page opens only once
    // the sign-out has finished. If the sign-out rejects, the navigation does not happen.
    await this.openEmailConfirmationModal(authenticationOauth?.access_token);
    await this.showBusyDuring(this.appStateActions.userLoggedOut());
    await this.router.navigateByUrl('/account/login');
  }

  private async openCompleteProfile(): Promise<void> {
    try {
      await this.completeProfileDialog.open();
    } catch (failure) {
      // Without a connection the dialog's code doesn't load. It is only an offer, and the check of the address must follow.
      console.error(loggable(failure));
    }
  }

  private openEmailConfirmationModal(accessToken?: string | null): Promise<void> {
    return this.emailConfirmationDialog.open(accessToken);
  }

  private addSeoData(): void {
    this.seoService.setCustomMetaData({
      title: 'Create Account | Vellani',
      description:
        'Create a Vellani account to place an online order and start receiving exclusive perks and offers.',
      keywords: '',
      robots: '',
    });
  }

  /**
   * Fetches the current state at each use, so a value kept across an `await` can be older than
   * what this returns.
   */
  private get appState() {
    return this.store.getValue().appState;
  }
}
