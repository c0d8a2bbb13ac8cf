import { PlatformLocation } from '@angular/common';
import { Injectable, type Type, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { ModalOptions } from '../../core/models/screen';
import { A11yService } from '../page/a11y.service';
import { WindowWidth } from '../page/window-width';
import { showEarlyScrim } from './early-scrim';
import { type SheetForm, type SheetOptions, sheetForm } from './sheet-form';

/** How a dialog was closed. Its buttons give `data`; the role tells of a "backdrop" or a "gesture". */
export interface Closing<T = unknown> {
  data?: T;
  role?: string;
}

/** Short for the form of most dialogs: on phones a sheet that fills these parts of the window, the first one at first. */
export const sheetOf = (...heights: number[]) =>
  new ModalOptions({ mobile: { breakpoints: heights, initialBreakpoint: heights[0] } });

/**
 * Opens dialogs. The view is the dialog: one of its elements has the role "dialog" and a name, and takes the focus.
 */
@Injectable({ providedIn: 'root' })
export class Sheets {
  private readonly dialogs = inject(ModalController);
  private readonly location = inject(PlatformLocation);
  private readonly windowWidth = inject(WindowWidth);
  private readonly a11yService = inject(A11yService);
  /** The dialog that is on its way out. */
  private leaving: Promise<unknown> = Promise.resolve();
  /** The dialog that is on its way in. */
  private entering: Promise<unknown> = Promise.resolve();

  /** Settles once the dialog begins to close. A step back in the browser closes it too, the topmost one first. */
  async open<T = unknown>(
    view: Type<unknown>,
    options: SheetOptions = {},
    extra = new ModalOptions(),
  ): Promise<Closing<T>> {
    const fadeScrim = await showEarlyScrim();
    try {
      const dialog = await this.create(view, sheetForm(options, extra, this.windowWidth.pixels()));
      dialog.addEventListener('ionModalWillPresent', fadeScrim);
      return await this.show<T>(dialog);
    } catch (failure) {
      fadeScrim();
      throw failure;
    }
  }

  /** For a page that must be seen at once. Never fails: a dialog that doesn't let itself be closed stays. */
  async closeAll(): Promise<void> {
    try {
      let last: HTMLElement | undefined;
      for (let top = await this.dialogs.getTop(); top && top !== last; top = await this.dialogs.getTop()) {
        await top.dismiss();
        last = top;
      }
    } catch (failure) {
      console.error('The dialogs could not be closed: ', failure);
    }
  }

  private async create(view: Type<unknown>, form: SheetForm): Promise<HTMLIonModalElement> {
    const dialog = await this.dialogs.create({ component: view, ...form.options });
    // The view is rendered as it is attached, so Ionic needn't wait two frames for it.
    dialog.keepContentsMounted = true;
    if (form.height) dialog.style.setProperty('--sheet', form.height);
    leaveRoleToView(dialog);
    dialog.addEventListener('keydown', (event) => this.a11yService.keyboardFocusTrap(dialog, event));
    return dialog;
  }

  private async show<T>(dialog: HTMLIonModalElement): Promise<Closing<T>> {
    // One after the other: only then does the focus find its way back through both.
    await this.leaving;

    const closing = dialog.onWillDismiss<T>();
    const gone = dialog.onDidDismiss();
    void gone.then(() => this.releasePage());
    const stopListening = this.location.onPopState(() => void this.closeOnTop(dialog));
    try {
      await this.presentInTurn(dialog);
      const end = await closing;
      this.leaving = gone;
      // Ionic lets a closing dialog answer the back button. That only makes sense while another one lies below it.
      if (document.querySelectorAll('ion-modal').length === 1) dialog.backdropDismiss = false;
      return end;
    } finally {
      stopListening();
    }
  }

  /** Two sheets that come in at once pull the focus from each other without end. */
  private presentInTurn(dialog: HTMLIonModalElement): Promise<void> {
    const presented = this.entering.then(() => {
      void dialog.onDidDismiss().then(rememberFocus());
      return dialog.present();
    });
    this.entering = Promise.allSettled([presented]);
    return presented;
  }

  /**
   * Ionic hides the page from screen readers until the last dialog closes. Of two that close at once neither counts as
   * the last, and the page would stay hidden.
   */
  private async releasePage(): Promise<void> {
    if (await this.dialogs.getTop()) return;
    document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  }

  private async closeOnTop(dialog: HTMLIonModalElement): Promise<void> {
    if ((await this.dialogs.getTop()) === dialog) await dialog.dismiss();
  }
}

/**
 * The returned function gives the focus back without scrolling if its element is still where the guest saw it. Ionic,
 * which does so otherwise, would scroll to where the button of a bar would stand if the bar didn't stick to the window.
 */
function rememberFocus(): () => void {
  const opener = document.activeElement;
  const findPlace = () => JSON.stringify(opener?.getBoundingClientRect());
  const place = findPlace();
  return () => {
    const isLost = document.activeElement === document.body;
    if (isLost && opener instanceof HTMLElement && findPlace() === place)
      opener.focus({ preventScroll: true });
  };
}

/** Ionic would announce a nameless dialog of its own around the view. */
function leaveRoleToView(dialog: HTMLIonModalElement): void {
  const frame = dialog.shadowRoot?.querySelector('[role="dialog"]');
  frame?.removeAttribute('role');
  frame?.removeAttribute('aria-modal');
  // The handle of a sheet with one height changes nothing, but is a button all the same.
  if (dialog.handleBehavior === 'none')
    frame?.querySelector('[part="handle"]')?.setAttribute('aria-hidden', 'true');
  dialog.addEventListener('ionModalDidPresent', () => {
    const view = dialog.querySelector<HTMLElement>('[role$="dialog"]');
    // Marks the scroll container for Ionic, so that scrolling back up doesn't drag the sheet down.
    view?.classList.add('ion-content-scroll-host');
    if (!view || dialog.contains(document.activeElement)) return;
    view.tabIndex = -1;
    view.focus({ preventScroll: true });
  });
}
