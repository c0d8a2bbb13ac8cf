import { inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PaymentType } from '../../../core/models/enums';
import { type PaymentData, PaymentEntry } from '../../../core/models/payment/payment';
import { environment } from '../../../core/settings/environment';
import { FormService } from '../../../widgets/forms/form.service';
import { CardEntries } from '../../card-entry/card-entry';
import { type CardPaymentFields, InvalidCardFields } from '../../card-entry/card-provider';
import { cardFields, createCardForm } from '../rules/card-form';
import { type CheckoutOverride, PaymentMethod } from './payment-method';

/** A card that the guest types on the page: number and CVV into a provider's fields, the rest into the form. */
export class NewCardMethod extends PaymentMethod {
  readonly type = PaymentType.CreditCard;

  private readonly forms = inject(FormService);

  readonly cardEntry = inject(CardEntries).create();
  /** On the web the card-payment component asks for the expiry itself. */
  private readonly asksOnlyZip = this.cardEntry.oloPay && !environment.isMobileApp;
  readonly form = createCardForm({
    expiry: !this.asksOnlyZip,
    fullAddress: !this.asksOnlyZip && this.billingScheme.supportsfulladdresscollection,
  });
  /**
   * The provider's fields that its last check refused. They aren't errors of the form: the app can't see the guest
   * correct them, so the form would never become valid again.
   */
  readonly invalidFields = signal<string[]>([]);

  private readonly status = toSignal(this.form.statusChanges, {
    initialValue: this.form.status,
    manualCleanup: true,
  });
  private tokenized: CardPaymentFields = {};

  override select(): void {
    super.select();
    this.cardEntry.select();
  }

  override isComplete(): boolean {
    return this.status() === 'VALID';
  }

  override getCheckoutOverrideFunc(paymentData: PaymentData): CheckoutOverride | null {
    if (this.cardEntry.currentPCI() !== 'OLO_CHECKOUT_JS') return null;
    return () => this.cardEntry.submitOrder(paymentData);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.cardEntry.dispose();
  }

  protected override async check(): Promise<void> {
    this.forms.dirtyForm(this.form);
    this.invalidFields.set([]);
    try {
      this.tokenized = await this.cardEntry.tokenize({ ...this.form.value, isValid: this.form.valid });
    } catch (failure) {
      if (failure instanceof InvalidCardFields) this.invalidFields.set(failure.fields);
      throw failure;
    }
  }

  protected buildEntry(): PaymentEntry {
    return new PaymentEntry({ ...cardFields(this.form), ...this.share(), ...this.tokenized });
  }
}
