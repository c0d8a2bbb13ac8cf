import { Component, computed } from '@angular/core';
import { trackControl } from '../fields/control-state';
import { IconComponent } from '../icon.component';
import { FormErrorBase } from './form-error-base';

/** Shows its content while the field has the error and the guest has changed it. */
@Component({
  selector: 'app-custom-form-error',
  template: `
    @if (isShown()) {
      <p class="error {{ style() }}" role="alert">
        <svg type="warning"></svg>
        <span><ng-content /></span>
      </p>
    }
  `,
  imports: [IconComponent],
})
export class CustomFormErrorComponent extends FormErrorBase {
  private readonly state = trackControl(this.control);

  protected readonly isShown = computed(() => {
    const state = this.state();
    return !!state?.dirty && !!state.errors?.[this.key()];
  });
}
