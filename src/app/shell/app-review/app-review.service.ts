import { Injectable, type Type, inject } from '@angular/core';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { loadPart } from '../../core/load-part';
import { MobileAppSettings } from '../../core/models/mobile-app-settings';
import { environment } from '../../core/settings/environment';
import { storeReview } from '../../native/store-review';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';
import { Sheets } from '../../widgets/sheets/sheets';
import { AppReviewMode, AppReviewOutcome, type Feedback, type ReviewResult, isReviewDue } from './app-review';

/** Asks a guest of the phone app how it was: praise goes to the app store, a complaint to the brand. */
@Injectable({ providedIn: 'root' })
export class AppReviewService {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly ordering = inject(OloOrderingService);
  private readonly sheets = inject(Sheets);
  private readonly sentFeedback = new WeakSet<Feedback>();
  private asking?: Promise<void>;

  /** Offers the prompt at most every three months, and never after "Stop Asking". */
  async initReviewProcess(view?: Type<unknown>): Promise<void> {
    const { saidDoNotAskAboutReview, lastAppReview } = this.preferences ?? {};
    if (!environment.isMobileApp || saidDoNotAskAboutReview) return;
    if (isReviewDue(lastAppReview, new Date())) await this.createReviewModal(view);
  }

  /** Sends a complaint once, although it comes both when it is submitted and when the dialog closes with it. */
  processNegativeFeedback(feedback: Feedback): void {
    if (this.sentFeedback.has(feedback)) return;
    this.sentFeedback.add(feedback);
    // The guest has been thanked already.
    this.sendEmail(feedback).catch(() => {});
  }

  async initAppReviewProcess(): Promise<void> {
    try {
      await storeReview.requestReview();
      this.remember({ lastAppReview: new Date().toISOString() });
    } catch {
      // Where the system has no review prompt, the store's page takes its place.
      await storeReview.openStoreScreen(environment.iosAppLink).catch(console.error);
    }
  }

  setDoNotAskAgain(): void {
    this.remember({ saidDoNotAskAboutReview: true });
  }

  /** While the prompt is open, another call joins it. */
  createReviewModal(view?: Type<unknown>): Promise<void> {
    return (this.asking ??= this.askGuest(view).finally(() => (this.asking = undefined)));
  }

  sendEmail(feedback: Feedback): Promise<unknown> {
    return this.ordering.sendEmail(feedback);
  }

  private async askGuest(view?: Type<unknown>): Promise<void> {
    view ??= (await loadPart(() => import('./app-review.component'))).AppReviewComponent;
    const { data } = await this.sheets.open<ReviewResult>(view, {
      cssClass: ['app-review', 'fitted-sheet'],
      backdropDismiss: true,
      componentProps: {
        currentMode: AppReviewMode.INIT,
        onFeedback: (feedback: Feedback) => this.processNegativeFeedback(feedback),
      },
    });
    if (data?.outcome === AppReviewOutcome.DO_NOT_ASK_AGAIN) this.setDoNotAskAgain();
    if (data?.outcome === AppReviewOutcome.GOOD) await this.initAppReviewProcess();
    if (data?.outcome === AppReviewOutcome.BAD) this.processNegativeFeedback(data);
  }

  private get preferences() {
    return this.store.getValue().appState.mobileAppSettings;
  }

  private remember(change: Partial<MobileAppSettings>): void {
    this.actions.setMobileAppSettings(new MobileAppSettings({ ...this.preferences, ...change }));
  }
}
