/*
 * Mounts the directive on a real input bound to a form control, since its work depends on the
 * order in which it and the form hear an input event. The helper show() renders the host with a
 * text and countries, and hands back type(), which plays one keystroke and returns what the field
 * then holds.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ZipCodeDirective } from './zip-code.directive';

@Component({
  template: `<input zip-code [countries]="countries()" [formControl]="control" />`,
  imports: [ReactiveFormsModule, ZipCodeDirective],
})
class FormComponent {
  readonly countries = signal<string[]>([]);
  readonly control = new FormControl('');
}

async function show(text = '', countries: string[] = []) {
  const fixture = TestBed.createComponent(FormComponent);
  const { control, countries: listed } = fixture.componentInstance;
  control.setValue(text);
  listed.set(countries);
  // By then the first render has put the text into the field, and the directive has formatted it.
  await fixture.whenStable();
  const field: HTMLInputElement = fixture.nativeElement.querySelector('input');
  const type = (typed: string) => {
    field.value = typed;
    // Assigning the value fires no event, so one is sent by hand. Listeners run before
    // dispatchEvent returns, so the formatted text can be read at once.
    field.dispatchEvent(new Event('input'));
    return field.value;
  };
  return { fixture, field, control, listed, type };
}

describe('ZipCodeDirective', () => {
  it('formats what the guest types, and lets the hyphen be deleted', async () => {
    const { type, control } = await show();
    // The order matters, because the directive compares each text with the previous one. "K1A"
    // after "K1A-" is a deletion and stays bare, whereas "1a2" after "12345" is shorter too but no
    // beginning of it, and gets its hyphen.
    for (const [typed, shown] of [
      ['k', 'K'],
      ['K1', 'K1'],
      ['K1a', 'K1A-'],
      ['K1A-0', 'K1A-0'],
      ['K1A-0b', 'K1A-0B'],
      ['K1A-0b1', 'K1A-0B1'],
      ['K1A-0B12', 'K1A-0B1'],
      ['K1A-0', 'K1A-0'],
      ['K1A-', 'K1A-'],
      ['K1A', 'K1A'],
      ['K1', 'K1'],
      ['k1a 0b1', 'K1A-0B1'],
      ['12345-6789', '12345'],
      ['1a2', '1A2-'],
    ]) {
      expect(type(typed)).toBe(shown);
      expect(control.value).toBe(shown);
    }
  });

  it('formats what the form filled in, in field and form', async () => {
    const { field, control } = await show('k1a 0b1');
    expect([field.value, control.value]).toEqual(['K1A-0B1', 'K1A-0B1']);
  });

  // A code has to fit one of the listed countries. "mx" has no pattern, so nothing passes for it,
  // while an empty list lets even "1" through.
  it.each([
    ['12345', ['us'], true],
    ['1234', ['us'], false],
    ['K1A-0B1', ['us'], false],
    ['K1A-0B1', ['us', 'ca'], true],
    ['12345', ['mx'], false],
    ['1', [], true],
  ])('takes "%s" for the countries %o: %s', async (text, countries, isValid) => {
    const { control } = await show(text, countries);
    expect(control.errors).toEqual(isValid ? null : { pattern: true });
  });

  it('judges again when the countries change', async () => {
    const { fixture, control, listed } = await show('K1A-0B1', ['us']);
    // The text stays the same: only the changed input makes the directive ask the form to validate
    // again.
    listed.set(['ca']);
    await fixture.whenStable();
    expect(control.valid).toBe(true);
  });
});
