import { Injectable } from '@angular/core';
import { FormGroup } from '@angular/forms';

@Injectable({ providedIn: 'root' })
export class FormService {
  /** Lets every field show its message at once, as if the guest had been through all of them. */
  dirtyForm(form: FormGroup, emitEvent = true): void {
    form.markAsDirty({ emitEvent });
    for (const control of Object.values(form.controls)) {
      control.setErrors(null, { emitEvent });
      control.markAsDirty({ emitEvent });
      control.updateValueAndValidity({ emitEvent });
    }
    form.updateValueAndValidity({ emitEvent });
  }
}
