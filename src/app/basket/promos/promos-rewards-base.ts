import { Directive, type OnInit, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, type FormGroup } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import { DiscountAddedEvent } from '../../core/models/events/events';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { injectOrderEnd } from '../../state/app/order-end';
import { EventStateActions } from '../../state/events/event-state-actions';
import { Alerts } from '../../widgets/alerts/alerts';
import { SingleRequest } from '../../widgets/busy/single-request';
import { BagService } from '../bag.service';
import { RewardSwitch, findAppliedReward } from './reward-switch';

/** Puts a promo code or a reward on the basket, and takes it off again. */
@Directive()
export abstract class PromosRewardsBase implements OnInit {
  protected readonly events = inject(EventStateActions);
  protected readonly selectors = inject(AppStateSelectors);
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly alerts = inject(Alerts);
  private readonly bagService = inject(BagService);

  readonly couponCodeInput = new FormControl('', { nonNullable: true });
  readonly promoError = signal<string | null>(null);
  readonly basket = toSignal(this.selectors.basket);
  protected readonly request = new SingleRequest();
  /** The change of the coupon that is under way, or the last one. */
  private change = Promise.resolve();
  /** The code that the guest knows to have failed, until the next try. */
  private failedCode?: string;

  private readonly isRemoving = signal(false);
  /** Gone as soon as the guest removes it, and back when that fails. */
  protected readonly coupon = computed(() => (this.isRemoving() ? undefined : this.basket()?.coupon));

  protected readonly hasReward = computed(() => !!this.basket()?.appliedrewards?.length);

  constructor() {
    injectOrderEnd().subscribe(() => {
      this.couponCodeInput.reset();
      this.clearPromoError();
      this.failedCode = undefined;
    });
  }

  ngOnInit(): void {
    void this.actions.getBasket();
  }

  async handleCoupon(event?: Event): Promise<void> {
    event?.preventDefault();
    await this.request.run(() => (this.change = this.coupon() ? this.removeCoupon() : this.applyPromoCode()));
  }

  /** Applies a code that was typed only. False when that fails; a guest who knows of the failure does without the code. */
  async applyTyped(): Promise<boolean> {
    if (this.isRemoving()) await this.change;
    const code = this.coupon() || this.hasReward() ? '' : this.typedCode;
    if (!code || code === this.failedCode) return true;
    await this.handleCoupon();
    await this.change;
    return !!this.coupon();
  }

  async applyPromoCode(): Promise<void> {
    this.clearPromoError();
    this.failedCode = undefined;
    const code = this.typedCode;
    if (!code) return this.askForCode();
    try {
      await this.actions.applyCoupon(code);
    } catch (failure) {
      this.failedCode = code;
      return this.showPromoError(this.bagService.describeFailure(failure));
    }
    // An order that loses the code, as in a move, must not send it again.
    this.couponCodeInput.reset();
    this.promoAppliedEvent();
  }

  async removeCoupon(): Promise<void> {
    this.isRemoving.set(true);
    this.couponCodeInput.reset();
    try {
      await this.actions.removeCoupon();
    } catch (failure) {
      this.bagService.showFailure(failure);
    }
    this.isRemoving.set(false);
  }

  clearPromoError(): void {
    this.promoError.set(null);
  }

  promoAppliedEvent(): void {
    const basket = this.basket();
    this.events.discountAdded(
      new DiscountAddedEvent({
        discount_event: 'promo_applied',
        discount_name: basket?.coupon?.couponcode,
        discount_amount: basket?.discount,
        loyalty_value: basket?.coupon?.description,
      }),
    );
  }

  private get typedCode(): string {
    return this.couponCodeInput.value.trim();
  }

  private askForCode(): void {
    if (!environment.alertCouponError)
      return this.promoError.set(this.translate.instant('Error.please_enter_coupon_code'));
    this.showPromoError('Error.enter_coupon_code', 'Common.Labels.Ok');
  }

  private showPromoError(message: string, button?: string): void {
    if (!environment.alertCouponError) return this.promoError.set(message);
    void this.alerts.ask({ title: 'Common.Labels.Error', description: message, button });
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly rewards = input<OloReward[]>();

  /** Its control `reward` holds the reward that is chosen in the host's list. */
  readonly rewardForm = input<FormGroup>();

  private readonly rewardSwitch = inject(RewardSwitch);

  async addReward(reward: OloReward): Promise<void> {
    await this.rewardSwitch.add(reward, /reward|one product/i);
  }

  async removeReward(reward: OloReward): Promise<void> {
    this.rewardForm()?.get('reward')?.setValue(null);
    await this.rewardSwitch.remove(reward);
  }

  handleRewardSelection(reward: OloReward): Promise<void> {
    return this.rewardSwitch.choose(reward, () => this.addReward(reward));
  }

  findReward(reward: OloReward): OloReward | undefined {
    return findAppliedReward(this.basket(), reward);
  }

  rewardIsApplied(reward: OloReward): boolean {
    return !!this.findReward(reward);
  }

  trackReward(_index: number, reward: OloReward) {
    return reward.getId();
  }
}
