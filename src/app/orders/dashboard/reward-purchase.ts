/*
 * Puts up the dialogs around a reward and chooses the form of the success message from the
 * environment settings. `offer` and `showCode` first arrange for their dialog to close when the
 * page visit ends, then open it through `PunchhService`. The two reports return at once and don't
 * wait for their dialogs. `isPopoverOpen` is the one piece of state, for a popover that a template
 * shows itself.
 */
import { Injectable, inject, signal } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { failureText } from '../../core/http/failure-text';
import { loggable } from '../../core/http/without-tokens';
import type { LoyaltyReward } from '../../core/models/loyalty/loyalty-reward';
import type { PurchasableReward } from '../../core/models/loyalty/purchasable-reward';
import { environment } from '../../core/settings/environment';
import { PunchhService } from '../../loyalty/punchh.service';
import { Alerts } from '../../widgets/alerts/alerts';
import { PageVisit } from '../../widgets/page/page-visit';
import { PopoverService } from '../../widgets/popover/popover.service';

/** The dialogs around a reward that is bought on the signed-in home. */
@Injectable()
export class RewardPurchase {
  // The platform's interface: nothing in this app uses what follows.

  private readonly alerts = inject(Alerts);
  private readonly dialogs = inject(ModalController);
  private readonly visit = inject(PageVisit);
  private readonly punchhService = inject(PunchhService);
  private readonly popoverService = inject(PopoverService);

  readonly isPopoverOpen = signal(false);

  /** True when the guest wants to buy the reward. */
  offer(reward: PurchasableReward, points: number): Promise<boolean> {
    // Registered before the dialog opens, so that leaving the page closes it even while the guest
    // is still deciding.
    this.closeOnLeaving('redeem-reward');
    return this.punchhService.openRewardDetails(reward, points);
  }

  showCode(reward: LoyaltyReward, points: number): Promise<void> {
    this.closeOnLeaving('scan-reward-detail');
    return this.punchhService.openScanReward(reward, points);
  }

  /**
   * The settings count in this order: the modal, then no popover at all, which shows the code,
   * then Ionic's popover, then the inline one. With the modal off, `showRewardSuccessPopover` on
   * and `useIonPopover` off, the signal is set.
   */
  reportSuccess(redemption: LoyaltyReward & { offer_details?: { title?: string } }, points: number): void {
    if (environment.showRewardSuccessInModal) {
      // Only a missing title falls back on the reward's name. A title of "Free Latte" reads "Free
      // Latte!".
      const name = redemption.offer_details?.title ?? redemption.getName();
      void this.alerts.ask({
        title: 'Common.Labels.Redeemed',
        description: `${name}!`,
        button: 'Common.Labels.Thanks_Exclamation',
      });
    } else if (!environment.showRewardSuccessPopover) {
      void this.showCode(redemption, points);
    } else if (environment.useIonPopover) {
      void this.presentPopover(null);
    } else {
      this.isPopoverOpen.set(true);
      // The constant stands below the class, which works because it is read only when this method
      // runs.
      setTimeout(() => this.isPopoverOpen.set(false), inlinePopoverDuration);
    }
  }

  reportFailure(failure: unknown): void {
    console.error(loggable(failure));
    // The empty object lets a failure of null or undefined be taken apart without throwing.
    const { error } = (failure ?? {}) as { error?: unknown };
    // A list such as ["Expired", "Try again"] becomes "Expired.  Try again.  "; anything else is
    // left to `failureText`.
    const text = Array.isArray(error) ? error.map((line) => `${line}.  `).join('') : failureText(failure);
    void this.alerts.ask({ title: 'Error.something_wrong', description: text, button: 'Common.Labels.Ok' });
  }

  presentPopover(event: Event | null): Promise<void> {
    return this.popoverService.presentPopover(event, 'Reward Redeemed', 'You redeemed a reward.');
  }

  /** Any other dialog stays: it may be an alert that is meant for the next page. */
  private closeOnLeaving(cssClass: string): void {
    const close = async () => {
      // Looked up when the visit ends, not when the dialog is asked for, since another one may lie
      // on top by then.
      const top = await this.dialogs.getTop();
      if (top?.classList.contains(cssClass)) await top.dismiss();
    };
    if (this.visit.isActive()) this.visit.onEnd(() => void close());
  }
}

// The platform's interface: nothing in this app uses what follows.

/** In milliseconds. */
const inlinePopoverDuration = 4000;
