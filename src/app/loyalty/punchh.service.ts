/*
 * Prepares what loyalty screens display, submit or open. The service holds no loyalty data itself:
 * reloads go through `AppStateActions` and `GuestOrders`, and the guest's points arrive as an
 * argument when a dialog is opened. Both dialog methods put the reward and the result of one
 * shared affordability check into the dialog's data, then read the guest's decision from the data
 * it closes with. The form and sign-in builders return objects without sending them, and the last
 * public methods pass their calls on to the API client or to the loyalty state service.
 */
import { DOCUMENT, Injectable, type Type, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PunchhApi } from '../core/clients/loyalty-client';
import { AppleSignInRequest } from '../core/models/account/account';
import type { ContactOptions } from '../core/models/account/contact';
import { ProfileForm } from '../core/models/account/profile-form';
import type { AuthenticatedUser } from '../core/models/account/user';
import { PunchhUser } from '../core/models/loyalty/loyalty';
import type { PurchasableReward } from '../core/models/loyalty/purchasable-reward';
import { environment } from '../core/settings/environment';
import { UtilService } from '../core/util.service';
import type { AppleAnswer } from '../native/social/apple-sign-in';
import { AppStateActions } from '../state/app/app-state-actions';
import { PunchhLoyaltyService } from '../state/loyalty/punchh-loyalty.service';
import { type ContactOptionsForm, buildContactOptionsForm } from '../widgets/forms/contact-options-form';
import { GuestOrders } from '../widgets/page/guest-orders';
import { Sheets } from '../widgets/sheets/sheets';
import type { AnyReward, RewardDialogData } from './reward-details/punchh-reward-details-base';
import { PunchhRewardDetailsComponent } from './reward-details/punchh-reward-details.component';

/**
 * The compiler holds callers of `updateUser` to these fields; nothing checks them at run time.
 */
type ProfileChanges = Pick<
  PunchhUser,
  | 'first_name'
  | 'last_name'
  | 'birthday'
  | 'marketing_email_subscription'
  | 'marketing_pn_subscription'
  | 'phone'
>;

/** What screens need of the loyalty programme. */
@Injectable({ providedIn: 'root' })
export class PunchhService {
  private readonly actions = inject(AppStateActions);
  private readonly orders = inject(GuestOrders);
  private readonly utilService = inject(UtilService);

  getRewardImage(reward?: AnyReward | null): string {
    // With `||` an empty image address falls back to the placeholder as well, which `??` would let
    // through.
    return reward?.getImageUri() || environment.emptyRewardImage;
  }

  /** Starts the reloads and returns. What fails to load stays as it was. */
  doRefresh(): void {
    // The four reloads run side by side. `allSettled` waits for them whatever their outcome, so
    // one rejection neither hides the others nor surfaces as an unhandled rejection.
    void Promise.allSettled([
      this.actions.getPunchhUser(),
      this.actions.getWalletRewards(),
      this.actions.getLoyaltyHistory(),
      this.orders.refresh(),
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
    // In this mode `options` is ignored and the form gets the opt-in alone, which is undefined for
    // a missing guest.
    if (environment.salesForceProfile) return buildContactOptionsForm({ optin: guest?.zenmur?.smsOptIn });
    // The defaults apply when `options` is missing as a whole: receipts on, both opt-ins off. A
    // null inside existing options is passed on as it is.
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
    // The answer has two shapes, told apart by this key: nested under `authorization`, or flat.
    // Both end up in the same request. Apple supplies the name at the first authorization, so null
    // names are normal later on.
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
    // The flat answer is not read for a state, so `UtilService` supplies it here, while the nested
    // one brings its own.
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

  // The platform's interface: nothing in this app uses what follows.

  private readonly api = inject(PunchhApi);
  private readonly loyalty = inject(PunchhLoyaltyService);
  private readonly router = inject(Router);
  private readonly sheets = inject(Sheets);
  private readonly document = inject(DOCUMENT);

  /** Shows a reward's code for the restaurant. A guest who would rather use it online is led to the menu. */
  async openScanReward(
    reward: AnyReward,
    points: number,
    dialog: Type<unknown> = PunchhRewardDetailsComponent,
  ): Promise<void> {
    // The dialog gets the finished verdict instead of the points, so a balance that changes while
    // it is open does not alter `isUnblocked`.
    const data: RewardDialogData = { reward, isUnblocked: this.canAfford(reward, points), scanReward: true };
    const closing = await this.sheets.open(dialog, {
      cssClass: 'scan-reward-detail',
      componentProps: { data },
    });
    // `redeemReward` in the dialog's base class closes with true and leads to the menu. A plain
    // dismissal closes with null and leaves the guest where they are.
    if (closing.data) void this.router.navigateByUrl('/menu');
  }

  /** Offers a reward for points. True when the guest wants it; buying it is left to the caller. */
  async openRewardDetails(
    reward: AnyReward,
    points: number,
    dialog: Type<unknown> = PunchhRewardDetailsComponent,
  ): Promise<boolean> {
    const data: RewardDialogData = { reward, isUnblocked: this.canAfford(reward, points), scanReward: false };
    const closing = await this.sheets.open(dialog, { cssClass: 'redeem-reward', componentProps: { data } });
    // Turns a dismissal, which carries null by default, into false.
    return !!closing.data;
  }

  /**
   * Tests for the method and not for a class; `in` also finds methods inherited from a prototype.
   * After a true result the compiler lets callers use `getPrice`.
   */
  isPurchasableReward(reward: AnyReward): reward is PurchasableReward {
    return 'getPrice' in reward;
  }

  /** The address of the loyalty service's own sign-on page. */
  redirectUri(): string {
    // The router drops parameters that are undefined, so an empty host name leaves `state` out of
    // the address instead of sending it blank.
    const queryParams = {
      response_type: environment.punchhResponseType,
      client_id: environment.punchhClientId,
      redirect_uri: environment.punchhRedirectUri,
      sso: 'true',
      force_logout: 'true',
      state: this.document.location.hostname || undefined,
    };
    // The router is used here for its encoding alone; no navigation takes place. It yields
    // "/?response_type=…", and `slice(1)` below removes the slash, so the query follows the
    // endpoint directly.
    const root = this.router.serializeUrl(this.router.createUrlTree(['/'], { queryParams }));
    return (environment.punchhEndpoint ?? '') + root.slice(1);
  }

  getBankedRewards(amount: number | string) {
    return this.api.createRedemptionFromBankedCurrencyPunchh(amount);
  }

  getProfileFieldQuestions() {
    return this.api.getUserProfileFieldQuestions();
  }

  /**
   * Goes through the loyalty state service, whereas `getBankedRewards` calls the API client
   * directly with the same kind of amount.
   */
  createPunchhRedemptionFromBankedCurrency(amount: number | string) {
    return this.loyalty.createPunchhRedemptionFromBankedCurrency(amount);
  }

  fetchPunchhChallenges() {
    return this.loyalty.fetchPunchhChallenges();
  }

  private canAfford(reward: AnyReward, points: number): boolean {
    // A price of 0 counts as not for sale, whatever the balance. With a price of 100, 100 points
    // are enough and 99 are not.
    return this.isPurchasableReward(reward) && reward.getPrice() > 0 && points >= reward.getPrice();
  }
}
