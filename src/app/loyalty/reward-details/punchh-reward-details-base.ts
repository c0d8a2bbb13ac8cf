import { Directive, computed, inject, input, signal } from '@angular/core';
import type { LoyaltyReward } from '../../core/models/loyalty/loyalty-reward';
import type { PurchasableReward } from '../../core/models/loyalty/purchasable-reward';
import { Tab } from '../../core/models/screen';
import { environment } from '../../core/settings/environment';
import { RootStore } from '../../state/root-state';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';

export type AnyReward = LoyaltyReward | PurchasableReward;

// The platform's interface: nothing in this app uses what follows.

export interface RewardDialogData {
  reward: AnyReward;
  /** Whether the reward can be bought, and the guest has the points for it. */
  isUnblocked: boolean;
  /** True for the dialog with a code for the restaurant, false for the one that offers a purchase. */
  scanReward: boolean;
}

/** Half of a flip: the card is seen edge-on, and its other face takes over. */
const faceChangeMs = 300;

/** A dialog about one reward, on a card with two faces. It closes with true when the guest wants the reward. */
@Directive()
export abstract class PunchhRewardDetailsBase {
  readonly data = input<RewardDialogData>();
  readonly scanRewardAppTab = input(false);

  private readonly dismiss = injectDismiss();

  readonly environment = environment;
  readonly isUnlocked = computed(() => this.data()?.isUnblocked ?? false);
  readonly reward = computed(() => this.data()?.reward);
  readonly scanReward = computed(() => this.data()?.scanReward);
  /** The points as they were when the dialog opened. */
  readonly loyaltyData = inject(RootStore).getValue().appState.loyaltyPoints;
  readonly flipCard = signal(false);
  readonly wasFlipped = signal(false);
  readonly finePrintTabs = [
    new Tab('offer-details', 'Offer Details', true),
    new Tab('terms', 'Terms & Conditions', false),
  ];
  readonly selectedFinePrintTab = signal('offer-details');

  /** A dialog with content supplies the picture. */
  getRewardImage(): string | null {
    return null;
  }

  redeemReward(): void {
    this.dismiss(true);
  }

  dismissModal(result: unknown = null): void {
    this.dismiss(result);
  }

  flipTheCard(): void {
    this.flipCard.update((isFlipped) => !isFlipped);
    setTimeout(() => this.wasFlipped.set(this.flipCard()), faceChangeMs);
  }

  switchTab(id: string): void {
    this.selectedFinePrintTab.set(id);
  }

  /** The points that the guest still lacks; NaN while the guest's points are unknown. */
  getPointsTil(reward: PurchasableReward): number {
    return reward.getPrice() - (this.loyaltyData?.currentPoints ?? NaN);
  }
}
