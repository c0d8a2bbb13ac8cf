/*
 * Drives a form field through DOM events and checks when its message shows, how the input points
 * to it, and how a filled-in value reaches the control. `beforeEach` builds a new control and
 * field for each test, so no dirty or touched state carries over. The tests then read either the
 * page's text or the control itself.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl, Validators } from '@angular/forms';
import { fill, textsOf } from '../../../testing/forms';
import { brandEmailValidator } from '../../accounts/forms/account-validators';
import { provideTexts } from '../../core/texts/provide-texts';
import { emailMessages } from './field-messages';
import { FormFieldComponent } from './form-field.component';

let control: FormControl<string | null>;
let input: HTMLInputElement;

beforeEach(async () => {
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  control = new FormControl('', [Validators.required, Validators.email, brandEmailValidator]);
  const fixture = TestBed.createComponent(FormFieldComponent);
  const inputs = { control, fieldId: 'email', label: 'Email', messages: emailMessages, describedBy: 'hint' };
  // Required inputs throw when read unset, so they are set before the first rendering.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  input = fixture.nativeElement.querySelector('input');
});

it('waits with its message until the guest has left the field, and shows a shared message once', () => {
  input.value = 'ann';
  input.dispatchEvent(new Event('input'));
  expect(textsOf('.error')).toEqual([]);

  // Typing made the control dirty, but only the blur makes it touched, which the message waits
  // for.
  input.dispatchEvent(new Event('blur'));
  expect(textsOf('#email-errors .error')).toEqual(['Enter a valid email']);
  expect(input.getAttribute('aria-invalid')).toBe('true');
  expect(input.getAttribute('aria-describedby')).toBe('email-errors hint');
});

it('shows no message after its form is reset', () => {
  fill('email', 'ann');
  // The value is now null and still fails `required`; the message goes because the control is
  // pristine again.
  control.reset();
  expect(textsOf('.error')).toEqual([]);
});

it('takes a value that a password manager announces with "change" alone', () => {
  input.value = 'ann@example.com';
  input.dispatchEvent(new Event('change'));
  expect(control.value).toBe('ann@example.com');
});
