import { DestroyRef, Injectable, type Type, inject, signal } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { ModalOptions } from '../../core/models/screen';
import type { SheetOptions } from '../../widgets/sheets/sheet-form';
import { Sheets } from '../../widgets/sheets/sheets';

let dialogCount = 0;

/** The dialogs over one product page. They close with it, and it closes no others, such as an alert. */
@Injectable()
export class ProductDialogs {
  private readonly sheets = inject(Sheets);
  private readonly modals = inject(ModalController);
  private readonly openIds = new Set<string>();

  readonly isNestedOptionsOpen = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.openIds.forEach((id) => this.dismiss(undefined, id)));
  }

  /** Settles when the dialog begins to close; at once while one is open already. */
  async openNestedOptions(view: Type<unknown>, componentProps: object, extra?: ModalOptions): Promise<void> {
    if (this.isNestedOptionsOpen()) return;
    this.isNestedOptionsOpen.set(true);
    try {
      await this.open(view, { componentProps }, extra);
    } finally {
      this.isNestedOptionsOpen.set(false);
    }
  }

  async open(view: Type<unknown>, options: SheetOptions, extra?: ModalOptions): Promise<void> {
    const id = `product-dialog-${++dialogCount}`;
    this.openIds.add(id);
    await this.sheets.open(view, { ...options, id }, extra).finally(() => this.openIds.delete(id));
  }

  /** Without an id, the topmost dialog. */
  dismiss(data?: unknown, id?: string): void {
    // Ionic rejects when the dialog has gone already.
    this.modals.dismiss(data, undefined, id).catch(() => {});
  }
}
