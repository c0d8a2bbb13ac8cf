import { Directive, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { toUSD } from '../../core/models/numbers';
import { environment } from '../../core/settings/environment';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { digitsAsDollars, moveCaretToEnd } from '../../widgets/forms/cents-input';
import { BagService } from '../bag.service';
import { TipService } from './tip.service';

/** The choice of a tip. What it shows is derived from `TipService`, so a write that fails takes its pill back. */
@Directive()
export abstract class TipBase {
  protected readonly tipService = inject(TipService);
  private readonly bagService = inject(BagService);

  readonly id = `_${Math.random().toString(36).slice(2, 9)}`;
  readonly basket = toSignal(inject(AppStateSelectors).basket);
  readonly setAmounts = this.tipService.setAmounts;
  readonly percentAmounts = this.tipService.percentAmounts;
  readonly tipError = signal(false);

  private readonly hasOpenedOther = signal(false);
  /** Whether Custom is chosen: the guest has opened it, or the tip is none of the choices. */
  readonly other = computed(
    () => this.hasOpenedOther() || (this.tipService.chosenIndex() === null && this.tipService.tip() > 0),
  );
  readonly selectedTipPillIndex = computed(() => (this.other() ? null : this.tipService.chosenIndex()));
  /** The text of the amount field. */
  readonly otherTip = linkedSignal(() => this.tipService.tip().toFixed(2));

  setIndex(index: number | null): Promise<void> {
    this.hasOpenedOther.set(false);
    return this.tellFailure(this.tipService.setTipIndex(index, false));
  }

  setValue(amount: number): Promise<void> {
    return this.tellFailure(this.tipService.setTip(toUSD(amount), false));
  }

  /** Turning Custom on sends nothing yet; turning it off takes the tip away. */
  async setOther(isOn: boolean): Promise<void> {
    this.hasOpenedOther.set(isOn);
    if (!isOn) await this.setValue(0);
  }

  applyTip(): Promise<void> {
    return this.setValue(Number(this.otherTip()) || 0);
  }

  /** Applies an amount that was typed only. False when that fails, of which the guest is told. */
  async applyTyped(): Promise<boolean> {
    const amount = toUSD(Number(this.otherTip()) || 0);
    if (!this.other() || amount === this.tipService.tip()) return true;
    await this.setValue(amount);
    return amount === this.tipService.tip();
  }

  /** Reads the digits as cents: 1, 2, 5 shows 0.01, 0.12, 1.25. */
  formatInput({ target }: Event): void {
    const field = target as HTMLInputElement;
    if (environment.autoFormatCurrencyInput) field.value = digitsAsDollars(field.value);
    this.otherTip.set(field.value);
  }

  moveCaretToEnd(field: HTMLInputElement): void {
    if (environment.autoFormatCurrencyInput) moveCaretToEnd(field);
  }

  private async tellFailure(write: Promise<void>): Promise<void> {
    try {
      await write;
    } catch (failure) {
      this.hasOpenedOther.set(false);
      this.bagService.showFailure(failure);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  checkIfAmountIsAPreset(amount: number): boolean {
    const presets = this.tipService.isPercentMode()
      ? this.percentAmounts().map(({ value }) => value)
      : this.setAmounts;
    return amount === 0 || presets.includes(amount);
  }
}
