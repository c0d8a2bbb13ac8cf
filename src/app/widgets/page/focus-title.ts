import { focusIfLost } from './focus-if-lost';

/** For each page, the link or button by which the keyboard left it. */
let exits = new WeakMap<Element, HTMLElement>();

/** For the next order, which begins at the top of each page. */
export const forgetExits = () => void (exits = new WeakMap());

/**
 * For every page that has come. The pressed control has gone with the last page, and the focus with it: it goes to the
 * title, so that keyboard and screen reader go on there. On a page that the guest has come back to, they go on where
 * they left it.
 */
export function focusTitle(page: HTMLElement): void {
  // The browser takes the focus from a hidden page only after a while.
  const left = document.querySelector<HTMLElement>('.ion-page-hidden :focus');
  if (left?.matches('a:focus-visible, button:focus-visible'))
    exits.set(left.closest('.ion-page-hidden')!, left);
  left?.blur();
  // The header's buttons open no pages. This one opened the drawer, and got the focus back when a link there was pressed.
  document.querySelector<HTMLElement>('#navbar button:focus')?.blur();

  const findTitle = () => {
    const title = page.querySelector('h1');
    if (!title) return;
    changes.disconnect();
    void giveLostFocus(title, exits.get(page));
    exits.delete(page);
  };
  // A dish's title comes with its data.
  const changes = new MutationObserver(findTitle);
  changes.observe(page, { childList: true, subtree: true });
  findTitle();
}

/** A dialog that opens along with the page keeps the focus until it has closed. */
async function giveLostFocus(title: HTMLElement, exit: HTMLElement | null = null): Promise<void> {
  title.tabIndex = -1;
  await document.querySelector('ion-modal')?.onDidDismiss();
  focusIfLost(exit);
  // The bag opens at its top, however far down the keyboard had left it.
  if (exit?.matches(':focus-visible')) exit.scrollIntoView({ block: 'nearest' });
  // A control that has gone or is disabled hasn't taken it.
  focusIfLost(title);
}
