import { CurrencyPipe } from '@angular/common';
import { Component, input, output } from '@angular/core';
import { IconComponent } from './icon.component';

export interface CostRow {
  label: string;
  amount: number;
  /** Stands before the amount of a discount. */
  sign?: string;
  /** Explains a fee. The row gets an info button, which this text names. */
  note?: string;
  isTotal?: boolean;
}

/** The sums of a basket or an order, in dollars. Each page has its own rule for which rows show. */
@Component({
  selector: 'app-cost-rows',
  imports: [CurrencyPipe, IconComponent],
  template: `
    <dl class="totals">
      @for (row of rows(); track $index) {
        <div [class]="row.isTotal ? 'totals__sum order-total' : ''">
          <dt>
            {{ row.label }}
            @if (row.note; as note) {
              <button
                class="btn btn--close"
                type="button"
                [attr.aria-label]="note"
                (click)="noteRequested.emit({ event: $event, note })"
              >
                <svg type="info-outline-16"></svg>
              </button>
            }
          </dt>
          <dd>{{ row.sign }}{{ row.amount | currency: 'USD' }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
    }
    dt {
      display: flex;
      align-items: center;
    }
    /* The button is as large as a finger, and leaves the row as low as the others */
    dt .btn {
      margin: calc((1lh - var(--size-touch)) / 2) calc(-1 * var(--space-8));
    }
    dt .btn .icon {
      width: 1rem;
      height: 1rem;
    }
  `,
})
export class CostRowsComponent {
  readonly rows = input.required<CostRow[]>();
  readonly noteRequested = output<{ event: MouseEvent; note: string }>();
}
