// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { extractErrorMessage } from '../../../core/http/failures';
import { AlertContent } from '../../../core/models/screen';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';

/** The one global alert. */
@Injectable({ providedIn: 'root' })
export class AlertFlow {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);

  /** Shows what went wrong since the failures were last cleared; they stay recorded. */
  async openModalWithErrors(title: string, subTitle?: string, button?: string): Promise<void> {
    if (!this.state.current.errors) return;
    const texts = this.failures.list.map(extractErrorMessage).filter((text) => text !== null);
    this.openAlertModalWith(title, texts, button, subTitle);
  }

  /** Opens the alert. An omitted option stays undefined, and the alert component picks its default. */
  openAlertModalWith(
    title?: string | null,
    description?: string | string[] | null,
    button: string | null = 'OK',
    subTitle?: string | null,
    closeButton?: string | null,
    hasCloseButton?: boolean,
    hasFormField?: boolean,
    callback?: AlertContent['callback'],
    name?: string | null,
    once?: boolean,
    kitAlert?: boolean,
    cancelTriggersCallback?: boolean,
    forceKitAlert?: boolean,
    backdropDismiss?: boolean,
    canDismiss?: boolean,
    cssClass?: string | null,
    assetSrcPath?: string | null,
  ): void {
    this.state.dispatch(
      'OPEN_ALERT_MODAL',
      new AlertContent({
        title: title || 'Alert',
        description: Array.isArray(description) ? description : [description],
        button,
        subTitle,
        closeButton,
        hasCloseButton,
        hasFormField,
        callback,
        name,
        once,
        kitAlert,
        cancelTriggersCallback,
        forceKitAlert,
        backdropDismiss,
        canDismiss,
        cssClass,
        assetSrcPath,
      }),
    );
  }
}
