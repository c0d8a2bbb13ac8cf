import { Directive, input } from '@angular/core';
import type { AbstractControl } from '@angular/forms';

/** The line below a field that says what is wrong with it. */
@Directive()
export abstract class FormErrorBase {
  readonly control = input<AbstractControl | null>(null);
  /** The name of the error that the line is for. */
  readonly key = input('required');
  /** The style class of the line. */
  readonly style = input('invalid-feedback');
}
