/*
 * Builds the sign-up form with its validators and starting values, and derives the form and value
 * types from the builder. The screens, the base class and the record builders share these types,
 * so a changed control reaches them through the compiler.
 */
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { environment } from '../../core/settings/environment';
import { matchFieldValidator } from '../../widgets/forms/match-field-validator';
import { noAngleBracketsValidator } from '../../widgets/forms/no-angle-brackets-validator';
import { requiredTextValidator } from '../../widgets/forms/required-text-validator';
import { exactLength, newPasswordValidators } from '../forms/account-validators';
import { monthDayValidator } from '../../widgets/forms/month-day-validator';
import { phoneValidators } from '../forms/phone-number';

/**
 * Follows the builder's return type: a control added there appears here without further edits.
 */
export type SignUpForm = ReturnType<typeof buildSignUpForm>;
export type SignUpValues = ReturnType<SignUpForm['getRawValue']>;

const { required, requiredTrue, email, maxLength } = Validators;

/**
 * Starts at null, so readers of a text value must handle null as well as ''.
 */
const text = (...validators: ValidatorFn[]) => new FormControl<string | null>(null, validators);
/**
 * `nonNullable` makes a reset return to `isTicked` instead of null, which keeps the value a plain
 * boolean.
 */
const box = (isTicked: boolean, ...validators: ValidatorFn[]) =>
  new FormControl(isTicked, { validators, nonNullable: true });

/** Everything that an account can be created with. A brand's screen shows those fields that it wants. */
export function buildSignUpForm(ownEmailValidator: ValidatorFn) {
  // The form starts invalid, since the names are empty and the terms unticked. The confirmation
  // finds its counterpart by the control name 'password', so renaming that control breaks the
  // match. The birthday's length comes from its pattern, 10 characters.
  return new FormGroup({
    first_name: text(requiredTextValidator, maxLength(30), noAngleBracketsValidator()),
    last_name: text(requiredTextValidator, maxLength(30), noAngleBracketsValidator()),
    email: text(required, email, maxLength(60), noAngleBracketsValidator(), ownEmailValidator),
    phone: text(...phoneValidators),
    password: text(...newPasswordValidators),
    password_confirmation: text(required, matchFieldValidator('password')),
    terms_and_conditions: box(false, requiredTrue),
    birthday: text(...exactLength('MM/DD/YYYY'.length), monthDayValidator),
    /** The `extref` of a restaurant. */
    favLocation: text(),
    zip: text(...exactLength(5)),
    email_promo: box(environment.defaultEmailOptIn),
    push_notifications: box(false),
    recaptchaReactive: text(),
    anniversary: text(),
    send_compliance_sms: box(false),
  });
}
