/*
 * Matches a wallet reward with the guest's offers and derives from the match how it can be used.
 * `ngOnInit` starts the read, and `offer` holds the result, from which the title, the channel
 * check and the scannable reward are computed. Until then, and after a failed read, the title is
 * the plain "Reward", the channel check is false and nothing can be scanned. Using it at the
 * counter closes the sheet and leads to the scan page; using it online starts an order.
 */
import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PunchhApi } from '../../core/clients/loyalty-client';
import { loggable } from '../../core/http/without-tokens';
import { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import type { WalletReward } from '../../core/providers/loyalty-provider';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { FoodComponent } from '../../widgets/food.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { injectStartOrder } from '../inject-start-order';
import { type RewardOffer, findRewardOffer } from './reward-offer';

export interface RewardDetailsData {
  reward: WalletReward;
  /**
   * Left undefined by the wallet card when the reward has no readable expiry.
   */
  expirationFormattedDate?: string;
  scanReward: boolean;
}

/**
 * Other channels, and the empty string that stands for an unknown one, make `isRedeemable` false.
 */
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
  /**
   * Holds the promise itself and not a flag, so that whoever reads the signal can wait for the
   * load to end.
   */
  protected readonly loading = signal<Promise<void> | null>(null);
  /** Undefined until the offers have been read, so that a reward never shows in place of its redemption. */
  protected readonly offer = signal<RewardOffer | undefined>(undefined);
  protected readonly redeemedValue = computed(() => this.offer()?.reward.getRedeemedValue());
  /**
   * A redeemed value of "$5" reads "$5 Reward". An empty or missing value leaves the bare word.
   */
  protected readonly getRewardTitle = computed(() =>
    this.redeemedValue() ? `${this.redeemedValue()} Reward` : 'Reward',
  );
  protected readonly isRedeemable = computed(() =>
    redeemableChannels.includes(this.offer()?.discountChannel ?? ''),
  );

  /** A scan code carries no reward that has a code of its own already. */
  protected readonly scannableReward = computed(() => {
    const reward = this.offer()?.reward;
    return reward instanceof PunchhReward ? reward : null;
  });

  ngOnInit(): void {
    // The required input `data` cannot be read before it is set, so the load starts here and not
    // in a field initializer.
    this.loading.set(this.loadOffer());
  }

  protected async redeemRewardInStore({ reward_id }: PunchhReward): Promise<void> {
    // The sheet is told to close before the route changes. The scan page then learns from the
    // query parameter which reward to preselect, so just the id travels.
    this.dismissModal();
    await this.router.navigate(['/account/scan-to-pay'], { queryParams: { selectedRewardId: reward_id } });
  }

  protected redeemOnline(): void {
    this.startOrder();
    this.dismissModal();
  }

  private async loadOffer(): Promise<void> {
    try {
      this.offer.set(findRewardOffer(this.data().reward, await this.api.getPunchhUserOffers()));
    } catch (failure) {
      // The guest sees no error message from here; `offer` simply stays undefined. Catching the
      // failure also keeps the promise in `loading` from rejecting.
      console.error('The offers could not be read: ', loggable(failure));
    }
  }
}
