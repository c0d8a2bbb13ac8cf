/*
 * Completes the shared bag logic of `BagBase` with this page's view, dialogs and messages. A press
 * on checkout first sends a tip or code that was only typed, then asks how and when the order
 * comes, and finally validates the basket. Each step can end the way early, and a guest who has
 * left while something was being applied isn't asked further. Refusals come back through
 * `notifyBasketInvalid`, where a total below the delivery minimum gets its own question.
 */
import { Component, type ElementRef, computed, inject, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import type { Category } from '../../core/models/menu/category';
import { ModalOptions } from '../../core/models/screen';
import { menuRoute } from '../../core/ordering/menu-route';
import { HandoffAvailabilityService } from '../../open-order/order-type/handoff/handoff-availability.service';
import { OrderTypeViews } from '../../open-order/order-type/order-type-views';
import type { FirstStep } from '../../open-order/order-type/shared-component.service';
import { Alerts } from '../../widgets/alerts/alerts';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CostRowsComponent } from '../../widgets/cost-rows.component';
import { DishComponent } from '../../widgets/dish.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { IconComponent } from '../../widgets/icon.component';
import { OrderTotalComponent } from '../../widgets/order-total.component';
import { focusIfLost } from '../../widgets/page/focus-if-lost';
import { watchLeaving } from '../../widgets/page/watch-leaving';
import { sheetOf } from '../../widgets/sheets/sheets';
import { CustomBasketCardComponent } from '../basket-card/custom-basket-card.component';
import { UtensilsComponent } from '../basket-card/custom-utensils.component';
import { CustomPromosRewardsComponent } from '../promos/custom-promos-rewards.component';
import { discountRemovedEvent } from '../promos/discount-removed';
import { CustomTipComponent } from '../tips/custom-tip.component';
import { TipService } from '../tips/tip.service';
import { BagBase, bagProviders } from './bag-base';
import { BelowDeliveryMinimum } from './checkout-gate';
import { CustomCrossSellsComponent } from './cross-sells/custom-cross-sells.component';
import { CustomRewardListComponent } from './rewards/custom-reward-list.component';
import { CustomOrderFactsComponent } from './summary/custom-order-facts.component';
import { summaryLines } from './summary/summary-lines';

/**
 * Providers at the component give each page instance its own services, which the components in its
 * template share.
 */
@Component({
  selector: 'app-custom-bag',
  templateUrl: './custom-bag.component.html',
  styleUrl: './custom-bag.component.css',
  providers: bagProviders,
  imports: [
    BusyDirective,
    ButtonComponent,
    CostRowsComponent,
    OrderTotalComponent,
    CustomBasketCardComponent,
    CustomCrossSellsComponent,
    CustomFooterComponent,
    CustomOrderFactsComponent,
    CustomPromosRewardsComponent,
    CustomRewardListComponent,
    CustomTipComponent,
    DishComponent,
    IconComponent,
    IonContent,
    RouterLink,
    TranslatePipe,
    UtensilsComponent,
  ],
})
export class CustomBagComponent extends BagBase {
  private readonly handoffAvailabilityService = inject(HandoffAvailabilityService);
  private readonly translate = inject(TranslateService);
  private readonly alerts = inject(Alerts);
  private readonly tipService = inject(TipService);
  private readonly orderTypeViews = inject(OrderTypeViews);

  /**
   * The view children are undefined until the view has rendered them, and again when the template
   * leaves them out, so each use has to allow for that.
   */
  private readonly page = viewChild(IonContent);
  private readonly linesHeading = viewChild<ElementRef<HTMLElement>>('linesHeading');
  private readonly tip = viewChild(CustomTipComponent);
  private readonly promos = viewChild(CustomPromosRewardsComponent);
  /**
   * `checkout` spans the whole press, `applying` just the sending of what was typed. As one runs
   * inside the other, they must be two objects: a shared one would already be busy when the inner
   * run starts.
   */
  private readonly checkout = new SingleRequest();
  protected readonly applying = new SingleRequest();

  /** No restaurant's menu names such a category yet. */
  protected readonly utensilsCategory = signal<Category | null>(null);
  protected readonly menuLink = computed(() => menuRoute(this.selectedLocation()));
  /**
   * Without a basket there are no rows, rather than rows of zeros.
   */
  protected readonly sums = computed(() => {
    const basket = this.basket();
    const translate = (key: string) => this.translate.instant(key);
    return basket ? summaryLines(basket, translate, this.tipService.chosenPercent()) : [];
  });

  override ionViewWillEnter(): void {
    void this.page()?.scrollToTop();
    super.ionViewWillEnter();
  }

  /** Every way to the checkout leads through the dialog. If it can't be loaded now, opening it tries again. */
  ionViewDidEnter(): void {
    this.orderTypeViews.modeSelection().catch(() => {});
  }

  override ionViewDidLeave(): void {
    super.ionViewDidLeave();
    // Stays set while the page is out of view, and entering it again lifts it.
    this.paused.set(true);
  }

  /** The guest confirms how and when the order comes; then the basket goes through the gate. */
  async checkoutClick(): Promise<void> {
    await this.checkout.run(async () => {
      // Starts watching before the first wait, so that leaving while the tip or the code is being
      // sent is noticed.
      const hasLeft = watchLeaving(this.router);
      const isApplied = await this.applying.run(() => this.applyTyped());
      if (!isApplied || hasLeft()) return;
      // Read only now, because applying a tip or a code can have replaced the basket.
      const basket = this.basket();
      // A delivery, or an order whose handoff mode the service reports as unavailable, starts with
      // the time; the others choose the handoff first.
      const skipsHandoff =
        basket?.isDelivery() || this.handoffAvailabilityService.hasUnavailableHandoffMode(basket);
      const end = await this.showTimeModeSelection(skipsHandoff ? 'time' : 'handoff');
      // Any other end of the dialog leaves the guest in the bag, with nothing validated.
      if (end === 'completed') await this.validateBasket();
    });
  }

  /** A tip or a code that was typed is meant, also without a press on its "Apply". False when the guest shall see why not. */
  private async applyTyped(): Promise<boolean> {
    // Only an explicit false stops the checkout: a tip or promo component that isn't rendered
    // gives undefined, which passes. The two run one after the other, and a refused tip keeps the
    // code from being sent.
    return (await this.tip()?.applyTyped()) !== false && (await this.promos()?.applyTyped()) !== false;
  }

  override async selectReward(reward: OloReward): Promise<void> {
    // Must come before the event, or a second tap during a running request would report the same
    // removal twice.
    if (this.busyLoader()) return;
    const basket = this.basket();
    const [applied] = basket?.appliedrewards ?? [];
    // Sent before the base class acts, while the basket still has the old reward's name and
    // discount. It goes out for whichever reward was tapped, but not when the basket has a coupon.
    if (applied && !basket?.coupon)
      this.events.genericEvent(discountRemovedEvent(applied.getName(), basket?.discount));
    await super.selectReward(reward);
  }

  protected changeHandoff(): void {
    // The address of a delivery is changed in the location finder; other orders change their
    // handoff in the dialog.
    if (this.basket()?.isDelivery()) this.routeToLocationFinder();
    else void this.showTimeModeSelection('handoff');
  }

  protected routeToLocationFinder(): void {
    void this.router.navigateByUrl('/order/actions/delivery');
  }

  /** The question about a removal holds the focus until it is gone, and can't give it back to a row that has left. */
  protected focusLines(): void {
    const focusHeading = () => focusIfLost(this.linesHeading()?.nativeElement ?? null);
    // The timeout runs after the other handlers of the dismissal, so the focus is judged once they
    // have finished. `once` ties the listener to the next Ionic modal that closes, so this has to
    // be called while the question is open or about to open.
    document.addEventListener('ionModalDidDismiss', () => setTimeout(focusHeading), { once: true });
  }

  /**
   * Resolves with true alone. A guest who closes the dialog and a dialog that can't be loaded both
   * arrive as rejections, which the caller has to tell apart.
   */
  protected override showTimeModeSelectionModal(mode: FirstStep): Promise<true> {
    const form = new ModalOptions({ ...sheetOf(0.75), default: { id: 'timeModeSelectionModal' } });
    return this.sharedComponents.showTimeModeSelection(mode, false, null, null, form);
  }

  protected override notifyBasketInvalid(failure: unknown): void {
    // The gate throws this before it asks the backend, so there is no backend message to show. The
    // question isn't awaited, and the caller can finish while it is open.
    if (failure instanceof BelowDeliveryMinimum) void this.offerMenu(failure.minimum);
    else super.notifyBasketInvalid(failure);
  }

  private async offerMenu(minimum: number): Promise<void> {
    // Whole amounts stay as they are and others get two decimals: 10 reads "10", 12.5 reads
    // "12.50".
    const min = Number.isInteger(minimum) ? minimum : minimum.toFixed(2);
    const wantsMenu = await this.alerts.confirm({
      title: 'Error.something_wrong',
      description: 'Error.total_does_not_meet_requirement',
      button: 'Order.go_to_menu',
      values: { min },
    });
    if (!wantsMenu) return;
    // Nobody awaits this method, so a failed navigation is logged here instead of ending as an
    // unhandled rejection.
    await this.router.navigate(menuRoute(this.basket()?.restaurant)).catch(console.error);
  }
}
