import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../core/http/failures';
import { type Answer, ask } from '../state/app/ask';
import { RootStore } from '../state/root-state';

/** Each text is a translation key or the text itself. */
export interface AlertTexts {
  title: string;
  description: string;
  button: string;
  subTitle?: string;
  /** Without it the alert has one button. */
  closeButton?: string;
  hasFormField?: boolean;
}

/** The questions and notices about orders. */
@Injectable({ providedIn: 'root' })
export class OrderAlerts {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);

  ask({ title, description, button, subTitle, closeButton, hasFormField }: AlertTexts): Promise<Answer> {
    const text = (key?: string): string | undefined => key && this.translate.instant(key);
    return ask(this.store, {
      title: text(title),
      subTitle: text(subTitle),
      description: [this.translate.instant(description)],
      button: text(button),
      closeButton: text(closeButton),
      hasCloseButton: !!closeButton,
      hasFormField: !!hasFormField,
    });
  }

  /** Shows the failure's message, or `general` when it has none. */
  tellFailure(failure: unknown, general: string): void {
    void this.ask({
      title: 'Error.something_wrong',
      description: extractErrorMessage(failure) ?? general,
      button: 'Common.Labels.Okay',
    });
  }
}
