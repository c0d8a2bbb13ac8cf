import type { ValidatorFn } from '@angular/forms';

/** `Validators.required`, for which blanks are no text. */
export const requiredTextValidator: ValidatorFn = ({ value }) =>
  /\S/.test(value ?? '') ? null : { required: true };
