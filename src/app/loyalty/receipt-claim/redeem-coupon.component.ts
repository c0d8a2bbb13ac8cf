/*
 * Sends the typed receipt code to the loyalty API and tells the guest the outcome. A submission
 * runs inside `request`, which spans both the call and the closing of the sheet, so a repeated
 * press does not start a second claim. On success the sheet closes before an alert names the
 * points. On failure the reason goes to `appCodeError` while the sheet is still there, and to an
 * alert once it is gone.
 */
import { Component, DestroyRef, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PunchhApi } from '../../core/clients/loyalty-client';
import { environment } from '../../core/settings/environment';
import { Alerts } from '../../widgets/alerts/alerts';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonComponent } from '../../widgets/button/button.component';
import { IconComponent } from '../../widgets/icon.component';
import { injectTryDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { describeClaimRefusal } from './claim-refusal';

/** How long the sheet takes to slide in. */
const entranceMs = 500;

/** Claims the points of a purchase in the restaurant by the digits on its receipt. */
@Component({
  selector: 'app-redeem-coupon',
  templateUrl: './redeem-coupon.component.html',
  styleUrl: './redeem-coupon.component.css',
  imports: [
    BusyDirective,
    ButtonComponent,
    IconComponent,
    ReactiveFormsModule,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class RedeemCouponComponent {
  private readonly api = inject(PunchhApi);
  private readonly alerts = inject(Alerts);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Undefined as long as the view has no such element, hence the `?.` where it is used.
   */
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  protected readonly dismissModal = injectTryDismiss();
  protected readonly appCodeInput = new FormControl('', { nonNullable: true });
  protected readonly appCodeError = signal<string | null>(null);
  protected readonly request = new SingleRequest();

  /** Keeps a phone's keyboard down while the sheet slides in. */
  ionViewWillEnter(): void {
    if (!environment.isMobileApp) return;
    // A disabled input cannot take the focus, and it is the focus that brings up the keyboard.
    this.appCodeInput.disable();
    setTimeout(() => {
      // Any focus still held is given up before the field is enabled; in the reverse order the
      // keyboard could appear after all.
      this.field()?.nativeElement.blur();
      this.appCodeInput.enable();
    }, entranceMs);
  }

  protected async submitBarcode(): Promise<void> {
    const barcode = this.appCodeInput.value;
    // An empty field sends nothing, and an error shown earlier stays in place, because it is
    // cleared in `claim`.
    if (barcode) await this.request.run(() => this.claim(barcode));
  }

  private async claim(barcode: string): Promise<void> {
    // Removes the reason of the previous attempt, so that it does not stand beside a claim still
    // under way.
    this.appCodeError.set(null);
    try {
      const { points_earned: amount } = await this.api.submitBarcodePunchh({ bar_code: barcode });
      // A second press, while the dialog slides away, would claim the receipt again.
      await this.dismissModal();
      // Not awaited: the claim is finished here, and `request` need not stay busy until the guest
      // answers the alert.
      void this.alerts.ask({
        title: 'Redeem',
        subTitle: 'Success!',
        description: 'Common.Labels.you_earned_points',
        button: 'Close',
        values: { amount },
      });
    } catch (failure) {
      const reason = this.handleErr(failure);
      // The guest may have closed the dialog meanwhile.
      if (this.destroyRef.destroyed) this.alerts.tellError(reason);
      else this.appCodeError.set(reason);
    }
  }

  private handleErr(failure: unknown): string {
    // `||` covers an empty text as well as null, so the guest is not left with a blank error.
    return describeClaimRefusal(failure) || this.translate.instant('Error.something_went_wrong');
  }
}
