import { FormControl, FormGroup } from '@angular/forms';

type Option =
  | 'optin'
  | 'emailreceipts'
  | 'sms_opt_in'
  | 'marketing_email_subscription'
  | 'marketing_pn_subscription'
  | 'sms_subscription';

/** Which options it has depends on the settings. */
export type ContactOptionsForm = FormGroup<{ [Name in Option]?: FormControl<boolean | null> }>;

/** A form with one control for each of the given options. One without a value starts as null. */
export function buildContactOptionsForm(values: Partial<Record<Option, boolean | null>>): ContactOptionsForm {
  const controls = Object.entries(values).map(([name, value]) => [name, new FormControl(value ?? null)]);
  return new FormGroup(Object.fromEntries(controls));
}
