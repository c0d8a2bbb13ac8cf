import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';

/** The alerts that the steps of the order-type dialog share. */
@Injectable({ providedIn: 'root' })
export class OrderTypeAlerts {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);

  /** Gives the backend's reason, else a general one. Settles when the alert is closed. */
  async showFailure(failure: unknown): Promise<void> {
    await ask(this.store, {
      title: this.translate.instant('Common.Labels.Alert'),
      description: [extractErrorMessage(failure) || this.translate.instant('Error.bag_not_updated')],
      button: this.translate.instant('Common.Labels.Okay'),
    });
  }

  /** Leads to the delivery finder once the guest has agreed. */
  async confirmSwitchToDelivery(): Promise<void> {
    const answer = await ask(this.store, {
      title: this.translate.instant('Order_Type.switch_to_delivery.title'),
      description: [this.translate.instant('Order_Type.switch_to_delivery.description')],
      button: this.translate.instant('Order_Type.switch_to_delivery.confirm'),
      closeButton: this.translate.instant('Order_Type.switch_to_delivery.cancel'),
      hasCloseButton: true,
    });
    if (answer === 'primary') await this.router.navigateByUrl('/order/actions/delivery');
  }
}
