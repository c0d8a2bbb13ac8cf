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
    return ask(this.store, {
      title: this.text(title),
      subTitle: subTitle && this.text(subTitle),
      description: [this.text(description)],
      button: this.text(button),
      closeButton: closeButton && this.text(closeButton),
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

  /** A backend's message may be a word such as "Error", which names a whole section of the texts. */
  private text(key: string): string {
    const text: unknown = this.translate.instant(key);
    return typeof text === 'string' ? text : key;
  }
}
