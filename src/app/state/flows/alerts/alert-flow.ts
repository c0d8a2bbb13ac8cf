// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import type { ZenmurCMSService } from '../../../core/clients/content-client';
import { extractErrorMessage } from '../../../core/http/failures';
import { injectPart } from '../../../core/load-part';
import { CmsContent, type ContentImage } from '../../../core/models/content';
import { AlertContent } from '../../../core/models/screen';
import { getNow } from '../../../core/time/store-time';
import { ask } from '../../app/ask';
import { RootStore } from '../../root-state';
import { logFailure } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { isShownAt } from './welcome-time';

/** The one global alert, and the dialogs whose texts come from the content service. */
@Injectable({ providedIn: 'root' })
export class AlertFlow {
  private readonly store = inject(RootStore);
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly loadCms = injectPart(
    () => import('../../../core/clients/content-client'),
    (part) => part.ZenmurCMSService,
  );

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

  async getWelcomeModal(): Promise<void> {
    const cms = await this.loadCms();
    const content = await cms.getCMSModal(CmsContent.MODAL);
    if (!content?.isActive || !isShownAt(content, getNow())) return;
    void ask(this.store, {
      title: content.title1 || ' Rewards member? Don’t forget to sign in.',
      description: [content.body || 'Not a  Rewards member? Sign up now to earn FREE stuff!'],
      button: content.cta1Label || content.cta1Alt || 'OK',
      name: 'global-alert-from-api',
      once: true,
    });
  }

  /** The picture for a page, named in lower case. Null when it has none, undefined when the list can't be read. */
  async getContentImage(page: string): Promise<ContentImage | null | undefined> {
    const reply = await this.readOptionalContent((cms) => cms.getContentImageCMS());
    const images = reply?.content;
    return images && (images.find((image) => image.page?.toLowerCase() === page) ?? null);
  }

  getModalPopup(): Promise<unknown> {
    return this.readOptionalContent((cms) => cms.getModalPopupCMS());
  }

  private async readOptionalContent<T>(read: (cms: ZenmurCMSService) => Promise<T>): Promise<T | undefined> {
    try {
      return await read(await this.loadCms());
    } catch (failure) {
      logFailure('The content service failed: ', failure);
      return undefined;
    }
  }
}
