// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { ZenmurCMSService } from '../../../core/clients/content-client';
import { CmsContent, type ContentImage } from '../../../core/models/content';
import { getNow } from '../../../core/time/store-time';
import { ask } from '../../app/ask';
import { RootStore } from '../../root-state';
import { logFailure } from '../failure-details';
import { isShownAt } from './welcome-time';

/** Dialogs and pictures that come from the content service. */
@Injectable({ providedIn: 'root' })
export class ContentFlow {
  private readonly store = inject(RootStore);
  private readonly cms = inject(ZenmurCMSService);

  async getWelcomeModal(): Promise<void> {
    const content = await this.cms.getCMSModal(CmsContent.MODAL);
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
      return await read(this.cms);
    } catch (failure) {
      logFailure('The content service failed: ', failure);
      return undefined;
    }
  }
}
