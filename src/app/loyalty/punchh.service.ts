import { Injectable, inject } from '@angular/core';
import {
  type ContactOptionsForm,
  buildContactOptionsForm,
} from '../accounts/settings/forms/contact-options-form';
import type { AppleAnswer } from '../accounts/social/siwa.service';
import { AppleSignInRequest } from '../core/models/account/account';
import type { ContactOptions } from '../core/models/account/contact';
import { ProfileForm } from '../core/models/account/profile-form';
import type { AuthenticatedUser } from '../core/models/account/user';
import { PunchhUser } from '../core/models/loyalty/loyalty';
import { environment } from '../core/settings/environment';
import { UtilService } from '../core/util.service';
import { OrderService } from '../orders/order.service';
import { AppStateActions } from '../state/app/app-state-actions';

type ProfileChanges = Pick<
  PunchhUser,
  | 'first_name'
  | 'last_name'
  | 'email'
  | 'marketing_email_subscription'
  | 'marketing_pn_subscription'
  | 'phone'
>;

/** What screens need of the loyalty programme. */
@Injectable({ providedIn: 'root' })
export class PunchhService {
  private readonly actions = inject(AppStateActions);
  private readonly orderService = inject(OrderService);
  private readonly utilService = inject(UtilService);

  /** Starts the reloads and returns. What fails to load stays as it was. */
  doRefresh(): void {
    void Promise.allSettled([
      this.actions.getPunchhUser(),
      this.actions.getWalletRewards(),
      this.actions.getLoyaltyHistory(),
      this.orderService.doRefresh(),
    ]);
  }

  /** Builds an update that changes these fields and no others. It sends nothing. */
  updateUser(changes: ProfileChanges): ProfileForm {
    return new ProfileForm(new PunchhUser(changes));
  }

  /** The subscriptions start empty: they are part of the loyalty profile, which may come later. */
  async createContactOptionsForm(
    guest?: AuthenticatedUser | null,
    options?: ContactOptions | null,
  ): Promise<ContactOptionsForm> {
    if (environment.salesForceProfile) return buildContactOptionsForm({ optin: guest?.zenmur?.smsOptIn });
    return buildContactOptionsForm({
      optin: options ? options.optin : false,
      emailreceipts: options ? options.emailreceipts : true,
      sms_opt_in: options ? options.sms_opt_in : false,
      marketing_email_subscription: null,
      marketing_pn_subscription: null,
      sms_subscription: null,
    });
  }

  getPunchhAppleConnect(answer: AppleAnswer): AppleSignInRequest {
    if ('authorization' in answer) {
      const { authorization, user } = answer;
      return new AppleSignInRequest({
        user: {
          first_name: user?.name?.firstName ?? null,
          last_name: user?.name?.lastName ?? null,
          external_source_id: authorization.id_token,
          authorization_code: authorization.code,
        },
        state: authorization.state,
      });
    }
    return new AppleSignInRequest({
      user: {
        first_name: answer.fullName?.givenName ?? null,
        last_name: answer.fullName?.familyName ?? null,
        external_source_id: answer.identityToken,
        authorization_code: answer.authorizationCode,
      },
      state: this.utilService.zenmurAppleState(),
    });
  }
}
