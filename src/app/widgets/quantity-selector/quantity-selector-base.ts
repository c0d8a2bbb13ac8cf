import { computed, Directive, effect, input, linkedSignal, output, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';

/** The cap of every stepper. */
const maxQuantity = 99;

export interface QuantityChange {
  value: number;
  min: number;
  max: number;
}

/** Value, bounds and the rule of stepping for quantity steppers, on a plain value or on a bound control. */
@Directive()
export abstract class QuantitySelectorBase {
  readonly value = input(1);
  readonly min = input(1, { transform: (min: number | null | undefined) => min || 1 });
  readonly max = input(maxQuantity, {
    transform: (max: number | null | undefined) => Math.min(max || maxQuantity, maxQuantity),
  });
  readonly disabled = input(false);
  /** Whether a step below the minimum leads to 0, which the host reads as "remove". */
  readonly delete = input(true);
  /** A form group with `quantity` and `selected`, which then holds the value in place of `value`. */
  readonly control = input<FormGroup | null>();
  readonly productName = input<string>();
  readonly valueChanged = output<QuantityChange>();

  private readonly plainValue = linkedSignal(() => this.value());
  private readonly formChanges = signal(0);

  /** The bound control's value, and those of all controls beside it. */
  protected readonly option = computed(() => (this.formChanges(), this.control()?.value));
  protected readonly options = computed(() => (this.formChanges(), this.control()?.parent?.value));
  protected readonly quantity = computed<number>(() => this.option()?.quantity ?? this.plainValue());
  private readonly least = computed(() => (this.delete() ? 0 : this.min()));
  protected readonly atLeast = computed(() => this.quantity() <= this.least());

  constructor() {
    effect((release) => {
      const control = this.control();
      if (!control) return;
      const redraw = () => this.formChanges.update((count) => count + 1);
      const own = control.valueChanges.subscribe(() => {
        redraw();
        this.onChange();
      });
      const beside = control.parent?.valueChanges.subscribe(redraw);
      release(() => {
        own.unsubscribe();
        beside?.unsubscribe();
      });
    });
  }

  updateValue(event: Event, step: number) {
    event.preventDefault();
    const next = this.quantity() + step;
    if (next < this.least() || next > this.max()) return;
    // Nothing can be ordered between none and the minimum.
    const quantity = step < 0 && next < this.min() ? 0 : next;
    const control = this.control();
    if (control) {
      // The subscription reports it, like every other change of the control.
      control.patchValue({ quantity, selected: quantity > 0 });
    } else {
      this.plainValue.set(quantity);
      this.onChange();
    }
  }

  /** Shows `value` again, for a host that doesn't take a step over. */
  reset() {
    this.plainValue.set(this.value());
  }

  onChange() {
    this.valueChanged.emit({ value: this.quantity(), min: this.min(), max: this.max() });
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly productId = input<string | number>();
  readonly isUtensilSelector = input(false);
}
