/*
 * Shows the delivery-instructions field of the checkout and the messages for what is wrong in it.
 * The component holds no form of its own: the control belongs to the injected DeliveryForm, so
 * text typed here is the text that the form's toggle rewrites and its save sends.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { trackControl } from '../../../widgets/fields/control-state';
import { messagesFor } from '../../../widgets/fields/field-messages';
import { FormNoticeComponent } from '../../../widgets/fields/form-notice.component';
import { IconComponent } from '../../../widgets/icon.component';
import { DeliveryForm } from './delivery-form';

/**
 * Keyed by the name of the validation error. Angular's maxLength validator reports under
 * maxlength, so renaming that key would lose its message.
 */
const messages = {
  maxlength: 'Error.special_instruction_max_length',
  isprofane: 'Error.profanity.keep_it_pg',
  invalidChar: 'Error.other_forms.cannot_contain_special_charachters',
};

@Component({
  selector: 'app-custom-delivery-instructions',
  templateUrl: './custom-delivery-instructions.component.html',
  styles: `
    .check b,
    .check .soft {
      display: block;
    }
    .check--lines {
      padding-block: var(--space-4);
    }
    .below {
      display: flex;
      gap: var(--space-8);
      justify-content: space-between;
      margin-top: var(--space-4);
    }
    .below .soft {
      font: var(--text-small);
    }
  `,
  imports: [FormNoticeComponent, IconComponent, ReactiveFormsModule, TranslatePipe],
  host: { class: 'form' },
})
export class CustomDeliveryInstructionsComponent {
  readonly hasAddress = input(false);

  protected readonly delivery = inject(DeliveryForm);
  protected readonly control = this.delivery.form.controls.specialInstructions;

  private readonly state = trackControl(signal(this.control));
  /**
   * DeliveryForm.fillIn resets the control to pristine, so text that came with the basket raises
   * no message until it is edited. The contactless toggle marks the control dirty for this reason.
   */
  protected readonly shownMessages = computed(() =>
    this.state()?.dirty ? messagesFor(this.state()?.errors, messages).flat() : [],
  );
}
