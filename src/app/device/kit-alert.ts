// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type { AlertContent } from '../core/models/screen';
import { AppStateActions } from '../state/app/app-state-actions';

/** Shows an alert's content in Ionic's `ion-alert`. */
@Injectable({ providedIn: 'root' })
export class KitAlert {
  private readonly alerts = inject(AlertController);
  private readonly appStateActions = inject(AppStateActions);

  /** Returns how the alert was closed; null when it could not be shown. */
  async show(content: AlertContent): Promise<string | null> {
    // A failure of either `create` or `present` ends here as null, and then neither the app state
    // nor the callback hears of the alert.
    const alert = await this.open(content).catch(() => null);
    if (!alert) return null;

    const { data, role } = await alert.onDidDismiss();
    // With `cancelTriggersCallback` the close button is the one that confirms. A tap on the
    // backdrop brings neither of these roles and no data, so it counts as not confirmed in both
    // cases.
    const isConfirmed = content.cancelTriggersCallback
      ? role === 'cancel' || data === false
      : role === 'confirm' || data === true;
    if (isConfirmed) this.appStateActions.confirmAlert();
    this.appStateActions.closeAlertModal();
    content.callback?.(isConfirmed);
    // Unconfirmed endings show the raw data: the main button under `cancelTriggersCallback` gives
    // `false || true`, thus "Closed with: true", though the callback got false.
    return `Closed with: ${isConfirmed || data}`;
  }

  private async open({ title, description, button, closeButton, ...content }: AlertContent) {
    const closing = (text: string | null, role: string, answer: boolean) => ({
      text: text ?? '',
      role,
      // Returning false stops Ionic from closing the alert by itself, so that the explicit
      // `dismiss` can pass the answer on as `data`.
      handler: () => {
        void alert.dismiss(answer, role);
        return false;
      },
    });
    const alert = await this.alerts.create({
      header: title ?? undefined,
      message: description?.[0],
      backdropDismiss: content.backdropDismiss ?? true,
      buttons: [
        ...(content.hasCloseButton
          ? [{ ...closing(closeButton, 'cancel', false), cssClass: 'secondary' }]
          : []),
        closing(button, 'confirm', true),
      ],
    });
    await alert.present();
    return alert;
  }
}
