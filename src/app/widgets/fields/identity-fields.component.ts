import { Component, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { emailMessages, firstNameMessages, lastNameMessages } from './field-messages';
import { FormFieldComponent } from './form-field.component';

/** The required fields for first name, last name and e-mail address, as items of the grid around them. */
@Component({
  selector: 'app-identity-fields',
  template: `
    <app-form-field
      fieldId="{{ idPrefix() }}-first-name"
      autocomplete="given-name"
      starred
      [control]="firstName()"
      [label]="'Placeholders.first_name' | translate"
      [messages]="firstNameMessages"
    />
    <app-form-field
      fieldId="{{ idPrefix() }}-last-name"
      autocomplete="family-name"
      starred
      [control]="lastName()"
      [label]="'Placeholders.last_name' | translate"
      [messages]="lastNameMessages"
    />
    <app-form-field
      fieldId="{{ idPrefix() }}-email"
      type="email"
      autocomplete="email"
      starred
      [control]="email()"
      [label]="'Common.Labels.Email' | translate"
      [messages]="emailMessages"
    />
  `,
  styles: ':host { display: contents }',
  imports: [FormFieldComponent, TranslatePipe],
})
export class IdentityFieldsComponent {
  /** Begins the inputs' ids, since the pages of several forms may be in the document at once. */
  readonly idPrefix = input.required<string>();
  readonly firstName = input.required<FormControl>();
  readonly lastName = input.required<FormControl>();
  readonly email = input.required<FormControl>();

  protected readonly firstNameMessages = firstNameMessages;
  protected readonly lastNameMessages = lastNameMessages;
  protected readonly emailMessages = emailMessages;
}
