/*
 * Builds the typed forms for the settings and for a password change, and has helpers that read or
 * copy their values. The zip and birthday controls are optional in the type because
 * buildSettingsForm leaves them out; a caller may add them later. The dirty flags link the
 * helpers: changedValues reads them and resetTo clears them, so a form that was just reset reports
 * no changes.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { AuthenticatedUser } from '../../../core/models/account/user';
import { matchFieldValidator } from '../../../widgets/forms/match-field-validator';
import { requiredTextValidator } from '../../../widgets/forms/required-text-validator';
import { newPasswordValidators } from '../../forms/account-validators';
import { phoneValidators } from '../../forms/phone-number';

type TextControl = FormControl<string | null>;

export type SettingsForm = FormGroup<{
  firstname: TextControl;
  lastname: TextControl;
  emailaddress: TextControl;
  contactdetails: TextControl;
  optin: FormControl<boolean | null>;
  zip?: TextControl;
  birthday?: TextControl;
}>;

/**
 * The guest's record may have either spelling of a field: firstname wins over firstName, and null
 * remains if both are missing. An empty string counts as present, so it doesn't fall through to
 * the second spelling.
 */
export function buildSettingsForm(guest: AuthenticatedUser | null | undefined, phone?: string): SettingsForm {
  const nameValidators = [requiredTextValidator, Validators.maxLength(30)];
  const emailValidators = [Validators.required, Validators.email, Validators.maxLength(60)];
  return new FormGroup<SettingsForm['controls']>({
    firstname: new FormControl(guest?.firstname ?? guest?.firstName ?? null, nameValidators),
    lastname: new FormControl(guest?.lastname ?? guest?.lastName ?? null, nameValidators),
    emailaddress: new FormControl(guest?.emailaddress ?? guest?.email ?? null, emailValidators),
    contactdetails: new FormControl(phone ?? null, [Validators.required, ...phoneValidators]),
    optin: new FormControl(null),
  });
}

/** The values of the controls that the guest has changed. */
export const changedValues = <Form extends FormGroup>(form: Form | null): Partial<Form['value']> =>
  Object.fromEntries(
    Object.entries(form?.controls ?? {}).flatMap(([name, { dirty, value }]) =>
      dirty ? [[name, value]] : [],
    ),
  ) as Partial<Form['value']>;

/** Gives `form` the values and disabled states of `source`. */
export function resetTo(form: SettingsForm, source: SettingsForm): void {
  // Passing value and disabled together keeps a locked field locked after the reset. A control
  // that only the source has is skipped, and one that only the form has keeps its value.
  for (const [name, { value, disabled }] of Object.entries(source.controls)) {
    form.get(name)?.reset({ value, disabled });
  }
}

/**
 * The confirmation refers to its sibling by control name, so renaming newpassword means changing
 * that string too.
 */
export const buildPasswordForm = () =>
  new FormGroup({
    currentpassword: new FormControl<string | null>(null, Validators.required),
    newpassword: new FormControl<string | null>(null, newPasswordValidators),
    newpasswordconfirm: new FormControl<string | null>(null, [
      Validators.required,
      matchFieldValidator('newpassword'),
    ]),
  });
