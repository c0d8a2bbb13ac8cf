import { TestBed } from '@angular/core/testing';
import type { AlertContent } from '../app/core/models/screen';
import { AppStateActions } from '../app/state/app/app-state-actions';
import type { Answer } from '../app/state/app/ask';
import { RootStore } from '../app/state/root-state';

/** Waits until the global alert is open, and gives what it says. */
export function openAlert(): Promise<AlertContent> {
  const read = () => {
    const { openAlert, alertContent } = TestBed.inject(RootStore).getValue().appState;
    if (!openAlert || !alertContent) throw new Error('No alert is open.');
    return alertContent;
  };
  return vi.waitFor(read, { interval: 5 });
}

/** Ends the global alert as a guest would, in a test without screens. `name` is typed into its field. */
export async function answerAlert(answer: Answer, name?: string): Promise<AlertContent> {
  const content = await openAlert();
  const actions = TestBed.inject(AppStateActions);
  if (name) actions.setFavoriteName(name);
  actions.closeAlertModal();
  if (answer !== 'closed') content.callback?.(answer === 'primary');
  content.callback?.({ data: false });
  return content;
}
