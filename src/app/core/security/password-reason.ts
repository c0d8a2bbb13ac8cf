// The platform's interface: nothing in this app uses what follows.

import type { AbstractControl } from '@angular/forms';
import { environment } from '../settings/environment';

const rules: [RegExp, string][] = [
  [/[A-Z]/, '1 uppercase letter'],
  [/\d/, '1 number'],
];

/** Why a password won't do, as a sentence; null when every named rule is kept. */
export function passwordInvalidReason(
  password: Pick<AbstractControl, 'value' | 'errors'> | null,
  translate: (key: string) => string,
): string | null {
  const errors = password?.errors ?? {};
  const isLengthWrong = ['minlength', 'required', 'maxlength'].some((name) => name in errors);
  // A wrong length has its own sentence on the page, which this one continues.
  const start = isLengthWrong
    ? ' ' + translate('Common.Labels.Include')
    : translate('Error.password.password_must_include');

  if (!environment.showMissingPasswordRequirement) {
    return ended(`${start}  ${translate('Error.password.password_requirements')}`);
  }
  const missing = rules.filter(([rule]) => !rule.test(password?.value ?? '')).map(([, text]) => text);
  return missing.length ? ended(`${start} ${missing.join(', ')}`) : null;
}

const ended = (sentence: string) => (/[.*]$/.test(sentence) ? sentence : sentence + '.');
