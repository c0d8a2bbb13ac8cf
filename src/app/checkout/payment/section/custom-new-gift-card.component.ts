/*
 * Lets a guest enter a gift card and have its balance checked by the method. The method holds the
 * outcome: when it has accepted the card, the fields make way for the summary and the focus moves
 * to the first input that is then in this component. Otherwise the fields and the focus stay where
 * they are.
 */
import { Component, ElementRef, Injector, afterNextRender, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { BusyDirective } from '../../../widgets/busy/busy.directive';
import { IconComponent } from '../../../widgets/icon.component';
import type { NewGiftCardMethod } from '../methods/new-gift-card';
import { PaymentChoice } from '../payment-choice';
import { CustomGiftCardSummaryComponent } from './custom-gift-card-summary.component';
import { CustomPaymentChoiceComponent } from './custom-payment-choice.component';
import { CustomPaymentFieldComponent } from './custom-payment-field.component';

/** The fields for a gift card's number and PIN, which give way to its balance once that is known. */
@Component({
  selector: 'app-custom-new-gift-card',
  templateUrl: './custom-new-gift-card.component.html',
  styleUrl: './custom-new-gift-card.component.css',
  imports: [
    BusyDirective,
    CustomGiftCardSummaryComponent,
    CustomPaymentChoiceComponent,
    CustomPaymentFieldComponent,
    IconComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class CustomNewGiftCardComponent {
  readonly method = input.required<NewGiftCardMethod>();
  readonly removed = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  /**
   * After an await there is no injection context, so afterNextRender has to be given this
   * injector.
   */
  private readonly injector = inject(Injector);
  protected readonly authentication = inject(PaymentChoice).authentication;

  /**
   * Keyed by the name of the validation error; the values are translation keys.
   */
  protected readonly numberMessages = {
    required: 'Payment_Management.errors.number_required',
    invalid: 'Payment_Management.errors.invalid_card',
    balance: 'Payment_Management.errors.fully_redeemed',
    exists: 'Payment_Management.errors.already_entered',
    maxlength: 'Payment_Management.errors.number_too_long',
    outage: 'Payment_Management.errors.try_later',
  };
  protected readonly pinMessages = { required: 'Payment_Management.errors.pin_required' };

  /**
   * The result is read from `accepted` after the wait, since the check itself hands nothing back
   * here. Focusing before the next render would reach an input that is about to be removed.
   */
  protected async validateBalance(): Promise<void> {
    await this.method().validateBalance();
    if (!this.method().accepted()) return;
    // The field or button that held the focus is about to go.
    afterNextRender(() => this.element.querySelector('input')?.focus(), { injector: this.injector });
  }
}
