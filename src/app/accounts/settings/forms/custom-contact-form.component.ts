/*
 * Shows the contact fields of a form that the parent owns, and passes typing, submitting and
 * closing on as outputs. It saves nothing itself, so validation, formatting and the request are up
 * to the parent, which can also block the update through isUpdateDisabled.
 */
import { Component, ElementRef, afterNextRender, inject, input, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonType } from '../../../widgets/button/button-type';
import { ButtonComponent } from '../../../widgets/button/button.component';
import { FormFieldComponent } from '../../../widgets/fields/form-field.component';
import { keepCaret } from '../../../widgets/fields/keep-caret';
import { settingsMessages } from './custom-settings-rules';
import type { SettingsForm } from './settings-form';

/** The fields of the contact information. It takes the focus when it appears. */
@Component({
  selector: 'app-custom-contact-form',
  templateUrl: './custom-contact-form.component.html',
  styles: `
    .form {
      padding: var(--space-12) 0;
    }
    .buttons {
      display: grid;
      gap: var(--space-8);
      margin-top: var(--space-4);
    }
    @media (min-width: 1024px) {
      .buttons {
        grid-template-columns: 1fr 1fr;
      }
    }
  `,
  imports: [ButtonComponent, FormFieldComponent, ReactiveFormsModule, TranslatePipe],
})
export class CustomContactFormComponent {
  readonly form = input.required<SettingsForm>();
  readonly isUpdateDisabled = input(false);
  readonly phoneInput = output<string>();
  readonly birthdayKeyUp = output<KeyboardEvent>();
  readonly submitted = output<Event>();
  readonly closed = output();

  /**
   * A template reaches only members of its class, so the imported enum and messages are exposed as
   * fields.
   */
  protected readonly ButtonType = ButtonType;
  protected readonly messages = settingsMessages;

  constructor() {
    const host: HTMLElement = inject(ElementRef).nativeElement;
    // The inputs don't exist yet while the constructor runs, so the search waits for the first
    // render. The host element is fetched beforehand because inject works only during
    // construction.
    afterNextRender(() => host.querySelector('input')?.focus());
  }

  protected onPhoneInput(event: Event): void {
    const field = event.target as HTMLInputElement;
    // Outputs call their listeners synchronously, so a parent that rewrites the number does so
    // inside the callback given to keepCaret.
    keepCaret(field, () => this.phoneInput.emit(field.value));
  }
}
