/*
 * Presents a signed-in member's standing and deals from data that its parent passes in. The
 * component keeps no copy of the wallet: `walletRewards` is derived from the list's entries, and a
 * retry asks that same list to load again, after which the cards follow from the signals. Presses
 * on the info dialog run through `opening`, so the event and the sheet belong to one guarded step.
 */
import { Component, ElementRef, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { PunchhUser } from '../../core/models/loyalty/loyalty';
import type { WalletReward } from '../../core/providers/loyalty-provider';
import { EventStateActions } from '../../state/events/event-state-actions';
import { AnimationComponent } from '../../widgets/animation.component';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { injectFocusRestorer } from '../../widgets/page/focus-restorer';
import type { GuestList } from '../../widgets/page/guest-list';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { CustomRewardsInfoComponent } from '../explainer/custom-rewards-info.component';
import { injectStartOrder } from '../inject-start-order';
import { promotionEvent } from '../promotion-event';
import { CustomRewardCardComponent } from '../reward-card/custom-reward-card.component';
import { CustomLoyaltyProgressComponent } from '../standing/custom-loyalty-progress.component';
import { CustomMemberBannerComponent } from '../standing/custom-member-banner.component';
import { sortRewards } from './sort-rewards';

/** A member's points and current deals, which the rewards page reads. */
@Component({
  selector: 'app-custom-rewards-auth',
  templateUrl: './custom-rewards-auth.component.html',
  styleUrl: './custom-rewards-auth.component.css',
  host: { class: 'c-rewards' },
  imports: [
    AnimationComponent,
    ButtonComponent,
    CustomLoyaltyProgressComponent,
    CustomMemberBannerComponent,
    CustomRewardCardComponent,
    RetryNoticeComponent,
    RouterLink,
    TranslatePipe,
  ],
})
export class CustomRewardsAuthComponent {
  readonly auth = input.required<PunchhUser>();
  /**
   * The list is shared with whoever passes it in, so a `load` from here also changes what they
   * see.
   */
  readonly wallet = input.required<GuestList<WalletReward>>();

  private readonly events = inject(EventStateActions);
  private readonly sheets = inject(Sheets);
  /**
   * Limits the search for the next focus target to this component's own elements.
   */
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly restoreFocus = injectFocusRestorer();
  /** A double press opens one dialog. */
  private readonly opening = new SingleRequest();

  protected readonly ButtonType = ButtonType;
  /**
   * Sorted again when the entries change. The clock is not a signal, so the passing of time alone
   * does not trigger it, and the order reflects the moment of the last computation.
   */
  protected readonly walletRewards = computed(() => sortRewards(this.wallet().entries(), Date.now()));

  protected readonly redeemOnline = injectStartOrder();

  /** The button goes with the notice, so the focus moves on to what takes its place. */
  protected readonly retry = async (): Promise<void> => {
    // The load has to finish first, because the element that should receive the focus may not be
    // rendered before that.
    await this.wallet().load();
    // Passed as a function, so that the look-up happens when the restorer calls it and not against
    // the page as it is now. It gives null when no section has a button.
    await this.restoreFocus(() => this.host.querySelector<HTMLElement>('section .btn'));
  };

  protected async openOrbelloModal(): Promise<void> {
    await this.opening.run(() => {
      // Reported within the guarded call, so a double press does not report the view twice.
      this.events.genericEvent(promotionEvent('promotionView', 'test'));
      // Returning the sheet's promise keeps `opening` occupied until it settles. Without the
      // `return`, the guard would end at once and a second press could open another sheet.
      return this.sheets.open(CustomRewardsInfoComponent, { cssClass: 'orbello-info' }, sheetOf(0.75));
    });
  }
}
