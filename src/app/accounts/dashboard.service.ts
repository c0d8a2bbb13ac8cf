import { DOCUMENT, Injectable, inject } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { injectPart } from '../core/load-part';
import { filterDuplicateAddresses } from '../core/models/account/saved-address';
import { sameId } from '../core/models/ids';
import type { PurchasableReward } from '../core/models/loyalty/purchasable-reward';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { getNow } from '../core/time/store-time';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';
import { Alerts } from '../widgets/alerts/alerts';
import { withDateSlashes } from './forms/date-slashes';

/** What the rewards of the loyalty programmes are ordered by. */
interface RewardRank {
  price?: number;
  expiration_date?: string;
  points_required_to_redeem?: number;
  getPrice?(): number;
}

/** Small behaviours that the account pages, the signed-in home and the finder share. */
@Injectable({ providedIn: 'root' })
export class DashboardService {
  readonly filterDuplicateAddresses = filterDuplicateAddresses;

  private readonly translate = inject(TranslateService);

  getGreeting({ hour } = getNow()): string {
    if (hour < 12) return this.translate.instant('Common.Greeting.morning');
    return this.translate.instant(hour < 20 ? 'Common.Greeting.afternoon' : 'Common.Greeting.evening');
  }

  /** "2025-12" gives "12/25". */
  formatExpiration(expiration: string): string {
    return `${expiration.slice(-2)}/${expiration.slice(2, 5)}`.replace('-', '');
  }

  reformatBday(keyUp: KeyboardEvent, form: FormGroup): void {
    this.reformatDate(keyUp, form, 'birthday');
  }

  /** Adds the slashes of "MM/DD/YYYY" while the guest types. Corrections within the text are left alone. */
  reformatDate(keyUp: KeyboardEvent, form: FormGroup, controlName: string, isMonthAndDay = false): void {
    const { value, selectionStart } = keyUp.target as HTMLInputElement;
    if (keyUp.key === 'Backspace' || (selectionStart ?? value.length) < value.length) return;
    const text = withDateSlashes(value, isMonthAndDay);
    if (text !== value) form.controls[controlName].setValue(text);
  }

  /** Sorts in place, in the order of the loyalty programme in use. */
  sortRewards<T extends object>(rewards: (T & RewardRank)[], arePurchasable: boolean): T[] {
    const sortBy = (rank: (reward: RewardRank) => number | undefined) =>
      rewards.sort((a, b) => (rank(a) ?? 0) - (rank(b) ?? 0));
    if (environment.sessionm) {
      return sortBy(({ price, expiration_date = '' }) =>
        arePurchasable ? price : Date.parse(expiration_date),
      );
    }
    if (!environment.punchh || !arePurchasable) return rewards;
    return sortBy((reward) => reward.points_required_to_redeem).filter((reward) => reward.getPrice?.());
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly router = inject(Router);
  private readonly alerts = inject(Alerts);
  private readonly window = inject(DOCUMENT).defaultView;
  private readonly azureGuard = injectPart(
    () => import('./azure/azure-guard.service'),
    (part) => part.AzureGuardService,
  );

  async handleOnLogout(): Promise<void> {
    if (!(await this.alerts.confirmSignOut())) return;
    // The device has forgotten the guest even when renewing the basket fails afterwards.
    await this.actions.userLoggedOut().catch(() => {});
    if (environment.azure) (await this.azureGuard()).logout();
    else await this.router.navigateByUrl(this.appState.redirect || '/');
  }

  /** Asks before it opens `address`, or else the clicked link, in a new window. */
  async externalSite(click: Event, address?: string): Promise<void> {
    click.preventDefault();
    const target = address || (click.target as Element).closest('a')?.href;
    const isConfirmed = await this.alerts.confirm({
      title: 'Alert_Action.open_external_site.title',
      description: 'Alert_Action.open_external_site.description',
      button: 'Alert_Action.open_external_site.buttonLabel',
      closeButton: 'Alert_Action.open_external_site.closeButton',
    });
    if (isConfirmed && target) this.window?.open(target, '_blank', 'noopener');
  }

  checkRewardViewed(reward: Pick<PurchasableReward, 'getPurchaseId'>): boolean {
    const { viewedRewards } = this.appState;
    return Array.isArray(viewedRewards) && viewedRewards.includes(reward.getPurchaseId());
  }

  checkChallengeTabViewed(): boolean {
    return !!this.appState.viewedChallengeTab;
  }

  /** Whether a restaurant wears the heart of the signed-in guest. */
  setHeartForFavoriteLocation(store?: Restaurant | null, favorites?: Restaurant[] | null): boolean {
    const { authentication } = this.appState;
    return Boolean(store && authentication && favorites?.some(({ id }) => sameId(id, store.id)));
  }

  /** A favourite that comes from the loyalty profile can't be changed at the ordering backend. */
  canEditFavoriteLocation(store?: Restaurant | null, favorites?: Restaurant[] | null): boolean {
    if (!store || !this.appState.authentication) return true;
    return !favorites?.find(({ id }) => sameId(id, store.id))?.externalFavorite;
  }

  /** The guest's points, and the price of the cheapest reward that they don't buy yet. */
  punchhPointBalanceInfo(rewards: PurchasableReward[]): {
    userBalance: number | null;
    nextLevel: number | null;
  } {
    const userBalance = this.appState.loyaltyPoints?.currentPoints ?? null;
    const next = userBalance
      ? this.sortRewards(rewards, true).find((reward) => reward.points_required_to_redeem > userBalance)
      : undefined;
    return { userBalance, nextLevel: next?.points_required_to_redeem ?? null };
  }

  private get appState() {
    return this.store.getValue().appState;
  }
}
