/*
 * Shows one promotional card, whose content depends on whether the parent passes a reward. With
 * one, the name, description and picture come from it and the link leads to the rewards; without
 * one, fixed translated texts lead to a new order. The host's class and background follow the same
 * input, so card and picture change together.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { LoyaltyReward } from '../../core/models/loyalty/loyalty-reward';
import { IconComponent } from '../../widgets/icon.component';

/** Features a reward of the wallet or, without one, the brand's standing promotion. */
@Component({
  selector: 'app-custom-offer-card',
  imports: [IconComponent, RouterLink, TranslatePipe],
  template: `
    @if (reward(); as reward) {
      @let expires = reward.expiring_at_tz;
      <span class="tag tag--label">
        <svg [type]="expires ? 'clock-fill-16' : 'flame'"></svg>
        {{ (expires ? 'Common.Labels.limited_time_offer' : 'My_Orders.new_offer') | translate }}
      </span>
      <h2 class="heading">{{ reward.getName() }}</h2>
      <p>{{ reward.getDescription() }}</p>
      <a class="btn btn--primary" routerLink="/rewards">{{ 'Common.Labels.learn_more' | translate }}</a>
    } @else {
      <span class="tag tag--label">
        <svg type="flame"></svg>
        {{ 'Common.Labels.limited_promotion' | translate }}
      </span>
      <h2 class="heading">{{ 'Loyalty.Lto.empty_state.title' | translate }}</h2>
      <p>{{ 'Loyalty.Lto.empty_state.description' | translate }}</p>
      <a class="btn btn--primary" routerLink="/order">{{ 'Common.Labels.Start_Order' | translate }}</a>
    }
  `,
  host: {
    class: 'c-recent__lto',
    '[class.empty-state]': '!reward()',
    '[style.background-image]': '"url(" + (reward()?.getImageUri() || promotionImage) + ")"',
  },
})
export class CustomOfferCardComponent {
  /**
   * The type adds the expiry because the template reads it: a missing, null or empty one gives the
   * "new offer" tag, any other the tag of a limited time.
   */
  readonly reward = input<LoyaltyReward & { expiring_at_tz?: string | null }>();

  /**
   * Also stands in for a reward whose image address is empty.
   */
  protected readonly promotionImage = 'assets/images/food/gift.webp';
}
