import { Injectable, inject } from '@angular/core';
import { loadPart } from '../../../core/load-part';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import type { ModalOptions } from '../../../core/models/screen';
import { Sheets } from '../../../widgets/sheets/sheets';

/** What a guest who wants a delivery has to know first. */
@Injectable({ providedIn: 'root' })
export class DeliveryDialogs {
  private readonly sheets = inject(Sheets);

  /** True when the guest goes on although the restaurant delivers from a certain amount only. */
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
