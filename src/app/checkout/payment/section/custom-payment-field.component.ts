import { Component, computed, contentChild, effect, ElementRef, input } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { trackControl } from '../../../widgets/fields/control-state';
import { IconComponent } from '../../../widgets/icon.component';

/**
 * Gives the element marked `#field` its label and, once it has been edited, the message of its error. Unlike
 * `app-form-field` it takes any control: a list, or an input with a mask.
 */
@Component({
  selector: 'app-custom-payment-field',
  template: `
    <div class="field">
      <ng-content />
      <label [for]="inputId()">{{ label() | translate }}</label>
    </div>
    @if (message(); as message) {
      <p class="error" role="alert" [id]="inputId() + '-error'">
        <svg type="warning"></svg>
        {{ message.text ?? (message.key | translate) }}
      </p>
    }
  `,
  imports: [IconComponent, TranslatePipe],
})
export class CustomPaymentFieldComponent {
  readonly control = input.required<AbstractControl>();
  readonly inputId = input.required<string>();
  readonly label = input.required<string>();
  /** The key of the text for each error. An error whose value is a text shows that text. */
  readonly messages = input.required<Record<string, string>>();

  private readonly field = contentChild.required('field', { read: ElementRef<HTMLElement> });
  private readonly state = trackControl(this.control);

  protected readonly message = computed(() => {
    const state = this.state();
    const [name, value] = Object.entries((state?.dirty && state.errors) || {})[0] ?? [];
    if (!name) return null;
    return { key: this.messages()[name], text: typeof value === 'string' ? value : null };
  });

  constructor() {
    effect(() => {
      const field: HTMLElement = this.field().nativeElement;
      field.id = this.inputId();
      field.setAttribute('aria-invalid', String(!!this.message()));
      if (this.message()) field.setAttribute('aria-describedby', `${field.id}-error`);
      else field.removeAttribute('aria-describedby');
    });
  }
}
