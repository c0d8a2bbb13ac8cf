/*
 * Shows the gift card label with the last four characters of its number, and below it the balance.
 * A missing number drops the "ending in" part; a balance of null or 0 drops the amount but keeps
 * its label.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { withoutBlanks } from '../../../wallet/payment-rules';

/** Names a gift card and its balance, inside a choice. */
@Component({
  selector: 'app-custom-gift-card-summary',
  template: `
    <span class="choice__line">
      <b>{{ 'Common.Labels.Payment.gift_card' | translate }}</b>
      @if (ending()) {
        <span>{{ 'Common.Labels.ending_in' | translate }} {{ ending() }}</span>
      }
    </span>
    <span class="choice__line">
      <span>{{ 'Payment_Management.Available_Balance' | translate }}</span>
      @if (balance()) {
        <strong>{{ balance() | currency: 'USD' : 'symbol' : '1.0-2' }}</strong>
      }
    </span>
  `,
  host: { class: 'choice__text' },
  imports: [CurrencyPipe, TranslatePipe],
})
export class CustomGiftCardSummaryComponent {
  readonly balance = input.required<number | null>();
  readonly number = input<string>();

  /**
   * Blanks go before the cut: "1234 56 78" ends in "5678", where the raw text would give "6 78".
   */
  protected readonly ending = computed(() => withoutBlanks(this.number() ?? '').slice(-4));
}
