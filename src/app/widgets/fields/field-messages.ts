import type { ValidationErrors } from '@angular/forms';

/** For each error of a field, the translation key of its message; several keys are read as one sentence. */
export type FieldMessages = Record<string, string | string[]>;

/** The messages of the errors that a field has, each as its keys. Errors that share a message show it once. */
export function messagesFor(
  errors: ValidationErrors | null | undefined,
  messages: FieldMessages,
): string[][] {
  const failed = Object.keys(messages).filter((error) => errors?.[error]);
  return [...new Set(failed.map((error) => messages[error]))].map((keys) => [keys].flat());
}

export const firstNameMessages: FieldMessages = {
  required: 'Error.required_input.first_name_required',
  maxlength: 'Error.other_forms.first_name_max',
};

export const lastNameMessages: FieldMessages = {
  required: 'Error.required_input.last_name_required',
  maxlength: 'Error.other_forms.last_name_max',
};

export const emailMessages: FieldMessages = {
  required: 'Error.email_errors.email_required',
  email: 'Error.email_errors.enter_valid_email',
  pattern: 'Error.email_errors.enter_valid_email',
  maxlength: 'Error.email_errors.email_not_be_more_than',
};

/** The minimum length has no message: the pattern covers it. */
export const passwordMessages: FieldMessages = {
  required: 'Error.required_input.password_required',
  maxlength: 'Error.password.max',
  pattern: 'Error.password.do_not_match',
};

export const confirmationMessages: FieldMessages = { matchField: 'Error.password.passwords_dont_match' };
