/*
 * Takes a typed card either to a merge or to a balance check, as one input decides.
 * `validateBalance` is the way into both and clears the last message first. The merge is left to
 * `WalletChange`, which is told how to word a failure and whether the dialog can still show it;
 * the check runs as a `SingleRequest` and closes the dialog itself with the card. Refusals of both
 * kinds end up as text in `validationError`, and the form keeps its values for another try.
 */
import { Component, DestroyRef, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { RootStore } from '../../state/root-state';
import { SingleRequest } from '../../widgets/busy/single-request';
import type { FieldMessages } from '../../widgets/fields/field-messages';
import { DishComponent } from '../../widgets/dish.component';
import { FormFieldComponent } from '../../widgets/fields/form-field.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { WalletChange } from '../dialogs/wallet-change';
import { WalletSheetComponent } from '../dialogs/wallet-sheet.component';
import { withoutBlanks } from '../payment-rules';
import { WalletWrites } from '../wallet-writes';
import { GiftCardCheck } from './gift-card-check';
import { type GiftCardFailure, describeGiftCardFailure } from './gift-card-failure';

/**
 * Takes a gift card's number and PIN. It closes with the stored-value card that the money has moved to, or, when it only
 * checks the balance, with the gift card itself. A failure stays in the dialog.
 */
@Component({
  selector: 'app-add-glimmets',
  templateUrl: './add-glimmets.component.html',
  styles: `
    form,
    .fields {
      display: grid;
      gap: var(--space-16);
    }
    .fields {
      gap: var(--space-12);
    }
  `,
  imports: [
    DishComponent,
    FormFieldComponent,
    FormNoticeComponent,
    ReactiveFormsModule,
    TranslatePipe,
    WalletSheetComponent,
  ],
  providers: [WalletChange],
})
export class AddGlimmetsComponent {
  /** The stored-value card that takes the money; a guest who has none gets one. */
  readonly giftUUID = input<string | null>();
  /** Whether the money moves; otherwise the balance is only checked. */
  readonly saveToPUnchh = input(false);
  /** The gift cards that pay for the basket already. */
  readonly enteredNumbers = input<string[]>([]);

  protected readonly heading = computed(() =>
    this.saveToPUnchh() ? 'Payment_Management.Fund_With_Gift_Card' : 'Common.Labels.Payment.add_gift_card_2',
  );

  private readonly writes = inject(WalletWrites);
  private readonly balanceCheck = inject(GiftCardCheck);
  private readonly destroyRef = inject(DestroyRef);
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);
  protected readonly change = inject(WalletChange);
  protected readonly check = new SingleRequest();
  protected readonly dismissModal = injectDismiss();

  /**
   * The limit counts blanks too, since they are taken out only on reading the form: 16 digits in
   * groups of four are 19 characters here.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({
    cardNumber: ['', [Validators.required, Validators.maxLength(24)]],
    pin: ['', Validators.required],
  });
  protected readonly numberMessages: FieldMessages = {
    required: 'Payment_Management.errors.number_required',
    maxlength: 'Payment_Management.errors.number_too_long',
  };
  protected readonly pinMessages: FieldMessages = { required: 'Payment_Management.errors.pin_required' };

  /**
   * Makes the form readable for `computed`. It is undefined until the first change, so an
   * untouched form counts as not filled.
   */
  private readonly values = toSignal(this.form.valueChanges);
  /**
   * Asks only whether both fields have text. A number of 25 characters is filled and yet invalid.
   */
  protected readonly isFilled = computed(() => !!(this.values()?.cardNumber && this.values()?.pin));
  protected readonly validationError = signal('');
  /**
   * Ionic announces the leaving before the component is destroyed. The flag covers the time in
   * between, when a message would vanish with the dialog.
   */
  private isLeaving = false;

  ionViewWillLeave(): void {
    this.isLeaving = true;
  }

  protected validateBalance(): Promise<void> {
    this.validationError.set('');
    return this.saveToPUnchh() ? this.merge() : this.check.run(() => this.checkBalance());
  }

  private merge(): Promise<void> {
    // Read once before sending, so typing during the request changes nothing about the card that
    // is sent.
    const { cardNumber, pin } = this.typedCard();
    const explain = (failure: unknown) => this.textOf(describeGiftCardFailure(failure));
    return this.change.send(() => this.writes.mergeGiftCard(cardNumber, pin, this.giftUUID()), {
      explain,
      // The answer tells the change whether the guest can still see the message. On false, once
      // the dialog is leaving or gone, the failure is shown as an alert instead.
      showInDialog: (failure) => {
        this.validationError.set(explain(failure));
        return !this.isLeaving && !this.destroyRef.destroyed;
      },
    });
  }

  private async checkBalance(): Promise<void> {
    const { basket } = this.store.getValue().appState;
    // The balance is asked for on behalf of a basket; without one no request goes out and the
    // dialog stays as it is.
    if (!basket) return;
    const result = await this.balanceCheck.getBalanceFromOlo(basket, this.typedCard(), this.enteredNumbers());
    // A refusal comes back as a value and not as an exception, so the class of the result decides
    // between closing and staying open.
    if (result instanceof PunchhGiftCard) this.dismissModal(result);
    else this.validationError.set(this.textOf(result));
  }

  /**
   * Both ways read the card here, so '6006 1234' and '60061234' are the same number. The search
   * among the numbers already entered relies on that. The PIN is left as typed.
   */
  private typedCard() {
    const { cardNumber, pin } = this.form.getRawValue();
    return { cardNumber: withoutBlanks(cardNumber), pin };
  }

  /**
   * The backend's own words are shown untranslated; only keys go through the translation.
   */
  private textOf(failure: GiftCardFailure): string {
    return 'text' in failure ? failure.text : this.translate.instant(failure.key);
  }
}
