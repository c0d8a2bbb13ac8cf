import { DestroyRef, ElementRef, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';

/**
 * Gives a view the function that closes the dialog it stands in, and no other: by the time a request is answered, the
 * topmost dialog may be an alert, or the guest may have closed this one.
 */
export function injectDismiss(): (data?: unknown) => void {
  const tryDismiss = injectTryDismiss();
  return (data) => void tryDismiss(data);
}

/** Like `injectDismiss`, and tells whether the opener got the data: false when the dialog was closed before. */
export function injectTryDismiss(): (data?: unknown) => Promise<boolean> {
  const host: HTMLElement = inject(ElementRef).nativeElement;
  const dialogs = inject(ModalController);
  const destroyRef = inject(DestroyRef);
  return async (data) => {
    if (destroyRef.destroyed) return false;
    // Ionic rejects when the dialog has gone already.
    return dialogs.dismiss(data, undefined, host.closest('ion-modal')?.id).catch(() => false);
  };
}

/** Closes the topmost dialog, if there is one. */
export async function dismissTop(dialogs: ModalController, data?: unknown): Promise<void> {
  // Ionic rejects when no dialog is open.
  await dialogs.dismiss(data).catch(() => false);
}
