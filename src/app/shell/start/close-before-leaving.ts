import { overThePage } from '../../device/on-back-button';

type Act = () => void;

/**
 * Has a step back in the browser close what lies over the page before it leads away, as a phone's back button does.
 * Where a browser doesn't let itself be held, the page goes together with the dialog.
 */
export function closeBeforeLeaving(): void {
  const { navigation } = window as Partial<Window>;
  navigation?.addEventListener('navigate', (event) => {
    // The app's own steps back come after an answer, while its dialog still is on its way out.
    if (event.navigationType !== 'traverse' || !event.userInitiated || !event.cancelable) return;
    const close = findTopmost();
    if (!close) return;
    event.preventDefault();
    close();
  });
}

function findTopmost(): Act | undefined {
  const answers: { priority: number; act: Act }[] = [];
  const register = (priority: number, act: Act) => priority >= overThePage && answers.push({ priority, act });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  return answers.sort((a, b) => a.priority - b.priority).at(-1)?.act;
}
