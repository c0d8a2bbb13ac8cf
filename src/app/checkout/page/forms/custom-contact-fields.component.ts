/*
 * Shows the contact fields of the page's shared ContactForm and passes typed phone numbers through
 * its formatter.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FormFieldComponent } from '../../../widgets/fields/form-field.component';
import { IdentityFieldsComponent } from '../../../widgets/fields/identity-fields.component';
import { keepCaret } from '../../../widgets/fields/keep-caret';
import { ContactForm } from './contact-form';

/** The four fields of the contact form, as items of the grid around them. */
@Component({
  selector: 'app-custom-contact-fields',
  templateUrl: './custom-contact-fields.component.html',
  styles: `
    :host {
      display: contents;
    }
  `,
  imports: [FormFieldComponent, IdentityFieldsComponent, TranslatePipe],
})
export class CustomContactFieldsComponent {
  private readonly contact = inject(ContactForm);

  protected readonly controls = this.contact.form.controls;
  /**
   * Keyed by the names of Angular's validator errors; minlength applies below the 14 characters of
   * a formatted number.
   */
  protected readonly phoneMessages = {
    required: 'Error.required_input.phone_required',
    minlength: 'Error.other_forms.phone_length_min',
  };

  protected onPhoneInput(event: Event): void {
    const field = event.target as HTMLInputElement;
    // Formatting can rewrite the field's text, which would throw the caret to the end when someone
    // corrects a digit in the middle.
    keepCaret(field, () => this.contact.onPhoneChange(field.value));
  }
}
