import { Component, booleanAttribute, computed, input, linkedSignal, model, signal } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../icon.component';
import { trackControl } from './control-state';
import { type FieldMessages, messagesFor } from './field-messages';

/**
 * A labelled input with its error messages, which show once the guest has changed the field and left it. A password
 * field has a button that reveals it. The input's events bubble, so `(input)` and `(keyup)` work on this element.
 */
@Component({
  selector: 'app-form-field',
  templateUrl: './form-field.component.html',
  styleUrl: './form-field.component.css',
  imports: [IconComponent, ReactiveFormsModule, TranslatePipe],
  host: {
    '[class.invalid]': 'isInvalid()',
    '(document:mousedown)': 'isMouseDown.set($event.button === 0)',
    '(document:mouseup)': 'isMouseDown.set(false)',
    '(document:dragend)': 'isMouseDown.set(false)',
  },
})
export class FormFieldComponent {
  readonly control = input.required<FormControl>();
  /** The input's `id` and `name`. */
  readonly fieldId = input.required<string>();
  /** Translated already. */
  readonly label = input.required<string>();
  readonly type = input<'text' | 'email' | 'tel' | 'password'>('text');
  readonly autocomplete = input<string>();
  readonly inputmode = input<string>();
  /** The input takes no more characters than this. */
  readonly maxCharacters = input<number>();
  /** Adds the asterisk of a required field to the label. */
  readonly starred = input(false, { transform: booleanAttribute });
  /** The id of a hint that describes the field. */
  readonly describedBy = input<string>();
  readonly messages = input<FieldMessages>({});
  /** Shows errors while the guest is still typing. */
  readonly eager = input(false, { transform: booleanAttribute });
  /** Whether a password is hidden. */
  readonly masked = model(true);

  private readonly state = trackControl(this.control);
  protected readonly isMouseDown = signal(false);
  /** Waits for the end of a click elsewhere: a new message would push its target away from under the pointer. */
  private readonly wasLeft = linkedSignal({
    source: () => ({ touched: !!this.state()?.touched, isMouseDown: this.isMouseDown() }),
    computation: ({ touched, isMouseDown }, previous): boolean =>
      touched && (!isMouseDown || !!previous?.value),
  });

  protected readonly isInvalid = computed(() => {
    const state = this.state();
    return (this.wasLeft() || this.eager()) && !!state?.errors && state.dirty;
  });
  protected readonly shownMessages = computed(() =>
    this.isInvalid() ? messagesFor(this.state()?.errors, this.messages()) : [],
  );
  protected readonly inputType = computed(() =>
    this.type() === 'password' && !this.masked() ? 'text' : this.type(),
  );
  protected readonly descriptionIds = computed(() => {
    const errorsId = this.shownMessages().length > 0 && `${this.fieldId()}-errors`;
    return [errorsId, this.describedBy()].filter(Boolean).join(' ') || null;
  });

  /** Some password managers announce what they fill in with "change" alone, which Angular's forms ignore. */
  protected adoptFilledValue(field: HTMLInputElement): void {
    if (field.value !== (this.control().value ?? ''))
      field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}
