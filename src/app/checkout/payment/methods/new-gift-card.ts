import { inject, signal } from '@angular/core';
import { FormControl, FormGroup, type ValidationErrors, Validators } from '@angular/forms';
import { EMPTY, catchError, debounceTime, from, switchMap } from 'rxjs';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { provesNothing } from '../../../core/http/failures';
import { PaymentType } from '../../../core/models/enums';
import type { PaymentEntry } from '../../../core/models/payment/payment';
import type { PaymentContainer } from '../../../core/models/payment/payment-parts';
import { environment } from '../../../core/settings/environment';
import { withoutBlanks } from '../../../wallet/payment-rules';
import { FormService } from '../../../widgets/forms/form.service';
import { type GiftCardCredentials, giftCardEntry } from '../rules/gift-card-entry';
import { PaymentMethod } from './payment-method';

/** A card that may pay, with its balance in dollars. */
export interface AcceptedGiftCard extends GiftCardCredentials {
  balance: number;
}

/** A widget that answers through `updateCaptcha`. */
interface Captcha {
  execute(): void;
  reset(): void;
}

const typingPause = 500;

/** A gift card whose number the guest types. It pays once its balance has been checked. */
export class NewGiftCardMethod extends PaymentMethod {
  readonly type = PaymentType.GiftCard;

  private readonly ordering = inject(OloOrderingService);
  protected readonly forms = inject(FormService);

  readonly form = new FormGroup({
    cardNumber: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.maxLength(24)],
    }),
    pin: new FormControl('', { nonNullable: true }),
    saveonfile: new FormControl(false, { nonNullable: true }),
  });
  readonly accepted = signal<AcceptedGiftCard | null>(null);
  readonly runningCheck = signal<Promise<void> | null>(null);

  /** Set by a screen that has one. */
  captcha?: Captcha;
  private captchaValue?: string;

  constructor(container: PaymentContainer) {
    super(container);
    this.requirePin(
      !!this.billingScheme.fields?.some(({ name, isMandatory }) => name === 'pin' && isMandatory),
    );
    const pinRules = this.form.controls.cardNumber.valueChanges.pipe(
      debounceTime(typingPause),
      switchMap((number) =>
        // Without an answer the rule stays as it was; the balance check has the last word.
        from(this.ordering.binValidation(withoutBlanks(number), this.billingScheme)).pipe(
          catchError(() => EMPTY),
        ),
      ),
    );
    this.subscriptions.add(pinRules.subscribe((isRequired) => this.requirePin(isRequired)));
  }

  override async valid(forAdding = false, type = ''): Promise<void> {
    // An entry that was left empty is filled in before another one is added.
    if (forAdding && type === this.type && !this.isSelected() && !this.accepted()) {
      this.select();
      return Promise.reject(false);
    }
    await super.valid(forAdding, type).finally(() => this.resetCaptcha());
  }

  override async readBalance(): Promise<void> {
    this.accepted.set(null);
    this.setBalance(0);
    await this.check();
  }

  /** Checks the card at the guest's request. The fields show why it was refused. */
  async validateBalance(): Promise<void> {
    if (!this.isSelected()) this.select();
    await this.valid().catch(() => {});
  }

  protected override async check(): Promise<void> {
    if (this.accepted()) return;
    if (!this.runningCheck()) {
      const check = this.lookUp().then((card) => {
        this.accepted.set(card);
        this.setBalance(card.balance);
      });
      this.runningCheck.set(check.finally(() => this.runningCheck.set(null)));
    }
    await this.runningCheck();
  }

  /** Finds the card that pays, or marks the fields and rejects. */
  protected async lookUp(): Promise<AcceptedGiftCard> {
    this.forms.dirtyForm(this.form);
    if (this.form.invalid) return Promise.reject(false);
    if (environment.enableGiftCardRecaptcha && this.captcha && !this.captchaValue) {
      this.captcha.execute();
      return Promise.reject(false);
    }
    const { number, pin } = this.typedCard();
    if (this.isEnteredElsewhere(number)) return this.refuse({ exists: true }, false);

    const { billingScheme, captchaValue } = this;
    const reply = await this.ordering
      .giftCardBalance(
        this.requireBasket(),
        number,
        pin,
        billingScheme,
        this.choice.authentication(),
        captchaValue,
      )
      .catch((failure) =>
        this.refuse(provesNothing(failure) ? { outage: true } : { required: true }, failure),
      );
    if (!reply.success) return this.refuse({ invalid: true }, reply);
    if (!(reply.balance > 0)) return this.refuse({ balance: true }, reply);
    return { number, pin, balance: reply.balance };
  }

  protected typedCard(): GiftCardCredentials {
    const { cardNumber, pin } = this.form.getRawValue();
    return { number: withoutBlanks(cardNumber), pin };
  }

  protected refuse(errors: ValidationErrors, reason: unknown): Promise<never> {
    this.form.controls.cardNumber.setErrors(errors);
    return Promise.reject(reason);
  }

  protected buildEntry(): PaymentEntry | null {
    const card = this.accepted();
    return card && giftCardEntry(card, this.share(), this.billingScheme, this.form.value.saveonfile);
  }

  private isEnteredElsewhere(number: string): boolean {
    return this.choice
      .methods()
      .some((other) => other instanceof NewGiftCardMethod && other.accepted()?.number === number);
  }

  /** Takes effect at the field's next check. */
  private requirePin(isRequired: boolean): void {
    this.form.controls.pin.setValidators(isRequired ? Validators.required : null);
  }

  private resetCaptcha(): void {
    // A widget that was started for this check has yet to answer.
    if (!this.captchaValue) return;
    this.captchaValue = undefined;
    this.captcha?.reset();
  }

  // The platform's interface: nothing in this app uses what follows.

  updateCaptcha(answer: string): Promise<void> {
    this.captchaValue = answer;
    return this.validateBalance();
  }
}
