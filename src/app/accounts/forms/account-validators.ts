import { type ValidatorFn, Validators } from '@angular/forms';

/** 8 to 25 characters, with an upper-case letter, a lower-case letter, a digit and a special character. */
export const newPasswordValidators: ValidatorFn[] = [
  Validators.required,
  Validators.minLength(8),
  Validators.maxLength(25),
  Validators.pattern(/^(?=.*[A-Z])(?=.*[a-z])(?=.*\d)(?=.*[#?!@$%^&*-]).{8,}$/),
];

const word = String.raw`[^<>()[\]\\.,;:\s@\u201c]+`;
const localPart = String.raw`${word}(\.${word})*|\u201c.+\u201c`;
const domain = String.raw`\[\d{1,3}(\.\d{1,3}){3}]|([a-zA-Z\d-]+\.)+[a-zA-Z]{2,}`;

/** Stricter than `Validators.email`: the domain must end in a dot and at least two letters. */
export const brandEmailValidator: ValidatorFn = Validators.pattern(
  new RegExp(`^(${localPart})@(${domain})$`),
);

/** An empty value passes. */
export const exactLength = (length: number): ValidatorFn[] => [
  Validators.minLength(length),
  Validators.maxLength(length),
];
