import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PunchhApi } from '../../core/clients/loyalty-client';
import { loggable } from '../../core/http/without-tokens';
import type { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import type { WalletReward } from '../../core/providers/loyalty-provider';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { FoodComponent } from '../../widgets/food.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { injectStartOrder } from '../inject-start-order';
import { type RewardOffer, findRewardOffer, findScanRewardId } from './reward-offer';

export interface RewardDetailsData {
  reward: WalletReward;
  expirationFormattedDate?: string;
  scanReward: boolean;
}

const redeemableChannels = ['offline_only', 'all'];

/** A reward of the wallet, and the two ways to use it: at the counter, or in an order. */
@Component({
  selector: 'app-custom-reward-details',
  templateUrl: './custom-reward-details.component.html',
  styleUrl: './custom-reward-details.component.css',
  imports: [BusyDirective, ButtonComponent, FoodComponent, SheetCloseComponent, TranslatePipe],
})
export class CustomRewardDetailsComponent implements OnInit {
  readonly data = input.required<RewardDetailsData>();

  private readonly api = inject(PunchhApi);
  private readonly router = inject(Router);
  private readonly startOrder = injectStartOrder();

  protected readonly dismissModal = injectDismiss();
  protected readonly ButtonType = ButtonType;
  protected readonly loading = signal<Promise<void> | null>(null);
  /** Undefined until the offers have been read, so that a reward never shows in place of its redemption. */
  protected readonly offer = signal<RewardOffer | undefined>(undefined);
  protected readonly redeemedValue = computed(() => this.offer()?.reward.getRedeemedValue());
  protected readonly getRewardTitle = computed(() =>
    this.redeemedValue() ? `${this.redeemedValue()} Reward` : 'Reward',
  );
  protected readonly isRedeemable = computed(() =>
    redeemableChannels.includes(this.offer()?.discountChannel ?? ''),
  );

  ngOnInit(): void {
    this.loading.set(this.loadOffer());
  }

  protected async redeemRewardInStore(reward: WalletReward): Promise<void> {
    this.dismissModal();
    const offers = await this.readOffers();
    if (!offers) return;
    const queryParams = { selectedRewardId: findScanRewardId(reward, offers) };
    await this.router.navigate(['/account/scan-to-pay'], { queryParams });
  }

  protected redeemOnline(): void {
    this.startOrder();
    this.dismissModal();
  }

  private async loadOffer(): Promise<void> {
    const offers = await this.readOffers();
    if (offers) this.offer.set(findRewardOffer(this.data().reward, offers));
  }

  private readOffers(): Promise<PunchhReward[] | undefined> {
    return this.api.getPunchhUserOffers().catch((failure: unknown) => {
      console.error('The offers could not be read: ', loggable(failure));
      return undefined;
    });
  }
}
