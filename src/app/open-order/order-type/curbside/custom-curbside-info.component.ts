/*
 * Puts the curbside form into the order-type dialog or a sheet of its own. The base class builds
 * the form and writes the answers; this class adds the focus on a missing answer, the way back and
 * the switch to delivery, and sends each result straight to the sheet.
 */
import { Component, ElementRef, inject, output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { BusyDirective } from '../../../widgets/busy/busy.directive';
import { focusFirstInvalid } from '../../../widgets/fields/focus-first-invalid';
import { CustomFormErrorComponent } from '../../../widgets/forms/custom-form-error.component';
import { CustomDeliveryOfferComponent } from '../custom-delivery-offer.component';
import { CurbsideInfoBase } from './curbside-info-base';

/** The curbside questions with their buttons. Saving closes the sheet, also when the form is only one of its steps. */
@Component({
  selector: 'app-custom-curbside-info',
  templateUrl: './custom-curbside-info.component.html',
  styles: `
    :host,
    form {
      display: flex;
      flex: 1 0 auto;
      flex-direction: column;
    }
    .form {
      flex: 1 0 auto;
      align-content: start;
      padding-block: var(--space-12);
    }
    .actions {
      padding: 0;
    }
    app-custom-form-error:not(:empty) {
      display: block;
      margin-top: var(--space-4);
    }
  `,
  imports: [
    BusyDirective,
    CustomDeliveryOfferComponent,
    CustomFormErrorComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class CustomCurbsideInfoComponent extends CurbsideInfoBase {
  readonly goBack = output<boolean>();

  private readonly host: HTMLElement = inject(ElementRef).nativeElement;

  /**
   * The base marks the fields of an invalid form and sends nothing.
   */
  override submit(): Promise<void> {
    focusFirstInvalid(this.host);
    return super.submit();
  }

  /**
   * Skips the base's branch on `belongsToSlideGroup`: the result closes the sheet and doesn't go
   * through `outputSuccess`.
   */
  override handleDismiss(result: boolean): void {
    this.dismissSheet(result);
  }

  /**
   * Ignored while answers are being written, because the save ends by closing the sheet, even if
   * the guest had gone back by then.
   */
  handlePreviousSlide(): void {
    if (!this.saving.isPending()) this.goBack.emit(true);
  }

  confirmSwitchToDelivery(): Promise<void> {
    this.dismissSheet(false);
    return this.alerts.confirmSwitchToDelivery();
  }
}
