import { Injectable } from '@angular/core';

const focusable = [
  'a[href]',
  'button',
  'input',
  'textarea',
  'select',
  'details',
  'iframe',
  '[tabindex]:not([tabindex="-1"])',
].join();
const unreachable = '[disabled], [aria-hidden]:not([aria-hidden=""])';

/** Finds what the keyboard reaches, and keeps it inside a region. */
@Injectable({ providedIn: 'root' })
export class A11yService {
  getKeyboardFocusableElements(root: ParentNode = document): HTMLElement[] {
    return [...root.querySelectorAll<HTMLElement>(focusable)].filter(
      (element) => !element.matches(unreachable),
    );
  }

  getFirstKeyboardFocusableElement(root: ParentNode): HTMLElement | undefined {
    return this.getKeyboardFocusableElements(root)[0];
  }

  /** Tab goes round inside the region in place of leaving it. */
  keyboardFocusTrap(root: ParentNode, event: KeyboardEvent): void {
    if (event.key !== 'Tab') return;
    const elements = this.getKeyboardFocusableElements(root);
    const [first, last] = [elements[0], elements.at(-1)];
    const active = document.activeElement;
    // A dialog that has just opened has the focus itself, which counts as being on its first element.
    const isAtEnd = event.shiftKey ? first && active?.contains(first) : active === last;
    if (!isAtEnd) return;
    event.preventDefault();
    (event.shiftKey ? last : first)?.focus();
  }
}
