import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { noAngleBracketsValidator } from '../../../widgets/forms/no-angle-brackets-validator';

/** Five digits, or a Canadian code with or without its separator. */
const postalCode = /^(\d{5}|[a-z\d]{3}[-|\s]?[a-z\d]{3})$/i;

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** What the guest types of a new card into the app's own fields. Fields that aren't asked for are disabled. */
export function createCardForm(asks: { expiry: boolean; fullAddress: boolean }) {
  const { required, minLength, maxLength, pattern } = Validators;
  const form = new FormGroup({
    /** Number and CVV stay empty where a provider's fields hold them. */
    cardNumber: text(),
    cvv: text(),
    /** Four digits: month, then year. */
    expiration: text(required, minLength(4), maxLength(5)),
    streetaddress: text(required, noAngleBracketsValidator()),
    city: text(required, noAngleBracketsValidator()),
    state: text(required),
    zip: text(required, pattern(postalCode)),
    saveonfile: new FormControl(false, { nonNullable: true }),
  });
  const { expiration, streetaddress, city, state } = form.controls;
  if (!asks.expiry) expiration.disable();
  if (!asks.fullAddress) for (const control of [streetaddress, city, state]) control.disable();
  return form;
}

export type CardForm = ReturnType<typeof createCardForm>;

/** The form's part of a card payment. */
export function cardFields(form: CardForm) {
  const { expiration, streetaddress, city, state, zip, saveonfile } = form.getRawValue();
  return { ...readExpiry(expiration), streetaddress, city, state, zip, saveonfile, country: countryOf(zip) };
}

function readExpiry(expiration: string) {
  const [, month, year] = /^(0[1-9]|1[0-2])\/?(\d\d)$/.exec(expiration) ?? [];
  return month
    ? { expiryyear: 2000 + Number(year), expirymonth: Number(month) }
    : { expiryyear: 0, expirymonth: 0 };
}

function countryOf(zip: string): string {
  if (!zip) return '';
  return /[a-z]/i.test(zip) ? 'CA' : 'US';
}
