import { failureText } from '../../../core/http/failure-text';
import type { FieldMessages } from '../../../widgets/fields/field-messages';
import { firstNameMessages, lastNameMessages } from '../../../widgets/fields/field-messages';
import { birthdayMessages, birthdayValidators } from '../../forms/birthday';
import { phoneValidators } from '../../forms/phone-number';
import type { SettingsForm } from './settings-form';

export type SettingsValues = ReturnType<SettingsForm['getRawValue']>;

/** The phone is optional, the e-mail address is fixed, and so is a birthday once it is stored. */
export function applyBrandRules(form: SettingsForm): SettingsForm {
  const { emailaddress, contactdetails, birthday } = form.controls;
  contactdetails.setValidators(phoneValidators);
  contactdetails.updateValueAndValidity();
  birthday?.setValidators(birthdayValidators);
  if (birthday?.value) birthday.disable();
  emailaddress.disable();
  return form;
}

/** What the profile holds in these never stands in the way of a save, and the zip code has no field to correct it. */
const optionalFields = ['contactdetails', 'birthday', 'zip'];

export function isValidSettings(form: SettingsForm): boolean {
  return Object.entries(form.controls).every(
    ([name, { invalid, pristine, value }]) =>
      !invalid || (optionalFields.includes(name) && (pristine || !value)),
  );
}

/** An emptied field equals one that never had a value. */
export function differsFrom(initial: SettingsValues, current: SettingsValues): boolean {
  const names = Object.keys(current) as (keyof SettingsValues)[];
  return names.some((name) => (current[name] ?? '') !== (initial[name] ?? ''));
}

/** A message about a field says more than the refusal's general one. */
export function describeProfileFailure(failure: unknown): string {
  const { error } = (failure ?? {}) as { error?: { errors?: object } };
  const [first] = typeof error?.errors === 'object' ? Object.values(error.errors ?? {}).flat() : [];
  return first && typeof first === 'string' ? first : failureText(failure);
}

export const settingsMessages = {
  firstname: firstNameMessages,
  lastname: lastNameMessages,
  phone: { minlength: 'Error.other_forms.phone_length_min', maxlength: 'Error.other_forms.phone_length_max' },
  birthday: birthdayMessages,
} satisfies Record<string, FieldMessages>;
