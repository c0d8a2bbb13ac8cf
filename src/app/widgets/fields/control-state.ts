import type { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, of, startWith, switchMap } from 'rxjs';

export type ControlState = Pick<AbstractControl, 'errors' | 'valid' | 'dirty' | 'touched'>;

/** The state of a control or form as a signal, for templates. It needs an injection context. */
export function trackControl(
  control: Signal<AbstractControl | null | undefined>,
): Signal<ControlState | undefined> {
  return toSignal(
    toObservable(control).pipe(switchMap((current) => (current ? statesOf(current) : of(undefined)))),
  );
}

/** Whether a form that is never replaced is valid, as a signal. It needs an injection context. */
export function trackValidity(form: AbstractControl): Signal<boolean> {
  return toSignal(statesOf(form).pipe(map(({ valid }) => valid)), { requireSync: true });
}

const statesOf = (control: AbstractControl) =>
  control.events.pipe(
    startWith(null),
    map((): ControlState => {
      const { errors, valid, dirty, touched } = control;
      return { errors, valid, dirty, touched };
    }),
  );
