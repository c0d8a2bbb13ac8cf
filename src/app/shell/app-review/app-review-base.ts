/*
 * Moves the guest from panel to panel by setting currentMode, and closes the dialog at once for an
 * answer other than BAD. A valid form is turned into one Feedback object, which goes to onFeedback
 * before the thanks appear and stays in feedbackData. The guest and the last order are read from
 * the store when that object is built, whereas the first name and the app version are fetched when
 * the dialog is created.
 */
import { Directive, inject, input, model } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';
import { UtilService } from '../../core/util.service';
import { appInfo } from '../../native/identity/app-info';
import { RootStore } from '../../state/root-state';
import { FormService } from '../../widgets/forms/form.service';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { Sheets } from '../../widgets/sheets/sheets';
import { WheelComponent } from '../../widgets/sheets/wheel.component';
import { AppReviewMode, AppReviewOutcome, type Feedback } from './app-review';

const defaultCategories = ['App Usability Issue', 'Food Quality', 'Bad Experience with Team Member'];

/**
 * A function, so that the two fields don't share one control. Being non-nullable, a field returns
 * to '' on reset and not to null.
 */
const requiredText = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** The review prompt's steps: the question, and for an unhappy guest an apology, a short form and thanks. */
@Directive()
export abstract class AppReviewBase {
  /**
   * A model, since the opener sets the first panel and the steps below write the later ones.
   */
  readonly currentMode = model(AppReviewMode.INIT);
  readonly issueCategories = input<string[]>();
  /** Gets the complaint when it is submitted: the guest may never press "Done". */
  readonly onFeedback = input<(feedback: Feedback) => void>();

  private readonly store = inject(RootStore);
  private readonly sheets = inject(Sheets);
  private readonly formService = inject(FormService);
  private readonly translate = inject(TranslateService);
  private readonly utilService = inject(UtilService);
  /**
   * Stays null until the app's info arrives, and for good if that fails; the complaint then
   * carries null.
   */
  private appVersion: string | null = null;
  private isPicking = false;

  protected readonly dismissModal = injectDismiss();
  protected readonly feedbackResponseTypes = AppReviewOutcome;
  /**
   * Read once, so a sign-in while the dialog is open doesn't change the greeting.
   */
  protected readonly userFirstName = this.store.getValue().appState.authentication?.firstname;
  protected readonly feedBackForm = new FormGroup({ issueCategory: requiredText(), details: requiredText() });
  /** Which of the fields show their message. */
  protected readonly missing = toSignal(
    this.feedBackForm.events.pipe(
      map(() => {
        const { issueCategory, details } = this.feedBackForm.controls;
        // An empty field is invalid from the start. Asking for dirty as well keeps its message
        // back until the field has been edited or marked.
        return {
          issueCategory: issueCategory.dirty && issueCategory.invalid,
          details: details.dirty && details.invalid,
        };
      }),
    ),
    { initialValue: { issueCategory: false, details: false } },
  );
  protected feedbackData?: Feedback;

  constructor() {
    appInfo.getInfo().then(
      ({ version }) => (this.appVersion = version),
      // A complaint is worth sending without the version.
      () => {},
    );
  }

  protected handleInitialResponse(outcome: AppReviewOutcome): void {
    if (outcome === AppReviewOutcome.BAD) this.handleNextSlide(AppReviewMode.NEGATIVE);
    else this.dismissModal({ outcome });
  }

  protected handleNegativeResponse(): void {
    // Also clears the dirty marks, so the form opens without messages.
    this.feedBackForm.reset();
    this.handleNextSlide(AppReviewMode.FEEDBACK);
  }

  protected handleNegativeFeedback(event: Event): void {
    // Otherwise the browser would submit the form itself and reload the page.
    event.preventDefault();
    // The guest stays on the form, and no complaint is built from a missing category or
    // description.
    if (this.feedBackForm.invalid) return this.formService.dirtyForm(this.feedBackForm);
    // A second submit reuses the first object. AppReviewService tells complaints apart by
    // identity, so a rebuilt one would be sent again, even with the same words.
    this.feedbackData ??= this.buildFeedback();
    this.onFeedback()?.(this.feedbackData);
    this.handleNextSlide(AppReviewMode.THANK_YOU);
  }

  protected handleNextSlide(mode: AppReviewMode): void {
    this.currentMode.set(mode);
  }

  protected getIssueTypes(): string[] {
    // The defaults stand in for a missing list; an empty one is kept as it is.
    return this.issueCategories() ?? defaultCategories;
  }

  protected async openPicker(): Promise<void> {
    // Presses while the wheel is opening or open are ignored. The finally below lifts the block
    // even when opening fails, or the field would stay dead.
    if (this.isPicking) return;
    this.isPicking = true;
    const { issueCategory } = this.feedBackForm.controls;
    const options = this.getIssueTypes();
    // The wheel starts at the current choice: "Food Quality" is index 1 of the defaults. With
    // nothing chosen indexOf gives -1, which is raised to 0.
    const componentProps = {
      label: this.translate.instant('App_Review.feedback.select_category'),
      options,
      index: Math.max(0, options.indexOf(issueCategory.value)),
    };
    try {
      const { data: index } = await this.sheets.open<number>(WheelComponent, {
        cssClass: 'wheel-modal',
        componentProps,
      });
      // Tested by type because 0, the first category, is a valid choice. Closing the wheel without
      // one leaves the field alone.
      if (typeof index === 'number') issueCategory.setValue(options[index]);
    } finally {
      this.isPicking = false;
    }
  }

  protected getAppReviewHeader(): string {
    return this.userFirstName
      ? `Hi ${this.userFirstName}!`
      : this.translate.instant('App_Review.initial.heading');
  }

  private buildFeedback(): Feedback {
    const { authentication: guest, lastSessionOrder } = this.store.getValue().appState;
    // A missing part of the name below is dropped before joining, so a guest with just a last name
    // gets no leading space. Without a signed-in guest, name and email are null.
    const { issueCategory, details } = this.feedBackForm.getRawValue();
    return {
      outcome: AppReviewOutcome.BAD,
      issue_category: issueCategory,
      description: details,
      customer_name: guest ? [this.userFirstName, guest.lastname].filter(Boolean).join(' ') : null,
      customer_email: guest?.emailaddress ?? null,
      date: new Date().toISOString(),
      platform: this.utilService.getPlatform(),
      app_version: this.appVersion,
      orderId: lastSessionOrder?.orderResponse?.oloid?.toString() ?? null,
    };
  }
}
