import { Injectable, InjectionToken, inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { distinctUntilChanged } from 'rxjs';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { hasGuestLeft } from '../../../state/app/guest-identity';
import { sameGuest } from '../../../state/app/same-guest';
import { RootStore } from '../../../state/root-state';
import { trackValidity } from '../../../widgets/fields/control-state';
import { FormService } from '../../../widgets/forms/form.service';
import { noAngleBracketsValidator } from '../../../widgets/forms/no-angle-brackets-validator';
import { requiredTextValidator } from '../../../widgets/forms/required-text-validator';
import { PhoneFormatter } from '../../../widgets/forms/phone-formatter';
import { PageVisit } from '../../../widgets/page/page-visit';
import { CheckoutContent } from '../checkout-content';

/** A brand's own rule for the e-mail address of an order. */
const CustomEmailValidator = new InjectionToken<ValidatorFn>('CustomEmailValidator', {
  factory: () => Validators.nullValidator,
});

const phoneLength = '(234) 567 8901'.length;

type Guest = AuthenticatedUser | null | undefined;

const isSameGuest = (former: Guest, present: Guest) => (former ? !hasGuestLeft(former, present) : !present);

const required = (...rules: ValidatorFn[]) =>
  new FormControl<string | null>(null, [Validators.required, ...rules]);

/** Who the order is for. A member's details are filled in; other guests find what they typed for the same basket. */
@Injectable()
export class ContactForm {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly visit = inject(PageVisit);
  private readonly content = inject(CheckoutContent);
  private readonly formService = inject(FormService);
  private readonly phoneFormatter = inject(PhoneFormatter);

  readonly form = new FormGroup({
    firstName: required(requiredTextValidator, noAngleBracketsValidator()),
    lastName: required(requiredTextValidator, noAngleBracketsValidator()),
    email: required(Validators.email, noAngleBracketsValidator(), inject(CustomEmailValidator)),
    phone: required(Validators.minLength(phoneLength), Validators.maxLength(phoneLength)),
    save: new FormControl(false, { nonNullable: true }),
    guestoptin: new FormControl(true, { nonNullable: true }),
  });
  readonly isValid = trackValidity(this.form);

  /** Starts the form afresh, now and for every other guest. A new record of the same member leaves it as it is. */
  followGuest(): void {
    const guests = this.selectors.authentication.pipe(distinctUntilChanged(isSameGuest));
    this.visit.follow(guests, (guest) => void this.fillIn(guest));
    this.visit.onEnd(() => this.keepTyped());
  }

  onPhoneChange(typed: string | null | undefined): void {
    const { phone } = this.form.controls;
    const formatted = this.phoneFormatter.format(typed) ?? '';
    if (formatted !== phone.value) phone.setValue(formatted);
  }

  showErrors(): void {
    this.formService.dirtyForm(this.form);
    this.form.markAllAsTouched();
  }

  getUserInfo() {
    const { firstName, lastName, email, phone } = this.form.getRawValue();
    return { firstname: firstName, lastname: lastName, emailaddress: email, contactnumber: phone };
  }

  private async fillIn(guest: Guest): Promise<void> {
    this.form.reset({
      firstName: guest?.firstname ?? null,
      lastName: guest?.lastname ?? null,
      email: guest?.emailaddress ?? null,
      guestoptin: !guest,
    });
    if (!guest) return this.restoreTyped();
    const isStillSignedIn = sameGuest(this.store);
    // Without the number on file the member types it.
    const details = await this.actions.getContactDetails().catch(() => null);
    if (isStillSignedIn() && this.form.controls.phone.pristine)
      this.onPhoneChange(details?.payload?.contactdetails);
  }

  /** After a payment the store holds the next basket, so the id is that of the basket on the page. */
  private keepTyped(): void {
    const basketId = this.content.basket()?.id;
    const { save: _, ...details } = this.form.getRawValue();
    if (basketId && !this.store.getValue().appState.authentication)
      this.actions.keepTypedContact({ basketId, details });
  }

  private restoreTyped(): void {
    const { typedContact, basket } = this.store.getValue().appState;
    if (!typedContact || typedContact.basketId !== basket?.id) return;
    this.form.patchValue(typedContact.details);
    // A field says what is wrong with it only once it was changed and left. One that was never typed in holds null.
    for (const control of Object.values(this.form.controls).filter(({ value }) => value !== null)) {
      control.markAsDirty();
      control.markAsTouched();
    }
  }
}
