import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { extractErrorMessage } from '../../core/http/failures';
import { Alerts } from '../../widgets/alerts/alerts';

/** The alerts that the steps of the order-type dialog share. */
@Injectable({ providedIn: 'root' })
export class OrderTypeAlerts {
  private readonly alerts = inject(Alerts);
  private readonly router = inject(Router);

  /** Gives the backend's reason, else a general one. Settles when the alert is closed. */
  async showFailure(failure: unknown): Promise<void> {
    await this.alerts.ask({
      title: 'Common.Labels.Alert',
      description: extractErrorMessage(failure) || 'Error.bag_not_updated',
      button: 'Common.Labels.Okay',
    });
  }

  /** Leads to the delivery finder once the guest has agreed. */
  async confirmSwitchToDelivery(): Promise<void> {
    const isAgreed = await this.alerts.confirm({
      title: 'Order_Type.switch_to_delivery.title',
      description: 'Order_Type.switch_to_delivery.description',
      button: 'Order_Type.switch_to_delivery.confirm',
      closeButton: 'Order_Type.switch_to_delivery.cancel',
    });
    if (isAgreed) await this.router.navigateByUrl('/order/actions/delivery');
  }
}
