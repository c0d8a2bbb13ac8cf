import { Injectable, inject } from '@angular/core';
import { loadPart } from '../../../core/load-part';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import type { ModalOptions } from '../../../core/models/screen';
import { Sheets } from '../../../widgets/sheets/sheets';

/** The dialogs about a delivery's minimum, and about an address that no restaurant serves. */
@Injectable({ providedIn: 'root' })
export class DeliveryDialogs {
  private readonly sheets = inject(Sheets);

  /** True when the guest accepts the restaurant's minimum for deliveries. */
  confirmMinimum(selectedLocation: Restaurant, options?: ModalOptions): Promise<boolean> {
    return this.open({ selectedLocation }, options);
  }

  /** No restaurant delivers to the address. */
  alertDeliveryUnavailable(options?: ModalOptions): Promise<boolean> {
    return this.open({ isDeliveryError: true }, options);
  }

  private async open(componentProps: Record<string, unknown>, options?: ModalOptions): Promise<boolean> {
    const { ConfirmDeliveryComponent } = await loadPart(() => import('./confirm-delivery.component'));
    const own = { cssClass: 'delivery-modal', componentProps };
    const { data } = await this.sheets.open(ConfirmDeliveryComponent, own, options);
    return data === true;
  }
}
