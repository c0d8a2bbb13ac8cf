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
import { extractErrorMessage, isOutage } from '../../../core/http/failures';
import type { Basket } from '../../../core/models/basket/basket';
import { TimeWanted } from '../../../core/models/basket/time-wanted';
import { environment } from '../../../core/settings/environment';
import { DateTime } from '../../../core/time/date-time';
import { atStore, getNow } from '../../../core/time/store-time';
import { isOpenFor, wantedAt } from '../../../menu/availability/opening';
import { removeLines } from '../../../menu/availability/remove-lines';
import type { CardSelection } from '../../../menu/option-cards/checkbox-card-base';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { RootStore } from '../../../state/root-state';
import { OrderTypeAlerts } from '../order-type-alerts';
import { type OrderDay, orderDays, preselect } from './order-slots';

/** The time step. ASAP is written into the basket as soon as it is chosen, a later time when the host calls `save`. */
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
  /** The days on offer, fixed while the step shows. */
  readonly dropdownDates = this.getAcceptableOrderDates();
  readonly laterIsAvailable = Boolean(
    this.location?.supportedtimemodes?.includes('advance') && this.location.supportsonlineordering,
  );
  readonly asapIsAvailable = signal(true);
  readonly isStoreOpen = computed(() => {
    const basket = this.basket();
    return !!basket && !!this.location && isOpenFor(basket, this.location, wantedAt(basket, this.location));
  });

  /** Null while the restaurant takes neither kind of order. */
  private readonly mode = signal<'asap' | 'later' | null>(null);
  readonly asapChecked = computed(() => this.mode() === 'asap');
  readonly laterChecked = computed(() => this.mode() === 'later');
  readonly selectedDay = signal<OrderDay | undefined>(undefined);
  readonly selectedTime = signal<DateTime | undefined>(undefined);
  readonly isComplete = computed(() => this.asapChecked() || (this.laterChecked() && !!this.selectedTime()));

  /** Once the guest has turned to Later, the reply to an earlier write leaves day and time alone. */
  private isGuestPicking = false;
  /** The latest request for ASAP; it never rejects. */
  private asapWrite?: Promise<void>;

  constructor() {
    effect(() => {
      this.selectedDay();
      this.selectedTime();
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
    if (prefersAsap && this.asapIsAvailable()) this.chooseAsap();
    else this.chooseLater();
  }

  /** A card was clicked. A click on the chosen one chooses the other, where that can be had. */
  changed({ value, checked }: CardSelection): void {
    const wantsAsap = (value === 'asap') === checked;
    if (wantsAsap ? !this.asapIsAvailable() : !this.laterIsAvailable) return;
    this.isGuestPicking = !wantsAsap;
    if (wantsAsap) this.chooseAsap();
    else this.chooseLater();
  }

  /** The time is then still to be chosen. */
  selectDay(day: OrderDay): void {
    this.selectedDay.set(day);
    this.selectTime(undefined);
  }

  selectTime(time: DateTime | undefined): void {
    this.isGuestPicking = true;
    this.selectedTime.set(time);
  }

  /** True once the basket holds the choice. Otherwise the step shows why not. */
  async save(): Promise<boolean> {
    const time = this.selectedTime();
    if (this.laterChecked()) return !!time && this.updateDeliveryTimeInBasket(time);
    await this.asapWrite;
    return this.asapChecked();
  }

  private getAcceptableOrderDates(): OrderDay[] {
    const { basket } = this.state;
    if (!basket || !this.location) return [];
    return orderDays(basket, this.location, environment, atStore(getNow(), this.location));
  }

  private followBasket(basket: Basket): void {
    this.basket.set(basket);
    const mustBeAdvance = environment.deliveryMustBeAdvance && basket.isInHouseDelivery();
    if (this.isStoreOpen() && !this.isOverloaded() && !mustBeAdvance) this.asapIsAvailable.set(true);
    else this.withdrawAsap();

    if (this.isGuestPicking) return;
    const { day, time } = preselect(this.dropdownDates, basket.timewanted);
    this.selectedDay.set(day);
    this.selectedTime.set(time);
  }

  /** Whether the pause still lasts that began when the restaurant had too many orders. */
  private isOverloaded(): boolean {
    const { orderVolumeErrorMoment: kept } = this.state;
    const end = typeof kept === 'string' ? DateTime.fromISO(kept) : kept;
    return end instanceof DateTime && end >= getNow();
  }

  private chooseAsap(): void {
    this.mode.set('asap');
    const write: Promise<void> = this.actions.setAsap().catch((failure: unknown) => {
      if (write === this.asapWrite) this.handleAsapFailure(failure);
    });
    this.asapWrite = write;
  }

  private chooseLater(): void {
    this.mode.set(this.laterIsAvailable ? 'later' : null);
  }

  private withdrawAsap(): void {
    this.asapIsAvailable.set(false);
    this.chooseLater();
  }

  /** An outage says nothing about the restaurant, so ASAP stays on offer; the cards show what the basket has. */
  private handleAsapFailure(failure: unknown): void {
    if (!isOutage(failure)) return this.withdrawAsap();
    if (!this.asapChecked() || this.state.basket?.inASAPMode()) return;
    this.chooseLater();
    void this.alerts.showFailure(failure);
  }

  private async updateDeliveryTimeInBasket({ year, month, day, hour, minute }: DateTime): Promise<boolean> {
    this.isGuestPicking = true;
    try {
      await this.actions.setTimeWanted(
        new TimeWanted({ year, month, day, hour, minute, ismanualfire: false }),
      );
      return true;
    } catch (failure) {
      void this.showRefusedTime(failure);
      return false;
    }
  }

  /** A guest who discards the alert gives up the lines that it names. */
  private async showRefusedTime(failure: unknown): Promise<void> {
    this.actions.confirmAlert();
    await this.alerts.showFailure(failure);
    if (this.state.confirmAlert || this.destroyRef.destroyed) return;
    const message = extractErrorMessage(failure) ?? '';
    const named = this.state.basket?.products?.filter(({ name }) => name && message.includes(name));
    await removeLines(this.actions, named ?? []);
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
