import { Directive, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DashboardService } from '../../accounts/dashboard.service';
import type { LoyaltyPointsSummary } from '../../core/models/loyalty/loyalty';
import type { LoyaltyReward } from '../../core/models/loyalty/loyalty-reward';
import type { PurchasableReward } from '../../core/models/loyalty/purchasable-reward';
import { Tab } from '../../core/models/screen';
import { environment } from '../../core/settings/environment';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PageVisit } from '../../widgets/page/page-visit';
import { OrderLists } from './order-lists';
import { type PointsStanding, percentOfNextReward, standingOf } from './points-standing';
import { RecentOrdersBase } from './recent-orders-base';
import { RewardPurchase } from './reward-purchase';

/** The page-scoped services of the signed-in home, for the `providers` of the page. */
export const recentProviders = [PageVisit, OrderLists, RewardPurchase];

/** The signed-in home: the orders dashboard with the guest's points and rewards. */
@Directive()
export abstract class RecentBase extends RecentOrdersBase {
  private readonly stored = inject(AppStateSelectors);
  private readonly rewardRules = inject(DashboardService);

  private readonly wallet = toSignal(this.stored.walletRewards);

  readonly walletRewards = computed(() => this.sortRewards(this.wallet() ?? [], false));

  constructor() {
    super();
    this.tabs.set([
      new Tab('rewards', this.translate.instant('Common.Labels.your_rewards'), environment.isMobileApp),
      new Tab('recents', this.translate.instant('Common.Labels.Recents'), !environment.isMobileApp),
      new Tab('favorites', this.translate.instant('Common.Labels.Favorites'), false),
    ]);
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    // The orders show without the wallet; the rewards page reads it again.
    this.actions.getWalletRewards().catch(() => {});
  }

  /** Leaves the given list as it is. */
  sortRewards<T extends object>(rewards: T[], arePurchasable: boolean): T[] {
    return this.rewardRules.sortRewards([...rewards], arePurchasable);
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly purchase = inject(RewardPurchase);
  private readonly catalogue = toSignal(this.stored.purchasableRewards);

  readonly loyaltyInfo = toSignal(this.stored.loyaltyPoints);

  private readonly standing = linkedSignal<LoyaltyPointsSummary | null | undefined, PointsStanding>({
    source: this.loyaltyInfo,
    computation: (summary, previous) => standingOf(summary, previous?.value),
  });

  readonly loyaltyPoints = computed(() => this.standing().points);
  readonly loyaltyPointsDisplay = computed(() => this.standing().display);
  readonly tierPoints = computed(() => this.standing().tierPoints);
  readonly tierPercentage = computed(() => this.standing().tierPercentage);
  readonly purchasableRewards = computed(() => this.sortRewards(this.catalogue() ?? [], true));

  /** The price of the cheapest reward that the guest can't afford yet. */
  readonly nextReward = computed(() =>
    this.loyaltyInfo()
      ? this.rewardRules.punchhPointBalanceInfo([...this.purchasableRewards()]).nextLevel
      : null,
  );

  readonly nextRewardPercent = computed(() =>
    percentOfNextReward(this.loyaltyInfo()?.currentPoints, this.nextReward()),
  );
  readonly purchaseBusy = signal<Promise<unknown> | null>(null);

  /** For a layout that confirms a purchase in a notice of its own. */
  readonly isPopoverOpen = this.purchase.isPopoverOpen;

  openScanReward(reward: LoyaltyReward): Promise<void> {
    return this.purchase.showCode(reward, this.loyaltyPoints());
  }

  async openRewardDetails(reward: PurchasableReward): Promise<void> {
    if (await this.purchase.offer(reward, this.loyaltyPoints())) await this.purchaseReward(reward);
  }

  /** Goes on when the guest leaves the page. */
  async purchaseReward(reward: PurchasableReward): Promise<void> {
    const purchase = this.actions.purchaseReward(reward);
    this.purchaseBusy.set(purchase);
    await purchase.then(
      (redemption) => this.alertPurchaseResponse(redemption, false),
      (failure) => this.alertPurchaseResponse(failure, true),
    );
  }

  alertPurchaseResponse(result: unknown, failed: boolean): void {
    if (failed) this.purchase.reportFailure(result);
    else this.purchase.reportSuccess(result as LoyaltyReward, this.loyaltyPoints());
    this.utilService.scrollElementIntoView(this.content(), 'walletSection', 'recentPage');
  }

  presentPopover(event: Event | null): Promise<void> {
    return this.purchase.presentPopover(event);
  }
}
