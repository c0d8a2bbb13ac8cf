import { Component, computed } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { showKeyboardBar } from '../../native/screen/keyboard';
import { IconComponent } from '../../widgets/icon.component';
import { discountRemovedEvent } from './discount-removed';
import { PromosRewardsBase } from './promos-rewards-base';

/** The box for a promo code. The bag shows the rewards itself. */
@Component({
  selector: 'app-custom-promos-rewards',
  templateUrl: './custom-promos-rewards.component.html',
  styles: `
    form {
      display: grid;
      gap: var(--space-8);
    }
  `,
  imports: [IconComponent, ReactiveFormsModule, TranslatePipe],
})
export class CustomPromosRewardsComponent extends PromosRewardsBase {
  protected readonly hasReward = computed(() => !!this.basket()?.appliedrewards?.length);

  constructor() {
    super();
    showKeyboardBar();
    this.selectors.basket.pipe(takeUntilDestroyed()).subscribe((basket) => {
      if (!basket?.appliedrewards?.length || !this.promoError()) return;
      this.clearPromoError();
      void this.removeCoupon();
    });
  }

  override removeCoupon(): Promise<void> {
    const { discountlabel, discount } = this.basket() ?? {};
    this.events.genericEvent(discountRemovedEvent(discountlabel && `promo code: ${discountlabel}`, discount));
    return super.removeCoupon();
  }
}
