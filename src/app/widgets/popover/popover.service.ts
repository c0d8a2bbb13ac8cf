import { inject, Injectable, Type } from '@angular/core';
import { PopoverController } from '@ionic/angular/popover-controller';
import { PopoverComponent } from './popover.component';

const noticeDurationMs = 3000;

@Injectable({ providedIn: 'root' })
export class PopoverService {
  /** The app provides no controller, so that the first page loads without the popover element. */
  private readonly popovers = inject(PopoverController, { optional: true }) ?? new PopoverController();

  /** Shows a notice that closes itself; it leaves the focus and the page below it alone. */
  async presentPopover(
    event: Event | null | undefined,
    title: string,
    message: string,
    icon?: string | null,
    cssClass?: string | null,
    view?: Type<unknown> | null,
  ): Promise<void> {
    const popover = await this.popovers.create({
      component: view || PopoverComponent,
      event: event ?? undefined,
      translucent: false,
      cssClass: cssClass || 'anchor-top-right',
      animated: false,
      showBackdrop: false,
      // Ionic would spend a step back on closing the notice.
      backdropDismiss: false,
      focusTrap: false,
      keyboardClose: false,
      componentProps: { title, message, icon: icon || 'gift' },
    });
    // The view is rendered as it is attached, so Ionic needn't wait two frames for it.
    popover.keepContentsMounted = true;
    // Ionic would take the focus until the notice closes, and then scroll to where it was. It gets it back at once, before
    // the browser could lose a typed letter or close the phone's keyboard.
    const focused = document.querySelector<HTMLElement>(':focus');
    popover.addEventListener('ionPopoverWillPresent', () => focused?.focus({ preventScroll: true }));
    focused?.blur();
    await popover.present();
    setTimeout(() => void popover.dismiss(), noticeDurationMs);
  }
}
