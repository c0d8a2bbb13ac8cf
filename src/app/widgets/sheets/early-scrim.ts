/** As long as the transition of `.early-scrim.is-leaving`. */
const fadeMilliseconds = 500;

/**
 * Dims the page as the answer to a tap, since a slow phone takes several frames to build a dialog. Resolves once that
 * is painted, with the function that fades the scrim out again.
 */
export async function showEarlyScrim(): Promise<() => void> {
  const app = document.querySelector('ion-app');
  if (!app) return () => {};

  const scrim = app.appendChild(document.createElement('div'));
  scrim.className = 'early-scrim';
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  return () => {
    scrim.classList.add('is-leaving');
    setTimeout(() => scrim.remove(), fadeMilliseconds);
  };
}
