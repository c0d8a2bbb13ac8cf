/*
 * Drives a checkout page from entering to leaving, as the base of concrete pages. Entering begins
 * a visit, clears the state of the former one, subscribes to obstacles and payment requests, and
 * then loads the basket. Only a successful load fills in the delivery form and starts following
 * the basket for its billing schemes. The work itself lies in injected services, whose signals the
 * page exposes; placing an order goes through the submission, and its obstacles come back as a
 * stream that moves the focus.
 */
import {
  Directive,
  ElementRef,
  Injector,
  SecurityContext,
  afterNextRender,
  computed,
  inject,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { distinctUntilChanged, filter, skip } from 'rxjs';
import { TipService } from '../../basket/tips/tip.service';
import type { Fee } from '../../core/models/basket/basket-parts';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { getFullAddress } from '../../open-order/address-line';
import { SharedComponentService } from '../../open-order/order-type/shared-component.service';
import { readyTime } from '../../open-order/ready-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { Alerts } from '../../widgets/alerts/alerts';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { NewCardMethod } from '../payment/methods/new-card';
import { PaymentList } from '../payment/payment-list';
import { type Obstacle, OrderSubmission } from '../submit/order-submission';
import { WalletStart } from '../submit/wallet-start';
import { CheckoutContent } from './checkout-content';
import { ContactForm } from './forms/contact-form';
import { DeliveryForm } from './forms/delivery-form';

/** The page-scoped services of a checkout, for the `providers` of the page; those of its payments come beside them. */
export const checkoutProviders = [
  PageVisit,
  CheckoutContent,
  ContactForm,
  DeliveryForm,
  OrderSubmission,
  WalletStart,
];

/** Where a page shows each obstacle. The first match takes the focus. */
const obstacleSelectors: Record<Obstacle, string> = {
  banner: '#colTop',
  contact: 'input.ng-invalid',
  instructions: '#instructions-container :is([role="alert"], textarea)',
  payment: 'app-payment-section :is([aria-invalid="true"], .error)',
};

/** The last step of an order: who it is for, how it is paid, and placing it. */
@Directive()
export abstract class CheckoutBase extends SeoPageBase {
  protected readonly visit = inject(PageVisit);
  protected readonly content = inject(CheckoutContent);
  protected readonly contact = inject(ContactForm);
  protected readonly delivery = inject(DeliveryForm);
  protected readonly payments = inject(PaymentList);
  protected readonly submission = inject(OrderSubmission);
  private readonly wallet = inject(WalletStart);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly injector = inject(Injector);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  /**
   * Fields are initialized in order, so the services above must be injected before these lines
   * read from them.
   */
  readonly basket = this.content.basket;
  readonly selectedLocation = this.content.selectedLocation;
  readonly selectedMenu = this.content.selectedMenu;
  readonly submitted = this.submission.submitted;
  readonly error = this.submission.error;
  /**
   * An unknown balance counts as 0. With 5 left to pay the order has to wait; with 0 or less it
   * can go.
   */
  readonly canPlaceOrder = computed(
    () => this.contact.isValid() && !this.submitted() && (this.payments.getRemainingBalance() ?? 0) <= 0,
  );

  constructor() {
    super();
    inject(TipService).watchBasket();
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    // When no new visit begins, nothing is reset or followed a second time.
    if (!this.visit.begin()) return;
    // The resets come before anything is followed or loaded, so they can't wipe what this visit
    // brings.
    this.payments.resetContainers();
    this.submission.clearErrors();
    this.content.reset();
    this.contact.followGuest();
    this.visit.follow(this.submission.obstacles, (obstacle) => this.bringIntoView(obstacle));
    // Needs a shown basket: `content.reset` has just removed it, and it returns only during
    // `content.load`.
    this.visit.follow(this.payments.submitRequests, (method) => {
      void this.wallet.submitMethod(method, this.basket()!);
    });
    // While the flag is set and the redirect names the bag, `CheckoutContent` passes `false` to
    // `validateBasket`. Clearing it on the way out makes the next visit pass `true`, unless the
    // flag is set again in between.
    this.visit.onEnd(() => this.actions.setBasketWasValidated(false));
    void this.runBasketValidation();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  /** Never fails. */
  async placeOrder(): Promise<void> {
    if (this.wallet.isSheetOpen()) return;
    // The submission has shown its failure.
    await this.submission.submit().catch(() => {});
    // `leaveIfEmptied` ignores basket changes while `submitted` is true. A basket that lost its
    // lines during a failed submit is therefore caught here.
    await this.leaveIfEmptied();
  }

  triggerApplePay(): void {
    if (!this.submitted()) this.payments.applePay()?.triggerSubmitEvent();
  }

  async runBasketValidation(): Promise<void> {
    // False also means that the visit has ended, that the guest was led away or that no restaurant
    // was found. The steps below rely on a basket and must not run then.
    if (!(await this.content.load())) return;
    this.delivery.fillIn(this.basket()!);
    // The store replays its present basket on subscribing, and `load` has just checked that one,
    // so only later changes count.
    this.visit.follow(this.selectors.basket.pipe(skip(1)), () => void this.leaveIfEmptied());
    // Signing in or out gives the order a new basket, which has its own ways to pay.
    const baskets = this.selectors.basket.pipe(
      filter((basket) => !!basket?.products?.length),
      distinctUntilChanged((former, present) => former?.id === present?.id),
    );
    // Updates of the same basket don't load the schemes again: the ids 7, 7, 8 load them twice.
    // Baskets without lines are dropped before the comparison, so 7, an empty one, then 7 again
    // loads them once.
    this.visit.follow(baskets, () => void this.payments.initBillingSchemes());
  }

  /** A submit leads on by itself. */
  private async leaveIfEmptied(): Promise<void> {
    if (this.visit.isActive() && !this.submitted()) await this.content.leaveIfEmpty();
  }

  /** The button is disabled during a submit and has lost the focus, so the obstacle takes it. */
  private bringIntoView(obstacle: Obstacle): void {
    // Looked up only when called, since the message or the invalid state may not be in the DOM
    // before the next render. Without a match nothing happens.
    const show = () => {
      const target = this.element.querySelector<HTMLElement>(obstacleSelectors[obstacle]);
      // Focusing would scroll by itself; that is left to the next line, which centers the target.
      target?.focus({ preventScroll: true });
      target?.scrollIntoView({ block: 'center' });
    };
    // This runs from a subscription, outside an injection context, so the injector has to be
    // passed.
    afterNextRender(show, { injector: this.injector });
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly router = inject(Router);
  private readonly alerts = inject(Alerts);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly sharedComponents = inject(SharedComponentService);

  readonly checkoutForm = this.contact.form;
  readonly dispatchForm = this.delivery.form;
  readonly loading = signal(false);
  readonly showFeesDropdown = signal(false);
  readonly softKeyboardVisible = toSignal(inject(DeviceService).keyboardOpen);
  readonly waitTimeLabel = computed(() => {
    const basket = this.basket();
    return basket && readyTime(basket, true);
  });

  private readonly kountSessionId = toSignal(this.selectors.kountSessionId);

  /** The address of the frame in which the fraud check reads the device. */
  readonly kountSessionUrl = computed(() => {
    // Without a base address or a session the result is null. The session is encoded so that its
    // characters can't change the rest of the address. The sanitizer has to run before the bypass,
    // because Angular no longer checks the value after it.
    const [base, session] = [environment.kountDeviceIdUrl, this.kountSessionId()];
    const url =
      base && session && this.sanitizer.sanitize(SecurityContext.URL, base + encodeURIComponent(session));
    return url ? this.sanitizer.bypassSecurityTrustResourceUrl(url) : null;
  });

  async showTimeModeSelection(): Promise<void> {
    // The dialog rejects when the guest leaves it without a choice.
    await this.sharedComponents.showTimeModeSelection().catch(() => {});
  }

  getTimeLabel(): string | null {
    const basket = this.basket();
    if (!basket) return null;
    if (basket.inLaterMode() && !basket.timewanted) return '---';
    // The label comes from the same basket signal, which is known to be set here, hence the `!`.
    // Its second entry is the text to show.
    return basket.inASAPMode() && environment.showTimeReadyRange ? 'ASAP' : this.waitTimeLabel()![1];
  }

  getFullAddress(): string {
    return getFullAddress(this.selectedLocation(), this.basket());
  }

  getMenuProduct({ productId }: BasketProduct) {
    return findProductByProperty('id', productId, this.selectedMenu());
  }

  getCategoryByMeta(key: string, value: string) {
    return this.selectedMenu()?.getCategoryByMeta(key, value)[0];
  }

  displayServiceFeeModal(fee?: Fee): void {
    void this.alerts.ask({
      title: fee?.description || 'Common.Labels.Information',
      description: fee?.note || 'Common.Labels.maintenance_fee_message',
      button: 'Got It',
    });
  }

  /**
   * Doesn't deselect: if the new card is already selected, its form is marked dirty instead.
   */
  toggleNewCCForm(): void {
    const newCard = this.payments.methods().find((method) => method instanceof NewCardMethod);
    if (newCard?.isSelected()) newCard.form.markAllAsDirty();
    else newCard?.select();
  }

  /**
   * True at exactly the limit: for a limit of 50, a text of 50 characters gives true, and 49 or a
   * null value gives false.
   */
  isMaxCharacterLimit(name: 'building' | 'specialInstructions', limit: number): boolean {
    return this.dispatchForm.controls[name].value?.length === limit;
  }

  setLoading(isLoading: boolean): void {
    this.loading.set(isLoading);
  }

  toggleFeesDropdown(): void {
    this.showFeesDropdown.update((isShown) => !isShown);
  }

  async handleLogout(): Promise<void> {
    this.actions.setRedirect('/account/login');
    // If this rejects, the navigation is skipped and the caller gets the failure.
    await this.actions.userLoggedOut();
    await this.router.navigateByUrl('/account/login');
  }
}
