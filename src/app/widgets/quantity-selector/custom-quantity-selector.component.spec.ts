/*
 * Draws the stepper with given inputs and checks which buttons can be pressed and what is reported
 * after each step. One helper renders it and collects the changes, for plain values and bound form
 * groups alike. Some cases call updateValue directly, so that its own bounds are tested and not
 * just the disabled buttons.
 */
import { TestBed } from '@angular/core/testing';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { CustomQuantitySelectorComponent } from './custom-quantity-selector.component';
import type { QuantityChange } from './quantity-selector-base';

/**
 * Builds a form group with one control per field. It is selected unless the fields say otherwise,
 * because they are spread last.
 */
const option = (fields: Record<string, unknown>): FormGroup =>
  new FormGroup(
    Object.fromEntries(
      Object.entries({ selected: true, ...fields }).map(([key, value]) => [key, new FormControl(value)]),
    ),
  );

describe('CustomQuantitySelectorComponent', () => {
  async function draw(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(CustomQuantitySelectorComponent);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    const changes: QuantityChange[] = [];
    fixture.componentInstance.valueChanged.subscribe((change) => changes.push(change));
    // The buttons exist only after this first rendering, which also runs the effect that
    // subscribes to a bound control.
    await fixture.whenStable();
    const [minus, plus] = fixture.nativeElement.querySelectorAll('button') as NodeListOf<HTMLButtonElement>;
    const shown = () => fixture.nativeElement.querySelector('output').textContent;
    return { fixture, changes, minus, plus, shown };
  }

  // With removing allowed the lower end is 0, so 1 can still step down; without it the end is min.
  // A max of 150 is cut to 99. An option stops at its own minimum or maximum choice quantity even
  // where min and max would let it go on.
  it.each([
    [
      { value: 1, delete: false },
      { minus: false, plus: true },
    ],
    [{ value: 1 }, { minus: true, plus: true }],
    [{ value: 0 }, { minus: false, plus: true }],
    [{ value: 99 }, { minus: true, plus: false }],
    [
      { value: 99, max: 150 },
      { minus: true, plus: false },
    ],
    [
      { value: 2, max: 2 },
      { minus: true, plus: false },
    ],
    [
      { value: 5, min: 0, max: 0, disabled: true },
      { minus: false, plus: false },
    ],
    [{ control: option({ quantity: 1, minchoicequantity: 1 }) }, { minus: false, plus: true }],
    [{ control: option({ quantity: 2, maxchoicequantity: 2 }) }, { minus: true, plus: false }],
    [
      { control: option({ quantity: 2 }), min: 2, delete: false },
      { minus: false, plus: true },
    ],
  ])('with %o can be pressed: %o', async (inputs, pressable) => {
    const { minus, plus } = await draw(inputs);
    expect({ minus: !minus.disabled, plus: !plus.disabled }).toEqual(pressable);
  });

  // From 4 with a minimum of 3, the first step gives 3, the second would give 2 and so becomes 0,
  // and the third would give -1 and is dropped without a report.
  it.each([
    { value: 2, min: 1, steps: [1, 0] },
    { value: 4, min: 3, steps: [3, 0] },
  ])('steps down from $value to $min, and then to none, once', async ({ value, min, steps }) => {
    const { fixture, changes, shown } = await draw({ value, min });
    for (let i = 0; i < 3; i++) fixture.componentInstance.updateValue(new Event('click'), -1);
    await fixture.whenStable();
    expect(changes.map((change) => change.value)).toEqual(steps);
    expect(shown()).toBe('0');
  });

  it('counts the tap that reaches the maximum, and none after it', async () => {
    const { changes, plus } = await draw({ value: 1, max: 3 });
    // Nothing waits for a redraw between the clicks, so updateValue has to hold the limit too: 1
    // becomes 2, then 3, and 4 is over the maximum.
    for (let i = 0; i < 3; i++) plus.click();
    expect(changes.map(({ value }) => value)).toEqual([2, 3]);
  });

  it('steps a bound control and deselects it below the minimum', async () => {
    const control = option({ quantity: 1, minchoicequantity: 0 });
    const { fixture, changes, minus, plus, shown } = await draw({ control });
    plus.click();
    await fixture.whenStable();
    expect(shown()).toBe('2');
    minus.click();
    minus.click();
    await fixture.whenStable();
    // Both fields are patched in one call and the group emits once for it, so each tap reports a
    // single change.
    expect(control.value).toMatchObject({ quantity: 0, selected: false });
    expect(changes.map(({ value }) => value)).toEqual([2, 1, 0]);
  });

  it('never deselects where removing is off', async () => {
    const control = option({ quantity: 2 });
    const { fixture } = await draw({ control, min: 2, delete: false });
    // Without removing, the lower end is the minimum of 2, so the step to 1 returns before it
    // touches the control.
    fixture.componentInstance.updateValue(new Event('click'), -1);
    expect(control.value).toMatchObject({ quantity: 2, selected: true });
  });

  it('stops growing once the options beside it have filled the group', async () => {
    const [own, beside] = [1, 1].map((quantity) => option({ quantity, maxaggregatequantity: 3 }));
    // The array needn't be kept: building it makes it the parent of both groups, and through that
    // the stepper finds the options beside its own.
    new FormArray([own, beside]);
    const { fixture, plus } = await draw({ control: own });
    expect(plus.disabled).toBe(false);
    // The own group doesn't emit here, only the shared parent does. The sum goes from 1 + 1 to 1 +
    // 2, which reaches the limit of 3.
    beside.patchValue({ quantity: 2 });
    await fixture.whenStable();
    expect(plus.disabled).toBe(true);
  });
});
