import { Injectable, inject } from '@angular/core';
import { SingleRequest } from '../../widgets/busy/single-request';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { CustomForgotPasswordComponent, type ResetPasswordForm } from './custom-forgot-password.component';

const cssClass = 'forgot-password';

/** Opens the password dialog in one of its modes. Each promise settles when the dialog begins to close. */
@Injectable({ providedIn: 'root' })
export class PasswordDialog {
  private readonly sheets = inject(Sheets);
  /** A double press opens one dialog. */
  private readonly opening = new SingleRequest();

  async openForgot(): Promise<void> {
    const options = { cssClass, componentProps: { currentMode: 'forgot' } };
    await this.opening.run(() => this.sheets.open(CustomForgotPasswordComponent, options, sheetOf(0.75)));
  }

  /** The form outlives the dialog, so it is emptied afterwards: no password stays behind. */
  async openReset(resetPasswordForm: ResetPasswordForm): Promise<void> {
    const options = {
      id: 'forgotPasswordModal',
      cssClass,
      componentProps: { currentMode: 'reset', resetPasswordForm },
    };
    await this.opening.run(() => this.sheets.open(CustomForgotPasswordComponent, options, sheetOf(1)));
    resetPasswordForm.reset();
  }
}
