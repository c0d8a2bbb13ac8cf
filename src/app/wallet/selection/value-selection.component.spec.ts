/*
 * Drives the rendered amount choices through real inputs and compares what is emitted, in order,
 * with what each step should add.
 */
import { TestBed } from '@angular/core/testing';
import { fill, submit } from '../../../testing/forms';
import { provideTexts } from '../../core/texts/provide-texts';
import { ValueSelectionComponent } from './value-selection.component';

it('emits a choice at once, and a typed amount as cents when it is applied', () => {
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const { componentRef, componentInstance } = TestBed.createComponent(ValueSelectionComponent);
  componentRef.setInput('otherSelectionLabel', 'Custom');
  componentRef.setInput('selectionLabelValuePairs', [
    { label: '$3.00', value: '3' },
    { label: 'Custom', value: '' },
  ]);
  const emitted: string[] = [];
  componentInstance.newSelection.subscribe((value) => emitted.push(value));
  const field = () => document.querySelector<HTMLInputElement>('form input');
  const choose = (index: number) => {
    document.querySelectorAll('input')[index].click();
    TestBed.tick();
  };
  TestBed.tick();
  expect(document.querySelector(':checked')).toBeNull();

  choose(1);
  // Only the digits count: "-3x50" leaves 350 cents, shown as "3.50". Neither opening the field
  // nor typing emits; submitting does.
  fill(field()!.id, '-3x50');
  expect(emitted).toEqual([]);
  submit();
  choose(0);
  expect(emitted).toEqual(['3.50', '3']);
  expect(field()).toBeNull();

  choose(1);
  // Choosing "$3.00" removed the field, but the typed amount is kept in the component and fills
  // the field when it opens again.
  expect(field()!.value).toBe('3.50');
});
