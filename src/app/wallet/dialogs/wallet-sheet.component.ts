import { Component, input, output } from '@angular/core';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';

/**
 * The frame of the wallet's dialogs. An `app-dish` stands on the head's edge, a `footer` of the class
 * "sheet__foot" holds the buttons, everything else is the body. The busy cover leaves the close button free.
 */
@Component({
  selector: 'app-wallet-sheet',
  templateUrl: './wallet-sheet.component.html',
  styleUrl: './wallet-sheet.component.css',
  imports: [BusyDirective, SheetCloseComponent],
  host: {
    class: 'sheet',
    role: 'dialog',
    'aria-modal': 'true',
    '[attr.aria-label]': 'name() ?? heading()',
  },
})
export class WalletSheetComponent {
  readonly heading = input.required<string>();
  /** A word that qualifies the heading. */
  readonly note = input<string | null>();
  /** The dialog's accessible name, where it isn't the heading. */
  readonly name = input<string>();
  readonly closeLabel = input('Close');
  readonly busy = input(false);
  readonly closed = output();
}
