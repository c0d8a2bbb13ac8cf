import { Injectable, type Type, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ModalOptions } from '../../core/models/screen';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { OrderTypeViews } from './order-type-views';

/** The steps at which the dialog can open. */
export type FirstStep = 'handoff' | 'time';

type LoadView = () => Promise<Type<unknown>>;

/** Opens the dialog in which the guest says how and when the order is wanted. */
@Injectable({ providedIn: 'root' })
export class SharedComponentService {
  private readonly sheets = inject(Sheets);
  private readonly router = inject(Router);
  private readonly views = inject(OrderTypeViews);
  private open?: Promise<true>;

  /**
   * Resolves when the guest completes the dialog. Rejects with null when they leave it, and with the failure when it
   * can't be shown. Without `loadView` it is the brand's view. A call while it is open shares its outcome.
   */
  showTimeModeSelection(
    currentMode: FirstStep = 'time',
    beginOrderFlow = false,
    errMessage: string | null = null,
    loadView?: LoadView | null,
    options: ModalOptions = sheetOf(0.75),
  ): Promise<true> {
    this.open ??= this.present({ errMessage, currentMode, beginOrderFlow }, loadView, options)
      .then((isCompleted) => isCompleted || Promise.reject(null))
      .finally(() => (this.open = undefined));
    return this.open;
  }

  private async present(
    componentProps: object,
    loadView: LoadView | null | undefined,
    options: ModalOptions,
  ): Promise<boolean> {
    const page = this.router.url;
    try {
      const view = await (loadView?.() ?? this.views.modeSelection());
      // The dialog doesn't follow a guest who has left while it was loading.
      if (this.router.url !== page) return false;
      const { data } = await this.sheets.open(view, { cssClass: 'time-modal', componentProps }, options);
      return Boolean(data);
    } catch (failure) {
      console.error('The order-type dialog could not be opened: ', failure);
      throw failure;
    }
  }
}
