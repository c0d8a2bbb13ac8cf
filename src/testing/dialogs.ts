/*
 * Replaces Ionic's ModalController through dependency injection with a class that renders
 * components into plain elements. `create` builds the view and returns its element with the dialog
 * methods on it; `present` puts that into the document and onto the stack that `getTop` and the
 * controller's own `dismiss` read. Dismissing takes it off again and settles one promise, which
 * both `onWillDismiss` and `onDidDismiss` return.
 */
import { ApplicationRef, EnvironmentInjector, type Type, createComponent, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';

type End = { data?: unknown; role?: string };

/** Stands in for the UI kit's dialogs, whose animations need a browser: the views stand in the document at once. */
class Dialogs {
  private readonly application = inject(ApplicationRef);
  private readonly injector = inject(EnvironmentInjector);
  private readonly open: HTMLElement[] = [];

  async create({
    component,
    componentProps = {},
    ...options
  }: {
    component: Type<unknown>;
    componentProps?: object;
  }) {
    const frame = document.createElement('dialog-frame');
    let close!: (end: End) => void;
    const closing = new Promise<End>((settle) => (close = settle));
    const view = createComponent(component, { environmentInjector: this.injector });
    for (const [name, value] of Object.entries(componentProps)) view.setInput(name, value);
    const dismiss = async (data?: unknown, role?: string) => {
      // A frame that isn't presented yet, or is already dismissed, stops here. Otherwise `indexOf`
      // would give -1, and `splice` would take the topmost other dialog off the stack.
      if (!frame.isConnected) return false;
      this.open.splice(this.open.indexOf(frame), 1);
      view.destroy();
      frame.remove();
      close({ data, role });
      return true;
    };
    const present = async () => {
      frame.append(view.location.nativeElement);
      document.body.append(frame);
      // Change detection of the application reaches the view only once it is attached, so this
      // precedes `whenStable`.
      this.application.attachView(view.hostView);
      this.open.push(frame);
      await this.application.whenStable();
      frame.dispatchEvent(new Event('ionModalDidPresent'));
    };
    return Object.assign(frame, {
      options,
      present,
      dismiss,
      onWillDismiss: () => closing,
      onDidDismiss: () => closing,
    });
  }

  async getTop() {
    return this.open.at(-1) as
      (HTMLElement & { dismiss(data?: unknown, role?: string): Promise<boolean> }) | undefined;
  }

  async dismiss(data?: unknown, role?: string) {
    const top = await this.getTop();
    if (!top) throw new Error('no dialog is open');
    return top.dismiss(data, role);
  }
}

export const provideDialogs = () => ({ provide: ModalController, useClass: Dialogs });
