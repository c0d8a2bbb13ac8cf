/*
 * Drives two forms in one dialog: a request for a reset mail, whose state and submit come from the
 * base class, and a change of password, whose form the caller builds and hands in. The two keep
 * separate success, error and busy signals. The change is validated first, then sent through a
 * SingleRequest, and ends either in the success signal or in an error text.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  type OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { type FormControl, type FormGroup, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PasswordChange } from '../../core/models/account/account';
import { SeoService } from '../../device/seo.service';
import { showKeyboardBar } from '../../native/screen/keyboard';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonComponent } from '../../widgets/button/button.component';
import { trackControl } from '../../widgets/fields/control-state';
import { confirmationMessages, emailMessages, passwordMessages } from '../../widgets/fields/field-messages';
import { FormFieldComponent } from '../../widgets/fields/form-field.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { ForgotPasswordBase } from './forgot-password-base';
import { passwordChangeText } from './password-change-text';

/**
 * The caller owns this form. Its control names are the keys that PasswordChange is built from, so
 * they can't be renamed here alone.
 */
export type ResetPasswordForm = FormGroup<
  Record<'currentpassword' | 'newpassword' | 'newpasswordconfirm', FormControl>
>;

/**
 * In a spread the later key wins: `new` puts its own `required` over the general one, while in
 * `confirmation` a `required` from confirmationMessages would win over the one written here.
 */
const messages = {
  email: emailMessages,
  current: passwordMessages,
  new: { ...passwordMessages, required: 'Common.Labels.is_required' },
  confirmation: { required: 'Error.confirm_new_password_required', ...confirmationMessages },
};

/** The password dialog. In mode "forgot" it asks for a reset mail; in mode "reset" it changes the password. */
@Component({
  selector: 'app-custom-forgot-password',
  templateUrl: './custom-forgot-password.component.html',
  styleUrl: './custom-forgot-password.component.css',
  imports: [
    BusyDirective,
    ButtonComponent,
    FormFieldComponent,
    FormNoticeComponent,
    NgTemplateOutlet,
    ReactiveFormsModule,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class CustomForgotPasswordComponent extends ForgotPasswordBase implements OnInit {
  readonly currentMode = input<'forgot' | 'reset'>();
  readonly resetPasswordForm = input<ResetPasswordForm>();
  /** Shows the e-mail form alone, for a page that has its own heading. */
  readonly inline = input(false, { transform: booleanAttribute });

  private readonly seoService = inject(SeoService);
  private readonly translate = inject(TranslateService);
  private readonly changeForm = viewChild<ElementRef<HTMLElement>>('changeForm');

  protected readonly dismissModal = injectDismiss();
  protected readonly messages = messages;
  /**
   * False for no mode at all as well as for "forgot".
   */
  protected readonly isReset = computed(() => this.currentMode() === 'reset');
  protected readonly forgotFormState = trackControl(this.forgotPasswordForm);
  protected readonly resetFormState = trackControl(this.resetPasswordForm);
  protected readonly resetPasswordSuccess = signal(false);
  protected readonly resetPasswordError = signal<string | null>(null);
  private readonly resetRequest = new SingleRequest();
  protected readonly resetPasswordBusy = this.resetRequest.isPending;

  constructor() {
    super();
    showKeyboardBar();
  }

  ngOnInit(): void {
    // Inputs have no value yet in the constructor, so the mode is read here. The base class makes
    // the form only when nobody is signed in; this gives a signed-in guest one too.
    if (this.currentMode() === 'forgot') this.forgotPasswordForm.set(this.createForgotPasswordForm());
  }

  ionViewWillEnter(): void {
    this.seoService.setCustomMetaData({
      title: 'Forgot Password | Vellani',
      description: 'Reset your Vellani password to log back in.',
      keywords: '',
      robots: '',
    });
  }

  protected async resetCurrentPassword(form: ResetPasswordForm): Promise<void> {
    // Returns before the request starts, so an invalid form leaves the outcome of the last attempt
    // as it was.
    if (form.invalid) return this.formService.dirtyForm(form);

    await this.resetRequest.run(async () => {
      // Both signals are cleared first, or the old outcome would stay on show while the new
      // attempt is under way.
      this.resetPasswordError.set(null);
      this.resetPasswordSuccess.set(false);
      try {
        await this.appStateActions.updatePassword(new PasswordChange(form.value));
        this.resetPasswordSuccess.set(true);
        // The emptied form disables its button, which would drop the focus out of the dialog.
        this.changeForm()?.nativeElement.focus({ preventScroll: true });
        // Only a success empties the fields. After a refusal the entries stay, so the guest can
        // correct the one that was wrong.
        form.reset();
      } catch (failure) {
        // The arrow function keeps `this` bound to the service; the bare `instant` method would
        // lose it.
        this.resetPasswordError.set(passwordChangeText(failure, (key) => this.translate.instant(key)));
      }
    });
  }
}
