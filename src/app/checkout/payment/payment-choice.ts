import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import type { PaymentMethod } from './methods/payment-method';
import { isShutOut, selectionWith } from './rules/selection';
import { isWallet, splitPayments } from './rules/split';

/** Which of the page's payment methods are selected, and what each of them pays. */
@Injectable()
export class PaymentChoice {
  private readonly selectors = inject(AppStateSelectors);

  readonly basket = toSignal(this.selectors.basket, { requireSync: true });
  readonly location = toSignal(this.selectors.selectedLocation, { requireSync: true });
  readonly authentication = toSignal(this.selectors.authentication, { requireSync: true });
  readonly total = computed(() => Number(this.basket()?.total) || 0);

  /** In the order of the list. */
  readonly methods = signal<readonly PaymentMethod[]>([]);
  private readonly chosen = signal<readonly PaymentMethod[]>([]);
  readonly selected = computed(() => this.methods().filter((method) => this.chosen().includes(method)));
  readonly shares = computed(() =>
    splitPayments(this.selected(), { total: this.total(), tip: Number(this.basket()?.tip) || 0 }),
  );

  /** What was selected before a wallet took its place. It comes back when the wallet doesn't pay after all. */
  private displaced: readonly PaymentMethod[] = [];

  readonly selections = new Subject<PaymentMethod>();
  readonly submitRequests = new Subject<PaymentMethod>();

  constructor() {
    this.selectors.basket.pipe(takeUntilDestroyed()).subscribe(() => this.deselectShutOut());
  }

  select(method: PaymentMethod): void {
    if (isWallet(method) && !this.selected().some(isWallet)) this.displaced = this.selected();
    const rules = { total: this.total(), allowsSplit: this.allowsSplit() };
    this.chosen.set(selectionWith(method, this.selected(), rules));
    this.deselectShutOut();
    if (method.isSelected()) this.selections.next(method);
  }

  deselect(method: PaymentMethod): void {
    if (!method.isSelected()) return;
    this.chosen.set(isWallet(method) ? this.displaced : this.selected().filter((other) => other !== method));
    this.deselectShutOut();
  }

  remove(method: PaymentMethod): void {
    this.deselect(method);
    this.methods.update((methods) => methods.filter((other) => other !== method));
    method.onDestroy();
  }

  isShutOut(method: PaymentMethod): boolean {
    return isShutOut(method, this.selected(), this.total());
  }

  /** To be called when a balance or the total has changed, since gift cards may cover the order now. */
  deselectShutOut(): void {
    this.chosen.set(this.selected().filter((method) => !this.isShutOut(method)));
  }

  protected allowsSplit(): boolean {
    return !!this.location()?.supportssplitpayments;
  }
}
