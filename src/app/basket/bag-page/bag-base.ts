import { Location } from '@angular/common';
import { Directive, type OnInit, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter, take } from 'rxjs';
import type { Basket } from '../../core/models/basket/basket';
import { CartViewedEvent, CheckoutClickedEvent } from '../../core/models/events/events';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { customFieldsComplete } from '../../core/ordering/curbside-fields';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { getFullAddress } from '../../open-order/address-line';
import { BasketWatch } from '../../open-order/availability/basket-watch';
import { SharedComponentService, type FirstStep } from '../../open-order/order-type/shared-component.service';
import { readyTime } from '../../open-order/ready-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { BagService } from '../bag.service';
import { LineChanges } from '../basket-card/line-changes';
import { TipService } from '../tips/tip.service';
import { BagContent, isRead } from './bag-content';
import { isOrderVolumeError, passCheckoutGate } from './checkout-gate';
import { CrossSells } from './cross-sells/cross-sells';
import { CurbsideSwitch } from './curbside-switch';
import { BagRewards } from './rewards/bag-rewards';

/** How the order-type dialog ended; "failed" when it could not be shown. */
export type DialogEnd = 'completed' | 'left' | 'failed';

/** The page-scoped services of a bag, for the `providers` of the page. */
export const bagProviders = [PageVisit, BagContent, CrossSells, BagRewards];

/** The open order for review, and the way from there to the checkout. */
@Directive()
export abstract class BagBase extends SeoPageBase implements OnInit {
  protected readonly store = inject(RootStore);
  protected readonly router = inject(Router);
  protected readonly events = inject(EventStateActions);
  protected readonly content = inject(BagContent);
  protected readonly crossSells = inject(CrossSells);
  protected readonly bagRewards = inject(BagRewards);
  protected readonly sharedComponents = inject(SharedComponentService);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly address = inject(Location);
  private readonly visit = inject(PageVisit);
  private readonly bagService = inject(BagService);
  private readonly lineChanges = inject(LineChanges);

  readonly basket = this.content.basket;
  readonly selectedLocation = this.content.selectedLocation;
  readonly selectedMenu = this.content.selectedMenu;
  readonly authentication = toSignal(this.selectors.authentication);
  /** While the gate works, the page keeps the basket that it showed. */
  readonly paused = signal(false);

  private readonly isGateWorking = signal(false);
  readonly busyLoader = computed(() => this.isGateWorking() || this.bagRewards.isSwitching());

  constructor() {
    super();
    inject(TipService).watchBasket();
    // After a reload or a reorder, no menu page has started the watch for lines that are no longer sold.
    inject(BasketWatch);
  }

  private get storedBasket() {
    return this.store.getValue().appState.basket;
  }

  /** The first rendering comes before the page enters, and shall have the basket already. */
  ngOnInit(): void {
    if (this.storedBasket?.id) void this.content.show(this.storedBasket);
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.isGateWorking.set(false);
    this.resume();
    if (!this.visit.begin()) return;
    void this.actions.forgetFailedAdds();
    this.visit.follow(this.selectors.basket.pipe(filter(isRead), take(1)), () => this.setCartPageViewed());
    this.visit.follow(this.selectors.basket, (basket) => void this.handleBasket(basket));
    this.visit.follow(this.selectors.authentication.pipe(filter(Boolean)), () => {
      // The store has recorded the failure; the bag works without the favourites.
      this.actions.getFavoriteOrders().catch(() => {});
    });
    this.bagRewards.followGuest();
  }

  ionViewDidLeave(): void {
    this.visit.end();
    this.crossSells.clear();
  }

  /** The checkout gate. Every way out of it that stays on the page brings the page back to life. */
  async validateBasket(): Promise<void> {
    const visit = this.visit.current();
    const path = this.address.path();
    // A step back changes the address, and closes the dialog, well before the page has left.
    const hasLeft = () =>
      visit.hasEnded() || this.address.path() !== path || !!this.router.currentNavigation();
    let isAtCheckout = false;
    this.isGateWorking.set(true);
    try {
      await this.lineChanges.settled();
      this.paused.set(!visit.hasEnded());
      const hasPassed = await passCheckoutGate({
        actions: this.actions,
        getBasket: () => this.storedBasket,
        location: this.selectedLocation(),
        askForTime: async () => (await this.showTimeModeSelection()) !== 'failed',
        hasLeft,
      });
      if (hasPassed) isAtCheckout = await this.goOnToCheckout(this.storedBasket!);
    } catch (failure) {
      this.checkErrorNumber(failure);
      if (!hasLeft()) this.notifyBasketInvalid(failure);
    }
    if (visit.hasEnded()) return;
    this.isGateWorking.set(false);
    if (!isAtCheckout) this.resume();
  }

  /** Never fails. */
  showTimeModeSelection(mode: FirstStep = 'time'): Promise<DialogEnd> {
    return this.showTimeModeSelectionModal(mode).then(
      () => 'completed',
      (failure) => (failure ? 'failed' : 'left'),
    );
  }

  selectReward(reward: OloReward): Promise<void> {
    return this.bagRewards.selectReward(reward);
  }

  openCurbsideModal(open: boolean, goToCheckout = false): Promise<void> {
    return this.bagService.openCurbsideModal(open, goToCheckout);
  }

  protected showTimeModeSelectionModal(mode: FirstStep): Promise<true> {
    return this.sharedComponents.showTimeModeSelection(mode);
  }

  protected notifyBasketInvalid(failure: unknown): void {
    this.bagService.showFailure(failure);
  }

  /** A restaurant with too many orders for a time offers no ASAP around it. */
  private checkErrorNumber(failure: unknown): void {
    const basket = this.storedBasket;
    if (basket && isOrderVolumeError(failure))
      this.actions.setOrderVolumeErrorMoment({ vendorid: basket.vendorid, time: basket.getTimeWanted() });
  }

  /** False when the guest stays in the bag, for instance to answer the curbside questions first. */
  private async goOnToCheckout(basket: Basket): Promise<boolean> {
    const products = basket.products?.map((basketProduct) => ({
      categoryProduct: this.bagService.getMenuProduct(basketProduct),
      basketProduct,
    }));
    this.events.checkoutClicked(new CheckoutClickedEvent({ products }));
    if (basket.isCurbside() && !customFieldsComplete(basket)) {
      this.openCurbsideModal(true, true).catch((failure) => console.error(failure));
      return false;
    }
    const path = this.address.path();
    // The checkout's guard may send the guest back here, and the page would then never enter again.
    return (await this.router.navigate(['/order', 'checkout'])) && this.address.path() !== path;
  }

  private resume(): void {
    this.paused.set(false);
    if (this.visit.isActive()) void this.handleBasket(this.storedBasket);
  }

  private async handleBasket(basket: Basket | null | undefined): Promise<void> {
    if (this.paused()) return;
    if (basket?.id) {
      if (await this.content.show(basket)) await this.crossSells.initializeCrossells();
      return;
    }
    // The page may enter late, when the confirmation of its order is open already.
    if (this.address.path().includes('my-bag')) await this.router.navigateByUrl('/order');
  }

  private setCartPageViewed(): void {
    const products = this.storedBasket?.products?.map((basketProduct) => ({
      categoryProduct: basketProduct.categoryProduct ?? this.bagService.getMenuProduct(basketProduct),
      basketProduct,
    }));
    this.events.cartViewed(new CartViewedEvent({ products }));
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly curbsideSwitch = inject(CurbsideSwitch);

  readonly favOrders = toSignal(this.selectors.favoriteOrders);
  readonly softKeyboardVisible = toSignal(inject(DeviceService).keyboardOpen);

  /** What a time selection on the page has last reported. */
  readonly isTimeValid = signal(true);

  readonly waitTimeLabel = computed(() => {
    const basket = this.basket();
    return basket && readyTime(basket, true);
  });
  readonly canSetCurbside = computed(
    () =>
      environment.hideHandoffWhenItemNotSupported &&
      !this.basket()?.zenmur?.products?.some((line) => line.unavailablehandoffmodes?.includes('curbside')),
  );

  removeReward(reward: OloReward): Promise<void> {
    return this.bagRewards.removeReward(reward);
  }

  showError(message: string): void {
    this.bagService.showError(message);
  }

  setValidationStatus(isValid: boolean): void {
    this.isTimeValid.set(isValid);
  }

  showSwitchingCubrsideModal(openDirectly: boolean): Promise<void> {
    return openDirectly ? this.openCurbsideModal(true) : this.curbsideSwitch.offer();
  }

  getFullAddress(): string {
    return getFullAddress(this.selectedLocation(), this.basket());
  }
}
