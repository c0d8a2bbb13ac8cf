import { DestroyRef, Injector, afterNextRender, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';

/**
 * For a dialog whose answer removes the button that opened it, so that the focus has nowhere to return to. The
 * returned function then focuses its target, unless the guest has moved the focus elsewhere.
 */
export function injectFocusRestorer() {
  const dialogs = inject(ModalController);
  const injector = inject(Injector);
  const page = inject(DestroyRef);

  return async (findTarget: () => HTMLElement | null | undefined): Promise<void> => {
    // The dialog keeps the focus inside until it has slid out.
    await (await dialogs.getTop())?.onDidDismiss();
    const focus = () => {
      if (document.activeElement === document.body) findTarget()?.focus({ preventScroll: true });
    };
    if (!page.destroyed) afterNextRender(focus, { injector });
  };
}
