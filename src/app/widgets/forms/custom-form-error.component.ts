import { Component, computed } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, of, startWith, switchMap } from 'rxjs';
import { IconComponent } from '../icon.component';
import { FormErrorBase } from './form-error-base';

/** Shows its content while the field has the error and the guest has changed it. */
@Component({
  selector: 'app-custom-form-error',
  template: `
    @if (isShown()) {
      <p class="error {{ style() }}" role="alert">
        <svg type="warning"></svg>
        <span><ng-content /></span>
      </p>
    }
  `,
  imports: [IconComponent],
})
export class CustomFormErrorComponent extends FormErrorBase {
  /** A control is no signal; its events say when to look at it again. */
  private readonly state = toSignal(
    toObservable(this.control).pipe(
      switchMap(
        (control) =>
          control?.events.pipe(
            startWith(null),
            map(() => readState(control)),
          ) ?? of(null),
      ),
    ),
  );
  protected readonly isShown = computed(() => {
    const state = this.state();
    return !!state && !state.pristine && !!state.errors?.[this.key()];
  });
}

const readState = ({ pristine, errors }: AbstractControl) => ({ pristine, errors });
