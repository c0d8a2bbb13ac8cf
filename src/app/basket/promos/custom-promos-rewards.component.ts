/*
 * Lets the guest apply or remove a promo code, adding focus on failure and a tracking event on
 * removal to the base class's requests. It also follows the basket: once that holds a reward while
 * a promo error shows, the error and the coupon are cleared.
 */
import { Component, type ElementRef, viewChild } from '@angular/core';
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
    /* Scrolled to, it brings the message below it along */
    .btn {
      scroll-margin-bottom: 4rem;
    }
  `,
  imports: [IconComponent, ReactiveFormsModule, TranslatePipe],
})
export class CustomPromosRewardsComponent extends PromosRewardsBase {
  private readonly button = viewChild<ElementRef<HTMLElement>>('button');

  constructor() {
    super();
    showKeyboardBar();
    this.selectors.basket.pipe(takeUntilDestroyed()).subscribe((basket) => {
      if (!basket?.appliedrewards?.length || !this.promoError()) return;
      // Comes before the removal, so that a basket emitted meanwhile stops at the check above and
      // starts no second one.
      this.clearPromoError();
      void this.removeCoupon();
    });
  }

  /** A failure brings the page to the code, with its message. */
  override async applyTyped(): Promise<boolean> {
    const isDone = await super.applyTyped();
    if (!isDone) this.button()?.nativeElement.focus();
    return isDone;
  }

  override removeCoupon(): Promise<void> {
    // Read before the removal, which can take both values off the basket.
    const { discountlabel, discount } = this.basket() ?? {};
    // Sent before the outcome is known. A label "TEN" is reported as "promo code: TEN"; a missing
    // one gets no prefix.
    this.events.genericEvent(discountRemovedEvent(discountlabel && `promo code: ${discountlabel}`, discount));
    return super.removeCoupon();
  }
}
