import { Injectable, inject } from '@angular/core';
import { loadPart } from '../../core/load-part';
import type { SheetOptions } from '../../widgets/sheets/sheet-form';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';

@Injectable({ providedIn: 'root' })
export class CompleteProfileDialog {
  private readonly sheets = inject(Sheets);

  /** Settles once the dialog begins to close, saved or not. Rejects when its code can't be loaded. */
  async open(
    options: Pick<SheetOptions, 'id' | 'cssClass'> = { cssClass: 'complete-profile' },
  ): Promise<void> {
    const { CustomCompleteProfileComponent } = await loadPart(
      () => import('./custom-complete-profile.component'),
    );
    await this.sheets.open(
      CustomCompleteProfileComponent,
      { ...options, backdropDismiss: false },
      sheetOf(1),
    );
  }
}
