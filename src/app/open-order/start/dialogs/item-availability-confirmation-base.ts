import { Directive, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { BasketProduct } from '../../../core/models/basket/basket-product';
import { ButtonType } from '../../../widgets/button/button-type';
import { dismissTop } from '../../../widgets/sheets/inject-dismiss';
import { AvailabilityService } from '../../availability/availability.service';

/** Asks whether lines that a restaurant can't make may leave the order; closes with true when they may. */
@Directive()
export abstract class ItemAvailabilityConfirmationBase {
  readonly invalids = input<BasketProduct[]>([]);

  protected readonly ButtonType = ButtonType;

  private readonly dialogs = inject(ModalController);
  private readonly availability = inject(AvailabilityService);

  async submitDecision(result: boolean): Promise<void> {
    await this.dismissModal(result);
    this.availability.locationIsClosed = false;
  }

  async dismissModal(result?: boolean): Promise<void> {
    await dismissTop(this.dialogs, result);
  }

  /** Menus mark some names with a star, which means nothing here. */
  displayUnavailableItemNames(name?: string | null): string {
    return name?.replace('*', '') ?? '';
  }
}
