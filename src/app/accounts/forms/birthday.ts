import { type ValidatorFn } from '@angular/forms';
import { formatTime } from '../../core/time/format-time';
import { readDate } from '../../core/time/read-date';
import type { FieldMessages } from '../../widgets/fields/field-messages';
import { DateValidators } from '../../widgets/forms/date-validators';
import { exactLength } from './account-validators';

const typedFormat = 'MM/DD/YYYY';
const storedFormat = 'YYYY-MM-DD';

export class SettingsDateValidators extends DateValidators {
  /** Lets an empty field pass. */
  static override validDate(format = typedFormat): ValidatorFn {
    const validate = super.validDate(format);
    return (control) => (control.value ? validate(control) : null);
  }
}

const notInFuture = DateValidators.notFutureDate();
const oldEnough = DateValidators.ageLimit(16, 'min');

/** An optional birthday of a guest between 16 and 120. A date in the future is not reported as too young as well. */
export const birthdayValidators: ValidatorFn[] = [
  ...exactLength(typedFormat.length),
  SettingsDateValidators.validDate(),
  (control) => notInFuture(control) ?? oldEnough(control),
  DateValidators.ageLimit(120, 'max'),
];

export const birthdayMessages: FieldMessages = {
  required: 'Error.required_input.birthday_required',
  dateInvalid: 'Error.invalid_format',
  dateIsInFuture: 'Error.birthday.date_in_future',
  minAge: 'Error.birthday.min_age',
  maxAge: 'Error.birthday.max_age',
};

/** A profile's birthday as a field shows it; null without one. */
export function toShownBirthday(stored: string | null | undefined, format = typedFormat): string | null {
  const date = readDate(stored?.slice(0, storedFormat.length), storedFormat);
  return date && formatTime(date, format);
}

/** A typed birthday as the profile keeps it; null for anything but a full date. */
export function toStoredBirthday(typed: string | null | undefined): string | null {
  const date = readDate(typed, typedFormat);
  return date && formatTime(date, storedFormat);
}
