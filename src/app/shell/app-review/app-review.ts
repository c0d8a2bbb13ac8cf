/** The dialog's panels, in their order. */
export enum AppReviewMode {
  INIT = 'init',
  NEGATIVE = 'negative',
  FEEDBACK = 'feedback',
  THANK_YOU = 'thank_you',
}

export enum AppReviewOutcome {
  GOOD = 'good',
  BAD = 'bad',
  DO_NOT_ASK_AGAIN = 'do_not_ask_again',
  DISMISS = 'dismiss',
}

/** A complaint, as the backend takes it. */
export interface Feedback {
  outcome: AppReviewOutcome.BAD;
  issue_category: string;
  description: string;
  customer_name: string | null;
  customer_email: string | null;
  date: string;
  platform: string;
  app_version: string | null;
  orderId: string | null;
}

/** What the dialog closes with. */
export type ReviewResult = Feedback | { outcome: Exclude<AppReviewOutcome, AppReviewOutcome.BAD> };

/** True from three calendar months after the last review on. The 30th of November is due on February's last day. */
export function isReviewDue(lastAppReview: string | null | undefined, now: Date): boolean {
  const due = new Date(lastAppReview ?? 0);
  const day = due.getDate();
  due.setMonth(due.getMonth() + 3);
  if (due.getDate() !== day) due.setDate(0);
  return !(due > now);
}
