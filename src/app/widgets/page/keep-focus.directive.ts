import { DOCUMENT, DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/**
 * Catches the focus when the control that had it leaves a list, as the buttons of a cancelled order do. It goes to the
 * control's list item or, when that has left too, to the host.
 */
@Directive({
  selector: '[appKeepFocus]',
  host: {
    tabindex: '-1',
    '(focusin)': 'remember($event.target)',
    // A question holds the focus until it is gone, and can't give it back to a control that has left.
    '(document:ionModalDidDismiss)': 'restoreSoon()',
  },
})
export class KeepFocusDirective {
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly document = inject(DOCUMENT);
  private control?: HTMLElement;
  private item?: HTMLElement | null;

  constructor() {
    const changes = new MutationObserver(() => this.restore());
    changes.observe(this.host, { childList: true, subtree: true });
    inject(DestroyRef).onDestroy(() => changes.disconnect());
  }

  protected remember(control: EventTarget | null): void {
    this.control = control as HTMLElement;
    this.item = this.control.closest<HTMLElement>('li[tabindex]');
  }

  protected restoreSoon(): void {
    setTimeout(() => this.restore());
  }

  private restore(): void {
    const isLost = this.control?.isConnected === false && this.document.activeElement === this.document.body;
    if (isLost) (this.item?.isConnected ? this.item : this.host).focus({ preventScroll: true });
  }
}
