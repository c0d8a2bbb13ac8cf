import { Injectable, inject } from '@angular/core';
import { SingleRequest } from '../../widgets/busy/single-request';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { RedeemCouponComponent } from './redeem-coupon.component';

/** Opens "Earn Points on a Past Order". Openers load it on first use, with `injectPart`. */
@Injectable({ providedIn: 'root' })
export class ReceiptClaimDialog {
  private readonly sheets = inject(Sheets);
  /** A double press opens one dialog. */
  private readonly opening = new SingleRequest();

  /** Settles when the dialog begins to close. */
  async open(): Promise<void> {
    await this.opening.run(() =>
      this.sheets.open(RedeemCouponComponent, { cssClass: 'redeem-coupon' }, sheetOf(1)),
    );
  }
}
