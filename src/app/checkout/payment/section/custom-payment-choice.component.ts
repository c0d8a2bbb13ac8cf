/*
 * Mirrors a payment method in a checkbox: the ticked and disabled states are read from the method,
 * and a change calls its toggle, so the component keeps no selection of its own. The label
 * encloses the input, which makes the projected content clickable.
 */
import { Component, input } from '@angular/core';
import type { PaymentMethod } from '../methods/payment-method';

/** Selects and deselects a payment method; its content is the label. Drawn like the wallet's cards beside it. */
@Component({
  selector: 'app-custom-payment-choice',
  template: `
    <label class="choice">
      <input
        type="checkbox"
        [id]="inputId()"
        [checked]="method().isSelected()"
        [disabled]="method().isDisabled()"
        (change)="method().toggle()"
      />
      <ng-content />
    </label>
  `,
  styles: `
    :host {
      display: block;
    }
    .choice {
      min-height: 3.5rem;
      padding-right: var(--choice-end, var(--space-12));
      cursor: pointer;
    }
    .choice:has(:disabled) {
      opacity: 0.4;
      cursor: not-allowed;
    }
    .choice input[type='checkbox'] {
      border-radius: 50%;
    }
    .choice input[type='checkbox']:checked::after {
      clip-path: circle(4px);
    }
  `,
})
export class CustomPaymentChoiceComponent {
  readonly method = input.required<PaymentMethod>();
  /**
   * Becomes the checkbox's DOM id, so it must be unique on the page.
   */
  readonly inputId = input.required<string>();
}
