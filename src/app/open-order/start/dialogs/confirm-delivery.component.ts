/*
 * Shows one sheet for two delivery matters, told apart by `isDeliveryError`, and hands the guest's
 * answer back as the modal's result. `DeliveryDialogs` sets one of the two inputs and takes only
 * true as agreement, so closing without an answer counts as a no.
 */
import { Component, Directive, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { ButtonType } from '../../../widgets/button/button-type';
import { ButtonComponent } from '../../../widgets/button/button.component';
import { dismissTop } from '../../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../../widgets/sheets/sheet-close.component';

/** Closes with true when the guest agrees, with false when not. */
@Directive()
export abstract class ConfirmDeliveryBase {
  /** Nobody delivers to the address; otherwise it is about the minimum of `selectedLocation`. */
  readonly isDeliveryError = input(false);
  /**
   * Stays null when the dialog is about an address that nobody delivers to.
   */
  readonly selectedLocation = input<Restaurant | null>(null);

  private readonly dialogs = inject(ModalController);

  async dismissModal(result?: boolean): Promise<void> {
    await dismissTop(this.dialogs, result);
  }
}

@Component({
  selector: 'app-confirm-delivery',
  templateUrl: './confirm-delivery.component.html',
  imports: [ButtonComponent, SheetCloseComponent, TranslatePipe],
})
export class ConfirmDeliveryComponent extends ConfirmDeliveryBase {
  /**
   * Angular templates see the members of the class, not the imports of its file.
   */
  protected readonly ButtonType = ButtonType;
}
