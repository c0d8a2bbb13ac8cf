import {
  DestroyRef,
  Directive,
  type OnInit,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { extractErrorMessage, provesNothing } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { TimeWanted } from '../../../core/models/basket/time-wanted';
import { sameId } from '../../../core/models/ids';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';
import type { DateTime } from '../../../core/time/date-time';
import { atStore, getNow } from '../../../core/time/store-time';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { RootStore } from '../../../state/root-state';
import { isOpenFor } from '../../availability/opening';
import { removeLines } from '../../availability/remove-lines';
import { GlobalService } from '../../start/global.service';
import { OrderTypeAlerts } from '../order-type-alerts';
import { type OrderDay, orderDays, preselect } from './order-slots';

/** How long before and after a refused time a restaurant with too many orders gets no ASAP orders. */
const overloadMs = 15 * 60_000;

/** What a card says after a click: its value, and whether it is chosen now. */
export interface CardSelection {
  value: string;
  checked: boolean;
}

/** The time step. The choice is written into the basket when the host calls `save`. */
@Directive()
export abstract class TimeSelectionBase implements OnInit {
  readonly errMessage = input<string | null>(null);
  readonly setValidationStatus = input<(isValid: boolean) => void>();
  /** After every change of the mode, the day or the time. */
  readonly valueChanged = output<boolean>();

  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly alerts = inject(OrderTypeAlerts);
  private readonly destroyRef = inject(DestroyRef);

  readonly basket = signal(this.state.basket);
  readonly location = this.state.basket?.restaurant ?? this.state.selectedLocation;
  /** The days on offer. They change only after a refusal, so that no time moves under the guest's finger. */
  readonly dropdownDates = signal(this.getAcceptableOrderDates());
  readonly laterIsAvailable = Boolean(
    this.location?.supportedtimemodes?.includes('advance') && this.location.supportsonlineordering,
  );
  readonly asapIsAvailable = signal(true);
  readonly isStoreOpen = computed(() => this.checkStoreIsOpen(this.location));

  /** Null while the restaurant takes neither kind of order. */
  private readonly mode = signal<'asap' | 'later' | null>(null);
  readonly asapChecked = computed(() => this.mode() === 'asap');
  readonly laterChecked = computed(() => this.mode() === 'later');
  /** Despite their names, the chosen day and slot themselves, not their positions. */
  readonly selectedDateDropdownIndex = signal<OrderDay | undefined>(undefined);
  readonly selectedTimeDropdownIndex = signal<DateTime | undefined>(undefined);
  readonly isComplete = computed(
    () => this.asapChecked() || (this.laterChecked() && !!this.selectedTimeDropdownIndex()),
  );

  /** Once the guest has turned to Later, the reply to an earlier write leaves day and time alone. */
  private isGuestPicking = false;

  constructor() {
    effect(() => {
      this.selectedDateDropdownIndex();
      this.selectedTimeDropdownIndex();
      this.mode();
      this.valueChanged.emit(true);
    });
    effect(() => this.setValidationStatus()?.(this.isComplete()));
  }

  ngOnInit(): void {
    this.selectors.basket
      .pipe(filter(Boolean), takeUntilDestroyed(this.destroyRef))
      .subscribe((basket) => this.followBasket(basket));
    const prefersAsap = this.basket()?.inASAPMode() || !this.laterIsAvailable;
    if (prefersAsap && this.asapIsAvailable()) this.mode.set('asap');
    else this.transitionToUnselectedTime();
  }

  inASAPMode(): boolean {
    return this.asapChecked();
  }

  inLaterMode(): boolean {
    return this.laterChecked();
  }

  /** Without an instant, at this moment. */
  checkStoreIsOpen(store: Restaurant | null | undefined, instant?: DateTime): boolean {
    const basket = this.basket();
    return !!basket && !!store && isOpenFor(basket, store, instant ?? atStore(getNow(), store));
  }

  /** A card was clicked. A click on the chosen one chooses the other, where that can be had. */
  changed({ value, checked }: CardSelection): void {
    const wantsAsap = (value === 'asap') === checked;
    if (wantsAsap ? !this.asapIsAvailable() : !this.laterIsAvailable) return;
    this.isGuestPicking = !wantsAsap;
    if (wantsAsap) this.mode.set('asap');
    else this.transitionToUnselectedTime();
  }

  /** The time is then still to be chosen. */
  selectDay(day: OrderDay): void {
    this.selectedDateDropdownIndex.set(day);
    this.selectTime(undefined);
  }

  selectTime(time: DateTime | undefined): void {
    this.isGuestPicking = true;
    this.selectedTimeDropdownIndex.set(time);
  }

  /** True once the basket holds the choice. Otherwise the step shows why not. */
  async save(): Promise<boolean> {
    const time = this.selectedTimeDropdownIndex();
    if (this.inLaterMode()) return !!time && this.updateDeliveryTimeInBasket(time);
    return this.inASAPMode() && this.changeBasketToASAP();
  }

  private getAcceptableOrderDates(): OrderDay[] {
    const { basket } = this.state;
    if (!basket || !this.location) return [];
    return orderDays(basket, this.location, environment, atStore(getNow(), this.location));
  }

  private followBasket(basket: Basket): void {
    this.basket.set(basket);
    this.determineIfASAPAvailable(basket);
    if (!this.isGuestPicking) this.preselect(basket.timewanted);
  }

  private determineIfASAPAvailable(basket: Basket): void {
    const mustBeAdvance = environment.deliveryMustBeAdvance && basket.isInHouseDelivery();
    if (this.isStoreOpen() && !this.isOverloaded(basket) && !mustBeAdvance) this.asapIsAvailable.set(true);
    else this.changeBasketToASAPFail();
  }

  private preselect(wanted?: DateTime): void {
    const { day, time } = preselect(this.dropdownDates(), wanted);
    this.selectedDateDropdownIndex.set(day);
    this.selectedTimeDropdownIndex.set(time);
  }

  /** Whether the basket's restaurant has refused a time close to now, since it has too many orders. */
  private isOverloaded({ vendorid }: Basket): boolean {
    const { orderVolumeErrorMoment: refusal } = this.state;
    if (!refusal || !sameId(refusal.vendorid, vendorid)) return false;
    return Math.abs(Number(refusal.time) - Number(getNow())) <= overloadMs;
  }

  private async changeBasketToASAP(): Promise<boolean> {
    if (this.state.basket?.inASAPMode()) return true;
    try {
      await this.actions.setAsap();
      return true;
    } catch (failure) {
      // An outage says nothing about the restaurant, so ASAP stays on offer.
      if (provesNothing(failure)) void this.alerts.showFailure(failure);
      else this.changeBasketToASAPFail();
      return false;
    }
  }

  private transitionToUnselectedTime(): void {
    this.mode.set(this.laterIsAvailable ? 'later' : null);
  }

  private changeBasketToASAPFail(): void {
    this.asapIsAvailable.set(false);
    this.transitionToUnselectedTime();
  }

  private async updateDeliveryTimeInBasket(wanted: DateTime): Promise<boolean> {
    const { year, month, day, hour, minute } = wanted;
    this.isGuestPicking = true;
    try {
      await this.actions.setTimeWanted(
        new TimeWanted({ year, month, day, hour, minute, ismanualfire: false }),
      );
      return true;
    } catch (failure) {
      // Time has gone on since the step opened.
      this.dropdownDates.set(this.getAcceptableOrderDates());
      this.preselect(wanted);
      void this.showRefusedTime(failure);
      return false;
    }
  }

  /** A guest who discards the alert gives up the lines that it names. */
  private async showRefusedTime(failure: unknown): Promise<void> {
    this.actions.confirmAlert();
    await this.alerts.showFailure(failure);
    if (this.state.confirmAlert || this.destroyRef.destroyed) return;
    await removeLines(this.actions, this.findUnavailableProduct(failure));
  }

  private findUnavailableProduct(failure: unknown): BasketProduct[] {
    const message = extractErrorMessage(failure) ?? '';
    return this.state.basket?.products?.filter(({ name }) => name && message.includes(name)) ?? [];
  }

  private get state() {
    return this.store.getValue().appState;
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly globalService = inject(GlobalService);

  /** The basket's ready time, or what is still missing for one. */
  readonly waitTimeLabel = computed(() => {
    const basket = this.basket();
    if (basket && (this.asapChecked() ? basket.inASAPMode() : basket.inLaterMode()))
      return this.globalService.getWaitTimeLabel(this.location, basket, true);
    return this.asapChecked() ? 'Checking....' : 'Select a time';
  });
}
