import { Injectable, type Type, inject } from '@angular/core';
import type { ModalOptions } from '../../core/models/screen';
import { Sheets } from '../../widgets/sheets/sheets';

/** Opens the dialog in which the guest says how and when the order is wanted. */
@Injectable({ providedIn: 'root' })
export class SharedComponentService {
  private readonly sheets = inject(Sheets);

  /** Resolves when the guest went through with it, and rejects when not, or when there is no view to show. */
  async showTimeModeSelection(
    currentMode: 'handoff' | 'time' = 'time',
    beginOrderFlow = false,
    errMessage: string | null = null,
    view?: Type<unknown> | null,
    options?: ModalOptions,
  ): Promise<true> {
    if (!view) throw null;
    const componentProps = { errMessage, currentMode, beginOrderFlow };
    const { data } = await this.sheets.open(view, { cssClass: 'time-modal', componentProps }, options);
    if (!data) throw null;
    return true;
  }
}
