/*
 * Shows one deal of the wallet and reports to the event state when it appears and when its details
 * are opened. The reward itself lives in the `reward` model of `RewardCardBase`. A press goes
 * through `openModal`, which guards against double presses and turns a failure into an alert, to
 * `openCustomRewardModal`, which reports the view and opens the sheet.
 */
import { Component, type OnInit, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { WalletReward } from '../../core/providers/loyalty-provider';
import { environment } from '../../core/settings/environment';
import { EventStateActions } from '../../state/events/event-state-actions';
import { Alerts } from '../../widgets/alerts/alerts';
import { SingleRequest } from '../../widgets/busy/single-request';
import { FoodComponent } from '../../widgets/food.component';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { promotionEvent } from '../promotion-event';
import {
  CustomRewardDetailsComponent,
  type RewardDetailsData,
} from '../reward-details/custom-reward-details.component';
import { formatExpiry } from './format-expiry';
import { RewardCardBase } from './reward-card-base';

/** A deal of the wallet, with the way to its details. */
@Component({
  selector: 'app-custom-reward-card',
  templateUrl: './custom-reward-card.component.html',
  styleUrl: './custom-reward-card.component.css',
  imports: [FoodComponent, TranslatePipe],
})
export class CustomRewardCardComponent extends RewardCardBase implements OnInit {
  private readonly events = inject(EventStateActions);
  private readonly sheets = inject(Sheets);
  private readonly alerts = inject(Alerts);
  /** A double press opens one dialog. */
  private readonly opening = new SingleRequest();

  protected readonly emptyRewardImage = environment.emptyRewardImage;
  /**
   * Follows the `reward` model. It is undefined without a reward, and also when the expiry cannot
   * be read as a date.
   */
  protected readonly expirationFormattedDate = computed(() =>
    formatExpiry(this.reward()?.getExpirationDate()),
  );

  ngOnInit(): void {
    // Inputs are not set yet in the constructor, so the reward is read here. The hook runs once,
    // so a reward that changes later reports no second impression.
    const reward = this.reward();
    if (reward) this.events.genericEvent(promotionEvent('promotionImpression', reward));
  }

  protected openModal(reward: WalletReward): void {
    // The template's handler does not wait for this promise, so a rejection is caught here instead
    // of going unhandled.
    this.opening.run(() => this.openCustomRewardModal(reward)).catch(() => this.alertTooManyOffers());
  }

  private async openCustomRewardModal(reward: WalletReward): Promise<void> {
    // Reported inside the guarded call, so a double press counts as one view.
    this.events.genericEvent(promotionEvent('promotionView', reward));
    const data: RewardDetailsData = {
      reward,
      expirationFormattedDate: this.expirationFormattedDate(),
      scanReward: true,
    };
    // Awaiting the sheet keeps `opening` occupied until the sheet's promise settles; without it a
    // second press could open another one.
    await this.sheets.open(
      CustomRewardDetailsComponent,
      { cssClass: 'scan-reward-detail', componentProps: { data } },
      sheetOf(0.85),
    );
  }

  private alertTooManyOffers(): void {
    void this.alerts.ask({
      title: 'Alert_Action.punchh_too_many_attempts.title',
      subTitle: 'Alert_Action.punchh_too_many_attempts.subtitle',
      description: 'Alert_Action.punchh_too_many_attempts.description',
      button: 'Alert_Action.punchh_too_many_attempts.button_label',
    });
  }
}
