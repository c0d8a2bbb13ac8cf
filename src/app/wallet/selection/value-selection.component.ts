import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { digitsAsDollars, moveCaretToEnd } from '../../widgets/forms/cents-input';

export interface ValueChoice {
  /** Shown as it is, not translated. */
  label: string;
  value: string;
}

/** A row of amounts, none chosen at first. One of them may open a field for any other amount. Its host names the group. */
@Component({
  selector: 'app-value-selection',
  templateUrl: './value-selection.component.html',
  styleUrl: './value-selection.component.css',
  imports: [TranslatePipe],
})
export class ValueSelectionComponent {
  private static count = 0;

  readonly selectionLabelValuePairs = input.required<ValueChoice[]>();
  /** The label of the choice that opens the field. */
  readonly otherSelectionLabel = input<string>();
  /** The translation key of the field's label. */
  readonly otherInputLabel = input<string>();
  /** The chosen value, or the typed amount with two decimals once it is applied. */
  readonly newSelection = output<string>();

  protected readonly id = `_${ValueSelectionComponent.count++}`;
  protected readonly selectionIndex = signal(-1);
  protected readonly otherValue = signal('0.00');
  protected readonly isOther = computed(() => {
    const chosen = this.selectionLabelValuePairs()[this.selectionIndex()];
    return !!chosen && chosen.label === this.otherSelectionLabel();
  });
  protected readonly moveCaretToEnd = moveCaretToEnd;

  protected setSelectionIndex(index: number): void {
    this.selectionIndex.set(index);
    if (!this.isOther()) this.newSelection.emit(this.selectionLabelValuePairs()[index].value);
  }

  protected formatInput(field: HTMLInputElement): void {
    field.value = digitsAsDollars(field.value);
    this.otherValue.set(field.value);
  }

  protected applyValue(): void {
    this.newSelection.emit(this.otherValue());
  }
}
