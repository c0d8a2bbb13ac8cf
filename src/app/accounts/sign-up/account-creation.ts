import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Login, type LoyaltySignUp } from '../../core/models/account/account';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import type { EmailLogin } from '../sign-in/sign-in-base';
import { fieldErrorsOf } from './field-errors';
import type { SignUpRecord } from './sign-up-records';

/**
 * Creates the account of one sign-up form, and signs its guest in. An attempt can fail after the account was made: its
 * answer is lost, or the sign-in fails. A repeat would find the address taken, so it signs in to that account instead.
 */
@Injectable()
export class AccountCreation {
  private readonly api = inject(LocalApiHelperService);
  private readonly appStateActions = inject(AppStateActions);
  private mayExist = false;

  async createOrFind(
    record: SignUpRecord,
    { email, password }: EmailLogin,
    captchaValue: string | null,
  ): Promise<'created' | 'found'> {
    if (this.mayExist && (await this.opensAccount({ email, password }))) {
      await this.appStateActions.authenticate(new Login({ login: email, password }), captchaValue);
      return 'found';
    }
    try {
      await this.appStateActions.createUser(record as LoyaltySignUp, captchaValue);
      return 'created';
    } catch (failure) {
      this.mayExist ||= !fieldErrorsOf(failure);
      throw failure;
    }
  }

  /** Only looks, so the captcha's answer stays good for the request that follows. */
  private async opensAccount(login: EmailLogin): Promise<boolean> {
    const requireNewest = this.appStateActions.beginSignIn();
    const isOpen = await firstValueFrom(this.api.loginUser(login)).then(
      () => true,
      () => false,
    );
    requireNewest();
    return isOpen;
  }
}
