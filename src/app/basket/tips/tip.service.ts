import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, take } from 'rxjs';
import { type TipChoice, ZenmurCMSService } from '../../core/clients/content-client';
import { loggable } from '../../core/http/without-tokens';
import type { Basket } from '../../core/models/basket/basket';
import { TipAmount } from '../../core/models/basket/basket-parts';
import { percentOf, toUSD } from '../../core/models/numbers';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { RootStore } from '../../state/root-state';

const isSameForTips = (a?: Basket | null, b?: Basket | null) =>
  a?.subtotal === b?.subtotal && a?.deliverymode === b?.deliverymode && a?.allowstip === b?.allowstip;

/** The tip choices for the open basket, and the watch that keeps the chosen one priced as the basket changes. */
@Injectable({ providedIn: 'root' })
export class TipService {
  private readonly store = inject(RootStore);
  private readonly selectors = inject(AppStateSelectors);
  private readonly actions = inject(AppStateActions);
  private readonly content = inject(ZenmurCMSService);

  readonly setAmounts = environment.tipAmountDollars;
  readonly setPercentAmounts = environment.tipAmountPercents;
  readonly threshold = environment.tipThreshold;
  readonly defaultTipKey = environment.tipIndexDefault;

  /** The last basket that the watch has handled; its tip may be out of date. */
  private readonly basket = signal<Basket | undefined>(undefined);
  private readonly percentAmountsSource = signal<TipAmount[]>([]);
  private readonly storedBasket = toSignal(this.selectors.basket);
  private readonly tipIndex = toSignal(this.selectors.tipIndex);
  /** The latest write that has no answer yet. */
  private readonly pending = signal<{ amount: number } | undefined>(undefined);

  readonly percentAmounts = this.percentAmountsSource.asReadonly();
  readonly isPercentMode = computed(
    () => environment.tipThresholdEnabled && (this.basket()?.subtotal ?? 0) >= this.threshold,
  );
  /** The amount that is on its way, else the basket's. */
  readonly tip = computed(() => this.pending()?.amount ?? this.storedBasket()?.tip ?? 0);
  /** The recorded choice, as long as `tip` is its amount. */
  readonly chosenIndex = computed(() => {
    const index = this.tipIndex();
    return index != null && this.getValue(index) === this.tip() ? index : null;
  });
  readonly chosenPercent = computed(() => {
    const index = this.chosenIndex();
    return this.isPercentMode() && index !== null ? this.percentAmounts()[index].key : null;
  });

  private defaultGlobalTips?: TipChoice[];
  private isWatching = false;
  /** The index that goes with the stored basket's tip, to go back to when a write fails. */
  private acceptedIndex?: number | null;

  constructor() {
    if (environment.tipAuto) this.watchBasket();
    this.store
      .select(({ appState }) => appState.tipIndex != null || appState.userTip || appState.defaultTip)
      .pipe(filter(Boolean), take(1))
      .subscribe(() => this.watchBasket());
  }

  /** Starts the one watch, which runs as long as the app. */
  watchBasket(): void {
    if (this.isWatching) return;
    this.isWatching = true;
    this.selectors.basket
      .pipe(
        // A basket from storage comes without its lines, which doesn't make it an empty one.
        filter((basket) => !basket || !!basket.products),
        distinctUntilChanged(isSameForTips),
      )
      .subscribe((basket) => {
        this.watchBasketHandleSuccess(basket).catch((failure) =>
          console.error('The tip could not be brought up to date: ', loggable(failure)),
        );
      });
  }

  percentage(percent: number, subtotal: number): number {
    return percentOf(subtotal, percent);
  }

  /** The amount of a choice; an index past the list has none. */
  getValue(index: number): number | undefined {
    if (!this.isPercentMode()) return this.setAmounts[index];
    const choice = this.percentAmounts()[index];
    return choice && Number(choice.value);
  }

  /** `isDefault` marks the tip as the default or as the guest's; without it the marks stay. */
  setTip(amount: number | string | null, isDefault?: boolean | null): Promise<void> {
    return this.apply(null, Number(amount) || 0, isDefault);
  }

  setTipIndex(index: number | null, isDefault?: boolean | null): Promise<void> {
    return this.apply(index, index === null ? 0 : this.getValue(index), isDefault);
  }

  applyDefaultTip(): Promise<void> {
    return this.setTipIndex(this.defaultTipKey, true);
  }

  /** Applies the default where nothing was chosen yet, and re-prices a recorded choice. A custom amount stays. */
  async setTipOnReload(): Promise<void> {
    const { userTip, defaultTip, tipIndex } = this.store.getValue().appState;
    if (!userTip && !defaultTip && !this.tip()) await this.applyDefaultTip();
    else if (tipIndex != null && this.tip() !== this.getValue(tipIndex)) await this.setTipIndex(tipIndex);
  }

  /** Never fails: without an answer the choices stay as they were. */
  async getCMSTips(restaurantId: Basket['vendorid']): Promise<void> {
    try {
      const { success, data } = await this.content.getCMSVendorTips(restaurantId);
      if (success && data) this.defaultGlobalTips = this.basket()?.isPickup() ? data.pickup : data.delivery;
    } catch (failure) {
      console.error('The tip choices could not be read: ', loggable(failure));
    }
  }

  private async watchBasketHandleSuccess(basket: Basket | null | undefined): Promise<void> {
    if (!basket) return;
    const isReset = this.resetsChoice(basket);
    if (isReset) this.actions.setTipIndex(this.defaultTipKey);
    const [former, wasPercent] = [this.basket(), this.isPercentMode()];
    this.basket.set(basket);
    const hasOtherList = !!former && this.isPercentMode() !== wasPercent;
    if (basket.tip && basket.isEmpty()) return this.setTip(0, false);
    if (!basket.allowstip) return;

    // Awaited in any case: what is dispatched while the store tells of a change can be read only afterwards.
    await (environment.supportsDynamicCMSTips && this.getCMSTips(basket.vendorid));
    if (this.basket() !== basket) return;
    this.publishPercentAmounts(basket.subtotal);
    if (hasOtherList && !isReset) this.keepAmount();
    await this.setTipOnReload();
  }

  /** The same index means another tip in the other list. */
  private keepAmount(): void {
    const choices = this.isPercentMode() ? this.percentAmounts() : this.setAmounts;
    const index = choices.findIndex((_, position) => this.getValue(position) === this.tip());
    this.actions.setTipIndex(index < 0 ? null : index);
  }

  private resetsChoice({ subtotal }: Basket): boolean {
    const before = this.basket()?.subtotal;
    if (before === undefined || !environment.tipResetOnThresholdChange || !environment.tipThresholdEnabled)
      return false;
    const hasCrossed = subtotal >= this.threshold !== before >= this.threshold;
    return hasCrossed || (before === 0 && subtotal > 0);
  }

  private publishPercentAmounts(subtotal: number): void {
    const choices = this.defaultGlobalTips?.length
      ? this.defaultGlobalTips
      : this.setPercentAmounts.map((key) => ({ key }));
    if (!choices.length) return;
    this.percentAmountsSource.set(
      choices.map(
        (choice) => new TipAmount({ ...choice, value: this.percentage(Number(choice.key), subtotal) }),
      ),
    );
  }

  /** Fails only when the basket is left without the amount and no later choice has taken over. */
  private async apply(index: number | null, amount?: number, isDefault?: boolean | null): Promise<void> {
    if (amount === undefined) return this.actions.applyTip(index, null, isDefault ?? undefined);
    if (!this.pending()) this.acceptedIndex = this.store.getValue().appState.tipIndex;
    const write = { amount: toUSD(amount) };
    this.pending.set(write);
    try {
      await this.actions.applyTip(index, amount, isDefault ?? undefined);
      this.acceptedIndex = index;
    } catch (failure) {
      if (this.pending() !== write) return;
      // The watch would otherwise send a choice later on that the guest saw fail.
      if (isDefault === false) this.actions.setTipIndex(this.acceptedIndex ?? null);
      throw failure;
    } finally {
      if (this.pending() === write) this.pending.set(undefined);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  setValue(amount: number, isDefault: boolean | null = null): Promise<void> {
    return this.setTip(toUSD(amount), isDefault);
  }
}
