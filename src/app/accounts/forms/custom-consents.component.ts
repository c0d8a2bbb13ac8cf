/*
 * Shows three consent boxes on controls that the surrounding form owns, so their values and
 * validators stay with that form. Only the terms have a message here.
 */
import { Component, computed, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../core/settings/environment';
import { trackControl } from '../../widgets/fields/control-state';
import { CustomFormErrorComponent } from '../../widgets/forms/custom-form-error.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';

/**
 * A form must use exactly these names to be able to pass its `controls`.
 */
export type ConsentControls = Record<
  'email_promo' | 'push_notifications' | 'terms_and_conditions',
  FormControl
>;

/** The three boxes of a guest who joins the loyalty programme: e-mails, push notifications and its terms. */
@Component({
  selector: 'app-custom-consents',
  templateUrl: './custom-consents.component.html',
  styles: ':host { display: block; }',
  imports: [CustomFormErrorComponent, OutsideLinkDirective, ReactiveFormsModule, TranslatePipe],
})
export class CustomConsentsComponent {
  /** The `controls` of the form. */
  readonly controls = input.required<ConsentControls>();

  protected readonly termsLink = environment.links.loyaltyTerms;
  /**
   * Wrapped in `computed` because a required input can't be read yet while the fields are
   * initialised.
   */
  private readonly terms = trackControl(computed(() => this.controls().terms_and_conditions));
  /**
   * Needs `dirty` too: a box that nobody has touched is invalid, but not yet refused.
   */
  protected readonly areTermsRefused = computed(() => !!this.terms()?.errors && !!this.terms()?.dirty);
}
