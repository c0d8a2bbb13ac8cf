import { delay, filter, skipWhile, take } from 'rxjs';
import { AlertContent } from '../../core/models/screen';
import type { RootStore } from '../root-state';

/** The alert's first button, its second one, or any other end: closed, never shown, or replaced by another. */
export type Answer = 'primary' | 'secondary' | 'closed';

/** Asks the guest through the one global alert. The promise always settles, once. */
export function ask(store: RootStore, question: Partial<AlertContent>): Promise<Answer> {
  return new Promise((settle) => {
    const callback = (answer: unknown) =>
      settle(answer === true ? 'primary' : answer === false ? 'secondary' : 'closed');
    const content = new AlertContent({ ...question, callback });
    store
      .select(({ appState }) => appState.openAlert && appState.alertContent === content)
      .pipe(
        // Called from a store subscriber, the dispatch below takes effect only after that subscriber returns.
        skipWhile((isOpen) => !isOpen),
        filter((isOpen) => !isOpen),
        take(1),
        // The buttons close the alert first and answer right after.
        delay(0),
      )
      .subscribe(() => settle('closed'));
    store.dispatch('OPEN_ALERT_MODAL', content);
  });
}
