import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';

/** The texts of a question, as translation keys. */
export interface Question {
  title: string;
  description: string;
  button: string;
  /** Without it the alert is a notice. */
  closeButton?: string;
}

/** Yes-or-no questions. Each resolves true only when the guest presses the main one. */
@Injectable({ providedIn: 'root' })
export class Confirmations {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);

  /** `markup` replaces the question's description. */
  async confirm(question: Question, markup?: string): Promise<boolean> {
    const answer = await ask(this.store, {
      title: this.translate.instant(question.title),
      description: [markup ?? this.translate.instant(question.description)],
      button: this.translate.instant(question.button),
      closeButton: question.closeButton && this.translate.instant(question.closeButton),
      hasCloseButton: !!question.closeButton,
    });
    return answer === 'primary';
  }

  confirmSignOut(): Promise<boolean> {
    return this.confirm({
      title: 'Alert_Action.Logout.title',
      description: 'Alert_Action.Logout.description',
      button: 'Alert_Action.Logout.buttonLabel',
      closeButton: 'Alert_Action.Logout.closeButton',
    });
  }
}
