/*
 * Connects the scan page's template to ScanVisit, which supplies the current session and the
 * rewards, while the session holds the code and the guest's choices. Entering begins the page
 * visit first and the scan visit after it, and leaving ends the page visit. Dialogs hand back a
 * payment or a reward, and the handlers pass it to the session they were called with.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter, firstValueFrom } from 'rxjs';
import { PaymentCardDisplayMode } from '../../core/models/payment/wallet';
import { environment } from '../../core/settings/environment';
import { SeoService } from '../../device/seo.service';
import { PaymentMethodCardComponent } from '../../wallet/payment-card/payment-method-card.component';
import type { WalletPayment } from '../../wallet/payment-rules';
import { PaymentsService } from '../../wallet/payments.service';
import { ValueSelectionComponent } from '../../wallet/selection/value-selection.component';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { IconComponent } from '../../widgets/icon.component';
import { injectFocusRestorer } from '../../widgets/page/focus-restorer';
import { injectMemberProfile } from '../../widgets/page/member-profile';
import { MembersOnly } from '../../widgets/page/members-only';
import { PageVisit } from '../../widgets/page/page-visit';
import { type Closing, Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { ToggleButtonComponent } from '../../widgets/toggle-button/toggle-button.component';
import { ReceiptClaimDialog } from '../receipt-claim/receipt-claim-dialog';
import { QrCodeComponent } from './qr-code.component';
import { SelectRewardComponent } from './reward-picker/select-reward.component';
import { type ScanReward, ScanRewards } from './scan-rewards';
import { ScanVisit } from './scan-visit';
import { ScanWallet } from './scan-wallet';
import type { ScanSession } from './session/scan-session';
import { buildTipOptions, tipCustomLabel } from './tip-options';

/** One code for the restaurant's register: it earns points, and can pay, tip and redeem a reward. */
@Component({
  selector: 'app-custom-scan-to-pay-page',
  templateUrl: './custom-scan-to-pay.component.html',
  styleUrl: './custom-scan-to-pay.component.css',
  imports: [
    BusyDirective,
    ButtonComponent,
    CurrencyPipe,
    DishComponent,
    IconComponent,
    IonContent,
    NgTemplateOutlet,
    PaymentMethodCardComponent,
    QrCodeComponent,
    RetryNoticeComponent,
    RouterLink,
    ToggleButtonComponent,
    TranslatePipe,
    ValueSelectionComponent,
  ],
  providers: [PageVisit, ScanVisit],
})
export class CustomScanToPayPageComponent {
  protected readonly visit = inject(PageVisit);
  protected readonly scanVisit = inject(ScanVisit);
  private readonly scanWallet = inject(ScanWallet);
  private readonly scanRewards = inject(ScanRewards);
  private readonly payments = inject(PaymentsService);
  private readonly receiptClaim = inject(ReceiptClaimDialog);
  private readonly sheets = inject(Sheets);
  private readonly seoService = inject(SeoService);
  private readonly translate = inject(TranslateService);
  private readonly route = inject(ActivatedRoute);
  private readonly membersOnly = new MembersOnly();
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly restoreFocus = injectFocusRestorer();
  /** A double press opens one dialog. */
  private readonly rewardPicker = new SingleRequest();
  /**
   * Kept apart from the reward picker's, so that one dialog in progress doesn't hold up the other.
   */
  private readonly setUpDialogs = new SingleRequest();

  protected readonly environment = environment;
  protected readonly modalControl = PaymentCardDisplayMode.modalControl as const;
  protected readonly tipSelections = buildTipOptions(environment.tipAmountDollars);
  protected readonly tipCustomLabel = tipCustomLabel;
  protected readonly member = injectMemberProfile();
  /**
   * Undefined until the list has an entry, so its readers have to allow for a missing profile.
   */
  protected readonly profile = computed(() => this.member.entries().at(0));
  protected readonly session = this.scanVisit.session;
  /**
   * Undefined means not read yet, while an empty array means that there are no rewards.
   */
  protected readonly rewards = toSignal(this.scanVisit.rewards$);
  /**
   * As long as the session has no code of its own, the code from the member's profile is shown.
   */
  protected readonly shownCode = computed(() => this.session()?.code() ?? this.profile()?.user_as_qrcode);
  /**
   * A chosen reward is shown by its name. Otherwise the number decides: 3 rewards give the
   * "available" text with a count of 3, while 0 and a list not read yet both give the "no rewards"
   * text.
   */
  protected readonly availableRewardsLabel = computed<string>(() => {
    const selected = this.session()?.selectedReward();
    if (selected) return this.scanRewards.getName(selected);
    const count = this.rewards()?.length;
    return this.translate.instant(
      count ? 'Loyalty_Info.rewards_available' : 'Loyalty_Info.no_rewards_label',
      { count },
    );
  });

  ionViewWillEnter(): void {
    this.seoService.addSeoData(this.route, false);
    // A false from begin() stops the entry here: no scan visit starts, sign-out isn't watched and
    // no profile is read. The page's SEO data has been set by then.
    if (!this.visit.begin()) return;
    this.scanVisit.begin();
    this.membersOnly.leaveOnSignOut('/order');
    void this.member.load();
  }

  ionViewDidEnter(): void {
    // This hook runs once the page transition has finished, so the preloading doesn't compete with
    // it.
    this.payments.preloadDialogs();
  }

  ionViewDidLeave(): void {
    // Ionic can keep a page alive after it has been left, so the visit ends here and doesn't wait
    // for the component's destruction.
    this.visit.end();
  }

  protected newSelectedPayment(session: ScanSession, { data }: Closing<WalletPayment>): void {
    // A dialog closed without a choice carries no data, and the session keeps its payment.
    if (!data) return;
    session.choosePayment(data);
    // The session uses the payment at once; remembering it as the preferred one runs alongside and
    // isn't waited for.
    void this.scanWallet.markPreferred(data);
  }

  protected async setUpScanToPay(session: ScanSession): Promise<void> {
    const payment = await this.setUpDialogs.run(() => this.scanWallet.addPayment());
    // Without a new payment, neither the session nor the focus changes.
    if (!payment) return;
    session.payWithNew(payment);
    // The set-up block goes, with the button that opened the dialog.
    await this.restoreFocus(() => this.host.querySelector<HTMLElement>('[role="switch"]'));
  }

  protected async openSelectRewardModal(session: ScanSession): Promise<void> {
    // The wait for the rewards is part of the guarded run, so a second press is covered even
    // before the dialog has appeared.
    const closing = await this.rewardPicker.run(async () => {
      // A press may come before the rewards have been read. The filter holds back undefined but
      // lets an empty array through, which the next check deals with.
      const rewards = await firstValueFrom(this.scanVisit.rewards$.pipe(filter(Boolean)));
      // The session may have been replaced or ended during the wait, and a reward picked now would
      // then go to one that is no longer shown.
      if (!rewards.length || session !== this.session()) return undefined;
      const options = {
        cssClass: 'full-screen',
        componentProps: { selectedReward: session.selectedReward() },
        // Ionic passes the role "gesture" for a swipe. Refusing it leaves the dialog open, while
        // closing in other ways goes ahead.
        canDismiss: async (_: unknown, role?: string) => role !== 'gesture',
      };
      return this.sheets.open<ScanReward | null>(SelectRewardComponent, options, sheetOf(1));
    });
    // null is a real answer here and takes the reward off, whereas undefined means that nothing
    // was decided and leaves the session's reward as it is. A plain truthiness check would lose
    // the removal.
    if (closing?.data !== undefined) session.chooseReward(closing.data);
  }

  /** The button goes with the notice. What takes their place may still wait for the wallet, so the title has the focus. */
  protected readonly readProfileAgain = async (): Promise<void> => {
    await this.member.load();
    // With a session the heading gets the focus, and without one the button in the form.
    await this.restoreFocus(() =>
      this.host.querySelector<HTMLElement>(this.session() ? 'h1' : '.form button'),
    );
  };

  protected openRedeemCouponModal(): Promise<void> {
    return this.receiptClaim.open();
  }
}
