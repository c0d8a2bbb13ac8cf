/*
 * Draws a minus button, the quantity and a plus button, and adds the limits of a bound option to
 * the bounds of the base class. A click goes to the inherited updateValue, which checks only min
 * and max, so the option's own limits take effect by disabling the buttons. Those limits are
 * computed from the form's values and follow each change of the control or its neighbours.
 */
import { Component, computed, input } from '@angular/core';
import { IconComponent } from '../icon.component';
import { maxAggregateQuantityDisabled } from './max-aggregate-quantity';
import { QuantitySelectorBase } from './quantity-selector-base';

@Component({
  selector: 'app-custom-quantity-selector',
  imports: [IconComponent],
  styleUrl: './custom-quantity-selector.component.css',
  template: `
    <div
      class="quantity-selector"
      [class.quantity-selector--small]="smallSelector()"
      [class.quantity-selector--condensed]="condensed()"
    >
      <button
        type="button"
        aria-label="Decrease Quantity"
        [class.extended-cta]="extendedCtaArea()"
        [disabled]="disabled() || atLeast() || atOptionsLeast()"
        [attr.data-cy]="testName('minus')"
        (click)="updateValue($event, -1)"
      >
        <svg type="minus-16"></svg>
      </button>
      <output [attr.aria-label]="'Quantity Total: ' + quantity()">{{ quantity() }}</output>
      <button
        type="button"
        aria-label="Increase Quantity"
        [class.extended-cta]="extendedCtaArea()"
        [disabled]="disabled() || atMost()"
        [attr.data-cy]="testName('plus')"
        (click)="updateValue($event, 1)"
      >
        <svg type="plus-16"></svg>
      </button>
    </div>
  `,
})
export class CustomQuantitySelectorComponent extends QuantitySelectorBase {
  readonly smallSelector = input(false);
  readonly condensed = input(false);
  readonly extendedCtaArea = input(false);

  /**
   * Stops a selected option at its own minimum, where the base class would still allow a step to
   * 0. With a quantity of 1 and a minchoicequantity of 1, minus is disabled.
   */
  protected readonly atOptionsLeast = computed(() => {
    const option = this.option();
    return !!option?.selected && option.quantity === option.minchoicequantity;
  });

  /**
   * Whichever limit is reached first disables plus. A maxchoicequantity of 0 or null sets no
   * limit.
   */
  protected readonly atMost = computed(() => {
    const option = this.option();
    return (
      this.quantity() >= this.max() ||
      (!!option?.maxchoicequantity && option.quantity >= option.maxchoicequantity) ||
      maxAggregateQuantityDisabled(option, this.options())
    );
  });

  /**
   * Null makes Angular leave the attribute out, so only a stepper with a bound control carries a
   * test name.
   */
  protected testName(button: string): string | null {
    return this.control() ? `bag-${this.productName()}-quantity-${button}` : null;
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly disableSelection = input<string | boolean>();
}
