/**
 * Ionic gives the focus back to the button that opened a dialog, which may have gone meanwhile. Call this just after
 * the dialog has closed, with the element that takes the button's place.
 */
export function focusIfLost(fallback: HTMLElement | null): void {
  const isLost = document.activeElement === document.body && !document.querySelector('ion-modal');
  if (isLost) fallback?.focus({ preventScroll: true });
}
