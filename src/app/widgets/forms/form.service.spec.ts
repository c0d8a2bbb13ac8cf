/*
 * Checks that dirtyForm leaves the fields dirty with errors computed afresh from their validators,
 * and that its emitEvent flag decides whether subscribers hear of it. Each test builds its own
 * form: an empty required name, which is invalid, beside a city without validators.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormService } from './form.service';

describe('FormService', () => {
  const build = () =>
    new FormGroup({ name: new FormControl('', Validators.required), city: new FormControl('Austin') });

  it('marks every field and judges it anew', () => {
    const form = build();
    // Set by hand and backed by no validator, so it has to be gone once the field is judged anew.
    form.controls.city.setErrors({ refused: true });
    new FormService().dirtyForm(form);
    expect(form.controls.name).toMatchObject({ dirty: true, errors: { required: true } });
    expect(form.controls.city).toMatchObject({ dirty: true, errors: null });
    expect(form).toMatchObject({ dirty: true, invalid: true });
  });

  it.each([
    [true, true],
    [false, false],
  ])('tells listeners when asked to (%s)', (emitEvent, isTold) => {
    const form = build();
    const listener = vi.fn();
    form.controls.city.valueChanges.subscribe(listener);
    form.statusChanges.subscribe(listener);
    new FormService().dirtyForm(form, emitEvent);
    expect(listener.mock.calls.length > 0).toBe(isTold);
  });
});
