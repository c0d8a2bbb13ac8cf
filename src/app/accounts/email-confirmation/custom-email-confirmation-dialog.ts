/*
 * Opens `CustomEmailConfirmationComponent` as a sheet and passes it the loyalty token that
 * resending the mail needs.
 */
import { Injectable, inject } from '@angular/core';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { CustomEmailConfirmationComponent } from './custom-email-confirmation.component';

@Injectable({ providedIn: 'root' })
export class EmailConfirmationDialog {
  private readonly sheets = inject(Sheets);

  /** Settles when the dialog begins to close. */
  async open(accessToken?: string | null): Promise<void> {
    // The key in `componentProps` must equal the component's input, `access_token`, or the token
    // won't arrive.
    const options = {
      id: 'LoyaltyMigrationModal',
      cssClass: 'loyalty-migration',
      componentProps: { access_token: accessToken },
    };
    await this.sheets.open(CustomEmailConfirmationComponent, options, sheetOf(0.45));
  }
}
