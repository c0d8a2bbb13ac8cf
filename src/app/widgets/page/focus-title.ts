import { focusIfLost } from './focus-if-lost';

/**
 * For every page that has come. The pressed control has gone with the last page, and the focus with it: it goes to the
 * title, so that keyboard and screen reader go on there.
 */
export function focusTitle(page: HTMLElement): void {
  // The browser takes the focus from a hidden page only after a while.
  document.querySelector<HTMLElement>('.ion-page-hidden :focus')?.blur();

  const findTitle = () => {
    const title = page.querySelector('h1');
    if (!title) return;
    changes.disconnect();
    void giveLostFocus(title);
  };
  // A dish's title comes with its data.
  const changes = new MutationObserver(findTitle);
  changes.observe(page, { childList: true, subtree: true });
  findTitle();
}

/** A dialog that opens along with the page keeps the focus until it has closed. */
async function giveLostFocus(title: HTMLElement): Promise<void> {
  title.tabIndex = -1;
  await document.querySelector('ion-modal')?.onDidDismiss();
  focusIfLost(title);
}
