/*
 * Collects a new password and the consents for an account that moves, and emits them as one
 * `Migration`. The form group holds the values; signals made from it keep the view in step with
 * validity and errors. `migrateUser` emits only when the group is valid, and the parent answers
 * through `errorMessage`.
 */
import {
  Component,
  type ElementRef,
  afterNextRender,
  computed,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../widgets/button/button.component';
import { trackControl, trackValidity } from '../../widgets/fields/control-state';
import { confirmationMessages, passwordMessages } from '../../widgets/fields/field-messages';
import { FormFieldComponent } from '../../widgets/fields/form-field.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { matchFieldValidator } from '../../widgets/forms/match-field-validator';
import { newPasswordValidators } from '../forms/account-validators';
import { CustomConsentsComponent } from '../forms/custom-consents.component';

/** What a guest chooses for an account that moves from the brand's former app. */
export interface Migration {
  password: string;
  terms_and_conditions: boolean;
  /**
   * The two subscriptions are the boxes `email_promo` and `push_notifications` under other names.
   */
  marketing_email_subscription: boolean;
  marketing_pn_subscription: boolean;
}

/** The form that moves an account. It only collects the values; the sign-in page sends them. */
@Component({
  selector: 'app-custom-loyalty-migration',
  templateUrl: './custom-loyalty-migration.component.html',
  imports: [
    ButtonComponent,
    CustomConsentsComponent,
    FormFieldComponent,
    FormNoticeComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class CustomLoyaltyMigrationComponent {
  /** Tells a password manager whose password this is. */
  readonly email = input('');
  readonly errorMessage = input('');
  readonly migrate = output<Migration>();

  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  /**
   * The consent names match `ConsentControls`, so the group's controls fit
   * `CustomConsentsComponent`. Terms start at null, which `requiredTrue` rejects until the box is
   * ticked; the other two start ticked and have no validator, so a guest can clear them and still
   * go on.
   */
  protected readonly setPasswordForm = new FormGroup({
    password: new FormControl('', newPasswordValidators),
    confirmPassword: new FormControl('', [Validators.required, matchFieldValidator('password')]),
    terms_and_conditions: new FormControl<boolean | null>(null, Validators.requiredTrue),
    email_promo: new FormControl(true),
    push_notifications: new FormControl(true),
  });
  protected readonly isValid = trackValidity(this.setPasswordForm);
  protected readonly passwordMessages = passwordMessages;
  /**
   * `trackControl` takes a signal; this one is never set again, as the control stays the same.
   */
  private readonly confirmation = trackControl(signal(this.setPasswordForm.controls.confirmPassword));
  /** An empty confirmation is only missing, not also different. */
  protected readonly confirmationMessages = computed(() =>
    this.confirmation()?.errors?.['required'] ? passwordMessages : confirmationMessages,
  );

  constructor() {
    // This step replaces the form that had the focus.
    afterNextRender(() => this.heading().nativeElement.focus());
  }

  protected migrateUser(): void {
    // Past this line the password meets its rules, equals the confirmation, and the terms are
    // accepted.
    if (this.setPasswordForm.invalid) return;
    const { password, terms_and_conditions, email_promo, push_notifications } = this.setPasswordForm.value;
    // The fallbacks only satisfy the types, since form values may be null or undefined: a valid
    // form has a password. `confirmPassword` is left out, having done its work in the validator.
    this.migrate.emit({
      password: password ?? '',
      terms_and_conditions: !!terms_and_conditions,
      marketing_email_subscription: !!email_promo,
      marketing_pn_subscription: !!push_notifications,
    });
  }
}
