/*
 * Draws one option as a label around its input, with the state and the rules inherited from the
 * base class. A click runs `toggle`, which emits `selected`; the change event that follows has
 * `writeInput` store the tick in the option and copy back what the form made of it. Without a
 * bound option there is no input, just the picture and texts. In a full group a checkbox is
 * disabled, but a radio button stays usable so that the guest can switch.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { FoodComponent } from '../../widgets/food.component';
import { IconComponent } from '../../widgets/icon.component';
import type { OptionNode } from '../product-form/form-nodes';
import { CheckboxCardBase } from './checkbox-card-base';
import { labelId, optionInputId } from './option-names';

/** An option of the accordion form: a tile with its picture, name and extra price. */
@Component({
  selector: 'app-custom-checkbox-card-image',
  imports: [CurrencyPipe, FoodComponent, IconComponent],
  template: `
    <!-- eslint-disable @angular-eslint/template/label-has-associated-control -- the rule misses inputs inside blocks -->
    <label
      class="size"
      [class.checked]="isChecked()"
      [class.disabled]="isGroupFull()"
      [class.blocked]="isBlocked()"
    >
      @if (option(); as option) {
        <input
          value="1"
          [type]="isRadioButton() ? 'radio' : 'checkbox'"
          [name]="'group-' + option.value.optiongroup_id"
          [attr.id]="handleUniqueId(option)"
          [checked]="isChecked()"
          [disabled]="!isRadioButton() && isGroupFull()"
          (click)="toggle($event)"
          (change)="writeInput(box)"
          #box
        />
      }
      <span class="size__food"><app-food [src]="image()" [fallback]="placeholder()" /></span>
      @if (label()) {
        <span class="size__name" [id]="labelId()">{{ label() }}</span>
      }
      @if (cost()) {
        <span>+{{ cost() | currency: 'USD' }}&nbsp;</span>
      }
      <span class="tick"><svg type="check-12"></svg></span>
    </label>
  `,
  styleUrl: './custom-checkbox-card-image.component.css',
})
export class CustomCheckboxCardImageComponent extends CheckboxCardBase {
  readonly image = input<string | null>();
  /**
   * The template tests this for truth, so 0, null and undefined all show no price.
   */
  readonly cost = input<number | null>();

  protected readonly labelId = computed(() => labelId(this.label()));
  /**
   * The comparison is exact, including case: 'No dressing' would get the general placeholder.
   */
  protected readonly placeholder = computed(() =>
    this.label() === 'No Dressing' ? '/assets/images/no-dressing.png' : '/assets/images/pdp-placeholder.png',
  );

  /**
   * For undefined Angular leaves the id attribute off the input.
   */
  handleUniqueId(control: OptionNode): string | undefined {
    return optionInputId(control.value);
  }
}
