/*
 * Prints a label and the amount in US dollars. The amount goes through a list of one, tracked by
 * its value, so a changed total replaces the element that holds it.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** What the order costs, beside the button that leads on. */
@Component({
  selector: 'app-order-total',
  template: `
    {{ 'Common.Labels.order_total' | translate }}
    <!-- A new element for each total: WebKit doesn't repaint the old one's text when its bar moves with it -->
    @for (total of [total()]; track total) {
      <b>{{ total | currency: 'USD' }}</b>
    }
  `,
  host: { class: 'submit__sum' },
  imports: [CurrencyPipe, TranslatePipe],
})
export class OrderTotalComponent {
  /**
   * Null or undefined leaves the amount blank.
   */
  readonly total = input<number | string | null>();
}
