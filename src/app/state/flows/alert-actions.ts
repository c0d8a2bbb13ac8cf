/*
 * Turns recorded failures and texts from the content service into the one global alert. Failures
 * collect in the state's `errors`, which may hold nothing, a single failure or a list;
 * `recordedErrors` evens that out for the methods that append or show them. The alerts built here
 * all pass through `openAlertModalWith`. The content client is loaded on first need, and optional
 * content that can't be read is logged instead of failing the caller.
 */
import type { ZenmurCMSService } from '../../core/clients/content-client';
import { extractErrorMessage } from '../../core/http/failures';
import { injectPart } from '../../core/load-part';
import { CmsContent } from '../../core/models/content';
import { AlertContent } from '../../core/models/screen';
import { getNow } from '../../core/time/store-time';
import { PlainActions } from './plain-actions';
import { isShownAt } from './welcome-time';

/** The one global alert, what it says of recorded failures, and the texts that the content service adds. */
export abstract class AlertActions extends PlainActions {
  /**
   * The import at the top is type-only for the sake of this one: a value import would load the
   * client together with this module.
   */
  private readonly zenmurCMSService = injectPart(
    () => import('../../core/clients/content-client'),
    (part) => part.ZenmurCMSService,
  );

  clearErrors(): void {
    this.errors(null);
  }

  appendError(error: unknown): void {
    this.appendErrors([error]);
  }

  appendErrors(list: unknown[]): void {
    // Builds a new list and leaves the stored one untouched. As `errors` looks for the number on
    // the value it is given, a 101 inside a list doesn't end the session.
    this.errors([...this.recordedErrors, ...list]);
  }

  /** Shows what went wrong since the failures were last cleared; they stay recorded. */
  async openModalWithErrors(title: string, subTitle?: string, button?: string): Promise<void> {
    if (!this.appState.errors) return;
    // Failures without a readable text are dropped, yet the alert opens even if none is left.
    const texts = this.recordedErrors.map(extractErrorMessage).filter((text) => text !== null);
    this.openAlertModalWith(title, texts, button, subTitle);
  }

  /** What is left out stays unset: whoever shows the alert decides what that means. */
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
    // An empty title becomes 'Alert', but the button's default applies only to undefined: '' and
    // null are passed on as they are. A single text becomes a list of one.
    this.openAlertModal(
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

  /**
   * Unlike the optional content below, a failure to load or read this reaches the caller.
   */
  async getWelcomeModal(): Promise<void> {
    const cms = await this.zenmurCMSService();
    const content = await cms.getCMSModal(CmsContent.MODAL);
    if (!content?.isActive || !isShownAt(content, getNow())) return;
    // Arguments go by position, so the nulls and falses hold places up to the name and `once`. The
    // button falls back to undefined, not null, which lets the default 'OK' apply.
    this.openAlertModalWith(
      content.title1 || ' Rewards member? Don’t forget to sign in.',
      content.body || 'Not a  Rewards member? Sign up now to earn FREE stuff!',
      content.cta1Label || content.cta1Alt || undefined,
      null,
      null,
      false,
      false,
      null,
      'global-alert-from-api',
      true,
    );
  }

  /** The picture for a page, whose name is written in lower case; null when there is none. */
  async getContentImage(page: string): Promise<any> {
    const reply = await this.contentOrNothing((cms) => cms.getContentImageCMS());
    const images: any[] | undefined = reply?.content;
    // Undefined means that the list couldn't be read, null that it has no such page. Only the
    // image's side is lowered: 'menu' finds a page 'Menu', but asking for 'Menu' finds nothing.
    return images && (images.find((image) => image.page?.toLowerCase() === page) ?? null);
  }

  getModalPopup(): Promise<any> {
    return this.contentOrNothing((cms) => cms.getModalPopupCMS());
  }

  private get recordedErrors(): unknown[] {
    const { errors } = this.appState;
    if (!errors) return [];
    return Array.isArray(errors) ? errors : [errors];
  }

  private async contentOrNothing(read: (cms: ZenmurCMSService) => Promise<any>): Promise<any> {
    try {
      // Loading the client happens inside the `try` too, so a failed download is treated like a
      // failed request. Without `await` here, a rejected read would slip past the `catch`.
      return await read(await this.zenmurCMSService());
    } catch (failure) {
      this.log('The content service failed: ', failure);
    }
  }
}
