import type { AbstractControl, ValidatorFn } from '@angular/forms';

/** For a field that repeats its sibling `otherName`; it is checked again when the sibling changes. */
export function matchFieldValidator(otherName: string): ValidatorFn {
  let other: AbstractControl | null = null;

  return (control) => {
    if (!control.parent) return null;
    if (!other) {
      other = control.parent.get(otherName);
      if (!other) throw new Error('matchFieldValidator(): other control is not found in parent group');
      other.valueChanges.subscribe(() => control.updateValueAndValidity());
    }
    return other.value === control.value ? null : { matchField: true };
  };
}
