/*
 * Turns the rewards of `BagRewards` into the cards of a carousel and works out where that carousel
 * opens. The cards are computed from the reward list and the basket, so a change in either
 * rebuilds them, and with them the opening slide. Nothing here applies or removes a reward: a
 * press only leaves through `chosen`, and the parent decides what follows.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { CarouselDirective, CarouselSlideDirective } from '../../../widgets/carousel/carousel.directive';
import { PagerComponent } from '../../../widgets/carousel/pager.component';
import { FoodComponent } from '../../../widgets/food.component';
import { IconComponent } from '../../../widgets/icon.component';
import { BagContent } from '../bag-content';
import { BagRewards } from './bag-rewards';
import { formatExpiry, getRewardTitle } from './reward-texts';

@Component({
  selector: 'app-custom-reward-list',
  templateUrl: './custom-reward-list.component.html',
  styleUrl: './custom-reward-list.component.css',
  imports: [
    CarouselDirective,
    CarouselSlideDirective,
    FoodComponent,
    IconComponent,
    NgTemplateOutlet,
    PagerComponent,
    TranslatePipe,
  ],
})
export class CustomRewardListComponent {
  /** The button of a card was pressed. */
  readonly chosen = output<OloReward>();

  private readonly bagRewards = inject(BagRewards);
  private readonly content = inject(BagContent);

  protected readonly perView = 2;
  /** It opens at the applied reward, whose button is the only one that works then. */
  protected readonly rewardsConfig = computed<SwiperOptions>(() => {
    // Gives -1 when no reward is applied, which is below `perView` and so opens at slide 0. With
    // two slides in view, an applied reward at index 0 or 1 shows from slide 0 as well, while one
    // at index 3 opens at 3.
    const applied = this.cards().findIndex(({ isApplied }) => isApplied);
    return {
      slidesPerView: this.perView,
      spaceBetween: 10,
      initialSlide: applied < this.perView ? 0 : applied,
    };
  });
  /**
   * A coupon on the basket disables the button of every card, the applied one included.
   */
  protected readonly hasCoupon = computed(() => !!this.content.basket()?.coupon);

  /**
   * An expiry such as "20260131 23:59" becomes "01/31/2026"; one that `arrangeRewards` has already
   * put in that form passes through `formatExpiry` unchanged, and a missing one stays empty.
   * `isRewardDisabled` compares objects by identity, so it must be given the very objects of
   * `rewards()`, not copies.
   */
  protected readonly cards = computed(() =>
    this.bagRewards.rewards().map((reward) => ({
      reward,
      title: getRewardTitle(reward),
      expiry: reward.expirationdate && formatExpiry(reward.expirationdate),
      isApplied: this.bagRewards.rewardIsApplied(reward),
      isDisabled: this.hasCoupon() || this.bagRewards.isRewardDisabled(reward),
    })),
  );

  /**
   * The position stands in for a reward without an id.
   */
  protected trackReward(index: number, reward: OloReward) {
    return reward.getId() ?? index;
  }
}
