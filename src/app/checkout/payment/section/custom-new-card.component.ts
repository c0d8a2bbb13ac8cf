/*
 * Connects a new card's form and card entry to the page. Once the first render has put the host
 * elements in place, their ids and the look of the fields go to the method's card entry, which
 * later supplies the brand and alias for the summary. The expiry takes its own path: typeExpiry
 * reduces the typed text to digits, writes them to the form and puts the slash back in the field.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, afterNextRender, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../../core/settings/environment';
import { BusyDirective } from '../../../widgets/busy/busy.directive';
import { RetryNoticeComponent } from '../../../widgets/busy/retry-notice.component';
import { ZipCodeDirective } from '../../../widgets/forms/zip-code.directive';
import { IconComponent } from '../../../widgets/icon.component';
import { brandCardFieldLook } from '../../card-entry/custom-card-field-look';
import type { NewCardMethod } from '../methods/new-card';
import { PaymentChoice } from '../payment-choice';
import { CustomPaymentChoiceComponent } from './custom-payment-choice.component';
import { CustomPaymentFieldComponent } from './custom-payment-field.component';

/** The row for a new card, and below it the card's fields while it is selected. */
@Component({
  selector: 'app-custom-new-card',
  templateUrl: './custom-new-card.component.html',
  styleUrl: './custom-new-card.component.css',
  imports: [
    BusyDirective,
    CustomPaymentChoiceComponent,
    CustomPaymentFieldComponent,
    IconComponent,
    NgTemplateOutlet,
    ReactiveFormsModule,
    RetryNoticeComponent,
    TranslatePipe,
    ZipCodeDirective,
  ],
})
export class CustomNewCardComponent {
  readonly method = input.required<NewCardMethod>();

  protected readonly authentication = inject(PaymentChoice).authentication;
  protected readonly states = Object.entries(environment.states).sort(([one], [other]) =>
    one.localeCompare(other),
  );

  /**
   * The method's id keeps the hosts of several new cards apart.
   */
  protected readonly cardHostId = computed(() => `cardNumberPlaceholder_${this.method().id}`);
  protected readonly cvvHostId = computed(() => `cvvPlaceholder_${this.method().id}`);
  /** Such as "VISA 1111", once the card vault has checked a card. */
  protected readonly checkedCard = computed(() => {
    // join writes a missing part as nothing and trim drops the space left over, so the text is
    // empty before a check.
    const { transactionData, tokenizedTransaction } = this.method().cardEntry;
    return [transactionData()?.cardInfo?.brand, tokenizedTransaction()?.aliasCC?.slice(-4)].join(' ').trim();
  });

  protected readonly messages = {
    expiration: {
      required: 'Checkout.payment.expiry_required',
      minlength: 'Checkout.payment.expiry_incomplete',
    },
    postalCode: {
      required: 'Checkout.payment.postal_code_required',
      pattern: 'Checkout.payment.postal_code_invalid',
    },
    street: {
      required: 'Checkout.payment.street_required',
      invalidChar: 'Checkout.payment.invalid_character',
    },
    city: { required: 'Checkout.payment.city_required', invalidChar: 'Checkout.payment.invalid_character' },
    state: { required: 'Checkout.payment.state_required' },
    zip: { required: 'Checkout.payment.zip_required', pattern: 'Checkout.payment.zip_invalid' },
  };

  constructor() {
    // A required input cannot be read yet in the constructor, and the hosts do not exist before
    // the render.
    afterNextRender(() => this.setUpFields());
  }

  protected readonly setUpFields = (): void => {
    const fields = { cardHostId: this.cardHostId(), cvvHostId: this.cvvHostId(), look: brandCardFieldLook };
    void this.method().cardEntry.setUp(fields);
  };

  /** The field shows MM/YY, the form holds the digits. */
  protected typeExpiry(field: HTMLInputElement): void {
    const digits = expiryDigits(field.value);
    // The slash waits for a third digit: "08" stays as it is and "082" becomes "08/2". Deleting
    // back to "08/" therefore removes the slash too.
    const text = digits.replace(/^(\d\d)(?=\d)/, '$1/');
    // Writing a changed value moves the caret to the end, so text that is already right is left
    // alone.
    if (field.value !== text) field.value = text;
    const { expiration } = this.method().form.controls;
    // setValue does not mark a control as dirty, and the payment field shows an error only for a
    // dirty one.
    expiration.markAsDirty();
    expiration.setValue(digits);
  }
}

/** Also understands "8/27", and the "08/2027" that browsers fill in. */
function expiryDigits(text: string): string {
  // "8/27" becomes "08/27" and then "0827". "08/2027" becomes "082027", from which the next step
  // drops the century; "0820" has only four digits and keeps its year.
  const usual = text.replace(/^([1-9])\//, '0$1').replace(/\D/g, '');
  return usual.replace(/^(\d\d)20(\d\d)$/, '$1$2').slice(0, 4);
}
