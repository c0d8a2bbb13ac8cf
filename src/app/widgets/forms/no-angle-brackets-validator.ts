import type { ValidatorFn } from '@angular/forms';

/** Keeps markup, also in full-width letters and with guillemets, out of names and addresses. */
export const noAngleBracketsValidator = (): ValidatorFn => (control) =>
  /[<>＜＞«»]/.test(control.value ?? '') ? { invalidChar: true } : null;
