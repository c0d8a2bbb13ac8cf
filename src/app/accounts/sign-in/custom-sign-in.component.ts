/*
 * Shows the brand's e-mail and password form on top of SignInBase, which keeps the controls, the
 * captcha and the error text. A valid submit takes one of two ways: with `migrateUser` it ends in
 * the `login` output, and the page signs in and reports back through hanleSuccess or handleError;
 * otherwise the base class authenticates directly. The form also sets the page's title and
 * description, at the start and again after the forgotten-password dialog.
 */
import { Component, type OnInit, inject, output } from '@angular/core';
import { ReactiveFormsModule, type ValidatorFn } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../core/settings/environment';
import { SeoService } from '../../device/seo.service';
import { ButtonComponent } from '../../widgets/button/button.component';
import { trackValidity } from '../../widgets/fields/control-state';
import { emailMessages, passwordMessages } from '../../widgets/fields/field-messages';
import { FormFieldComponent } from '../../widgets/fields/form-field.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { CaptchaComponent } from '../captcha/captcha.component';
import { brandEmailValidator } from '../forms/account-validators';
import { PasswordDialog } from '../password/custom-password-dialog';
import { type EmailLogin, SignInBase } from './sign-in-base';

@Component({
  selector: 'app-custom-sign-in',
  templateUrl: './custom-sign-in.component.html',
  imports: [
    ButtonComponent,
    CaptchaComponent,
    FormFieldComponent,
    FormNoticeComponent,
    ReactiveFormsModule,
    RouterLink,
    TranslatePipe,
  ],
})
export class CustomSignInComponent extends SignInBase implements OnInit {
  /** With the setting `migrateUser`, the form only validates and the page signs in. */
  readonly login = output<EmailLogin>();

  private readonly passwordDialog = inject(PasswordDialog);
  private readonly seoService = inject(SeoService);

  protected readonly isValid = trackValidity(this.signInForm);
  /**
   * The spread has to come first, so that this `required` replaces the one in emailMessages.
   */
  protected readonly messages = {
    email: { ...emailMessages, required: ['Common.Labels.Email', 'Common.Labels.is_required'] },
    password: passwordMessages,
  };

  override ngOnInit(): void {
    super.ngOnInit();
    this.addSeoData();
  }

  /**
   * A captcha's answer reaches this override too, through updateCaptcha, so the login is emitted
   * only on the second pass when a captcha has to run first.
   */
  protected override async submitLogin(): Promise<void> {
    if (!environment.migrateUser) return super.submitLogin();
    if (this.validateForm()) this.login.emit(this.typedLogin());
  }

  /**
   * Adds the brand's rule to the required and e-mail rules of createForm; it does not replace
   * them.
   */
  protected override getCustomEmailValidator(): ValidatorFn {
    return brandEmailValidator;
  }

  protected async handleForgotPassword(): Promise<void> {
    await this.passwordDialog.openForgot();
    // A step back closes the dialog and leaves the page; the title then belongs to the next one.
    if (!this.destroyRef.destroyed) this.addSeoData();
  }

  private addSeoData(): void {
    this.seoService.setCustomMetaData({
      title: 'Log In to Your Account | Vellani',
      description: 'Log in to your Vellani online ordering account to track online orders and rewards.',
      keywords: '',
      robots: '',
    });
  }
}
