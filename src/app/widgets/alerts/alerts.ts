import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { type Answer, ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';

/** Each text is a translation key or the text itself. */
export interface AlertTexts {
  title: string;
  description?: string;
  button?: string;
  subTitle?: string;
  /** Without it the alert is a notice with one button. */
  closeButton?: string;
  hasFormField?: boolean;
  /** The address of what the question is about. */
  picture?: string;
  /** What fills the placeholders of the texts. */
  values?: Record<string, unknown>;
}

/** The usual questions and notices, in the global alert. */
@Injectable({ providedIn: 'root' })
export class Alerts {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);

  ask({
    title,
    description,
    button,
    subTitle,
    closeButton,
    hasFormField,
    picture,
    values,
  }: AlertTexts): Promise<Answer> {
    const text = (key: string) => {
      const found: unknown = this.translate.instant(key, values);
      // A backend's message may be a word such as "Error", which names a whole section of the texts.
      return typeof found === 'string' ? found : key;
    };
    return ask(this.store, {
      title: text(title),
      subTitle: subTitle && text(subTitle),
      description: description ? [text(description)] : [],
      button: button && text(button),
      closeButton: closeButton && text(closeButton),
      hasCloseButton: !!closeButton,
      hasFormField: !!hasFormField,
      assetSrcPath: picture,
    });
  }

  /** True only when the guest presses the main button. */
  async confirm(question: AlertTexts): Promise<boolean> {
    return (await this.ask(question)) === 'primary';
  }

  confirmSignOut(): Promise<boolean> {
    return this.confirm({
      title: 'Alert_Action.Logout.title',
      description: 'Alert_Action.Logout.description',
      button: 'Alert_Action.Logout.buttonLabel',
      closeButton: 'Alert_Action.Logout.closeButton',
    });
  }

  /** Says that something went wrong, and what. */
  tellError(description: string): void {
    void this.ask({ title: 'Error.something_wrong', description, button: 'Common.Labels.Okay' });
  }

  /** Shows the failure's message, or `general` when it has none. */
  tellFailure(failure: unknown, general: string): void {
    this.tellError(extractErrorMessage(failure) ?? general);
  }
}
