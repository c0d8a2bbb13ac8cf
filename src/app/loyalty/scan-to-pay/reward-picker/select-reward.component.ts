/*
 * Shows the rewards that can be picked as cards and keeps one applied choice until the dialog
 * closes. Opening the picker asks for a fresh profile, and each profile that the store emits has
 * the list read again. A choice changes only a local signal, and the caller learns of it when the
 * dialog is dismissed with it. The cards are derived from both the rewards and the choice, so a
 * change to either rebuilds them.
 */
import { Component, type OnInit, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { PunchhReward } from '../../../core/models/loyalty/punchh-reward';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { PunchhLoyaltyService } from '../../../state/loyalty/punchh-loyalty.service';
import { RetryNoticeComponent } from '../../../widgets/busy/retry-notice.component';
import { ButtonComponent } from '../../../widgets/button/button.component';
import { DishComponent } from '../../../widgets/dish.component';
import { FoodComponent } from '../../../widgets/food.component';
import { IconComponent } from '../../../widgets/icon.component';
import { injectGuestList } from '../../../widgets/page/guest-list';
import { injectDismiss } from '../../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../../widgets/sheets/sheet-close.component';
import { formatExpiry } from '../../reward-card/format-expiry';
import { type ScanReward, ScanRewards, isSameReward } from '../scan-rewards';

/** Picks the one reward that a scan code carries. Closes with that reward, with null for none, or without a result. */
@Component({
  selector: 'app-select-reward',
  templateUrl: './select-reward.component.html',
  styleUrl: './select-reward.component.css',
  imports: [
    ButtonComponent,
    DishComponent,
    FoodComponent,
    IconComponent,
    RetryNoticeComponent,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class SelectRewardComponent implements OnInit {
  readonly selectedReward = input<ScanReward | null>(null);

  private readonly scanRewards = inject(ScanRewards);
  private readonly loyalty = inject(PunchhLoyaltyService);
  /**
   * Follows the input but can be changed locally; a new input value replaces the local choice.
   */
  private readonly appliedReward = linkedSignal(() => this.selectedReward());
  private readonly rewards = signal<ScanReward[]>([]);
  protected readonly list = injectGuestList(this.rewards, () => this.readRewards());

  protected readonly dismissModal = injectDismiss();
  protected readonly cards = computed(() => this.rewards().map((reward) => this.toCard(reward)));

  constructor() {
    inject(AppStateSelectors)
      .punchhUser.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => void this.list.load());
  }

  ngOnInit(): void {
    // Without a fresh profile the list is built from the stored one.
    this.loyalty.getLoyaltyProfile().catch(() => {});
  }

  /** Applies a reward, or removes the applied one. */
  protected selectReward(reward: ScanReward): void {
    // With a reward applied, a press clears it whichever reward is passed in. Changing from one
    // reward to another therefore takes two steps: remove, then apply.
    this.appliedReward.update((applied) => (applied ? null : reward));
  }

  protected continue(): void {
    this.dismissModal(this.appliedReward());
  }

  private async readRewards(): Promise<void> {
    // The rewards already on hand are passed along, so a failed read gives them back instead of a
    // shorter list.
    const { rewards, isComplete } = await this.scanRewards.load(this.rewards());
    // Set before the error is thrown, so that a partial result still appears. If the wallet
    // answers and the balance doesn't on a first read, the wallet's rewards are shown and the list
    // still learns of the failure.
    this.rewards.set(rewards);
    if (!isComplete) throw new Error('The rewards could not be read.');
  }

  private toCard(reward: ScanReward) {
    // A scan reward has one of two shapes, so whatever isn't a PunchhReward is the banked dollars.
    // At most one such entry is in the list, which lets it have a fixed id.
    const isBanked = !(reward instanceof PunchhReward);
    const expiry = isBanked ? reward.banked_currency_expiring_on : reward.getExpirationDate();
    const isApplied = isSameReward(reward, this.appliedReward());
    return {
      reward,
      id: isBanked ? 'banked' : reward.getId(),
      name: this.scanRewards.getName(reward),
      image: isBanked ? null : reward.getImageUri(),
      expiry: formatExpiry(expiry),
      isBanked,
      isApplied,
      isDisabled: !!this.appliedReward() && !isApplied,
    };
  }
}
