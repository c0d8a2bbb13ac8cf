/*
 * Shows the guest's payment methods under two tabs and starts the dialogs that add a card, fund
 * the stored value or flip auto-reload. Cards and balance come from the signals of
 * PaymentsService; a read of the wallet returns nothing itself but leads to new values there. Each
 * visit begins with such a read, and its end is reported to the PageVisit that auto-reload and
 * focus handling also consult. One SingleRequest is shared by the add and fund actions, so these
 * never run side by side.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import {
  ChangeDetectorRef,
  Component,
  type ElementRef,
  type OnInit,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { timer } from 'rxjs';
import { loggable } from '../../core/http/without-tokens';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { SingleRequest } from '../../widgets/busy/single-request';
import { DishComponent } from '../../widgets/dish.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { IconComponent } from '../../widgets/icon.component';
import { focusIfLost } from '../../widgets/page/focus-if-lost';
import { injectGuestList } from '../../widgets/page/guest-list';
import { MembersOnly } from '../../widgets/page/members-only';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { ToggleButtonComponent } from '../../widgets/toggle-button/toggle-button.component';
import { FundingFlow } from '../funding/funding-flow';
import { PaymentMethodCardComponent } from '../payment-card/payment-method-card.component';
import { balanceOf, preferredFirst, reloadTerms } from '../payment-rules';
import { PaymentsService } from '../payments.service';
import { AutoReload } from './auto-reload';

/**
 * The literal types kept by "as const" make TabId the union of these ids, so a renamed id fails to
 * compile wherever the old one is still compared or set.
 */
const tabs = [
  { id: 'CreditDebit', label: 'Payment_Management.Credit_Debit_Tab' },
  { id: 'Glimmets', label: 'Payment_Management.Glimmets_Tab' },
] as const;
type TabId = (typeof tabs)[number]['id'];

/** The guest's wallet: the saved cards, and the stored-value card with its funding and auto-reload. */
@Component({
  selector: 'app-custom-manage-payments-page',
  templateUrl: './custom-manage-payments-page.component.html',
  styleUrl: './custom-manage-payments-page.component.css',
  imports: [
    CurrencyPipe,
    CustomFooterComponent,
    DishComponent,
    IconComponent,
    IonContent,
    NgTemplateOutlet,
    PaymentMethodCardComponent,
    RetryNoticeComponent,
    RouterLink,
    ToggleButtonComponent,
    TranslatePipe,
  ],
  providers: [AutoReload, PageVisit],
  host: { '(document:ionModalDidDismiss)': 'keepFocusOnPage()' },
})
export class CustomManagePaymentsPageComponent extends SeoPageBase implements OnInit {
  private readonly payments = inject(PaymentsService);
  private readonly funding = inject(FundingFlow);
  private readonly actions = inject(AppStateActions);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly membersOnly = new MembersOnly();
  private readonly view = inject(ChangeDetectorRef);
  private readonly visit = inject(PageVisit);
  protected readonly autoReload = inject(AutoReload);
  /** A double press opens one dialog. */
  private readonly dialog = new SingleRequest();

  private readonly tabList = viewChild.required<ElementRef<HTMLElement>>('tabList');

  protected readonly tabs = tabs;
  protected readonly currentTab = signal<TabId>('CreditDebit');
  protected readonly cardsForScan = computed(() => preferredFirst(this.payments.creditCards()));
  protected readonly glimmetsInfo = this.payments.glimmets;
  /**
   * Without a stored-value card this is 0, not empty, because balanceOf turns a missing or
   * unreadable amount into 0.
   */
  protected readonly balance = computed(() => balanceOf(this.glimmetsInfo()));
  protected readonly reloadTerms = reloadTerms;
  /**
   * Saved cards and the stored-value card count as one list, so a guest who has only stored value
   * still has a list of one entry.
   */
  private readonly wallet = injectGuestList(
    computed(() => [...this.cardsForScan(), ...(this.glimmetsInfo() ? [this.glimmetsInfo()] : [])]),
    () => this.readWallet(),
  );
  protected readonly walletStatus = this.wallet.status;
  protected readonly isWalletKnown = this.wallet.isKnown;

  ngOnInit(): void {
    // ionViewWillEnter begins a visit too. Whichever call finds that visit.begin() returns false
    // stops there, so it adds no second read.
    this.beginVisit();
    // A failure here is only logged; it neither alerts the guest nor touches the status of the
    // wallet list.
    this.actions.getUserBillingAccounts().catch((failure: unknown) => console.error(loggable(failure)));
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.beginVisit();
  }

  ionViewDidEnter(): void {
    this.payments.preloadDialogs();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  protected onTabChange(id: TabId): void {
    this.currentTab.set(id);
  }

  /** With two tabs, either arrow key leads to the other one. */
  protected moveToOtherTab(): void {
    // The tab is found by its rendered aria-selected attribute, not by currentTab, so the template
    // has to keep that attribute on both tabs.
    const other = this.findTab({ selected: false });
    other?.focus();
    other?.click();
  }

  /** The button that opened a dialog may have gone with its card. */
  protected keepFocusOnPage(): void {
    // The check waits for a later task, after the dismiss event has been handled, and looks up the
    // selected tab only then.
    this.visit.follow(timer(0), () => focusIfLost(this.findTab({ selected: true })));
  }

  protected addScanCreditDebit(): Promise<void> {
    return this.dialog.run(async () => {
      try {
        const { data } = await this.payments.creditDebitModal(true);
        // A failure also arrives as data, so the cards are read again even after a failed save,
        // and then the alert opens. Closing the dialog without a result does neither. The catch
        // covers a dialog that could not be shown.
        if (data) void this.localActions.getPaymentMethods();
        if (data instanceof HttpErrorResponse) this.payments.handleErrorResponse(data);
      } catch (failure) {
        this.payments.handleErrorResponse(failure);
      }
    });
  }

  protected fundGlimmets(uuid: string): void {
    void this.dialog.run(() => this.funding.fundGlimmets(uuid));
  }

  protected fundGlimmetsWithGift(): void {
    void this.dialog.run(() => this.funding.fundGlimmetsWithGift());
  }

  protected fundGlimmetsWithCreditDebit(): void {
    void this.dialog.run(() => this.funding.fundGlimmetsWithCreditDebit());
  }

  protected enableReloadToggledEvent(isOn: boolean): void {
    const { hasEnded } = this.visit.current();
    // A function, not a value: auto-reload can ask again after its request whether the guest has
    // left the page, changed the tab or opened a dialog meanwhile. hasEnded is taken now, so it
    // belongs to the visit in which the toggle was pressed.
    const hasMovedOn = () => hasEnded() || this.currentTab() !== 'Glimmets' || this.dialog.isPending();
    void this.autoReload.flip(isOn, hasMovedOn);
    // The toggle follows only changes of its input, so it must see the flip before a quick failure takes it back.
    this.view.detectChanges();
  }

  /** The button goes with the failure, so the focus moves to the tab. */
  protected readonly readAgain = (): void => {
    this.findTab({ selected: true })?.focus();
    void this.wallet.load();
  };

  private findTab({ selected }: { selected: boolean }): HTMLElement | null {
    // Gives null when no tab matches, which is why callers use optional chaining.
    return this.tabList().nativeElement.querySelector(`[aria-selected="${selected}"]`);
  }

  private beginVisit(): void {
    // Everything below runs once per visit begun; a repeated call must not start another read or
    // another sign-out watch.
    if (!this.visit.begin()) return;
    void this.wallet.load();
    this.membersOnly.leaveOnSignOut('/order');
  }

  /** Past the cache: the guest may have paid at a register since. */
  private async readWallet(): Promise<void> {
    const payments = await this.localActions.getPaymentMethods({ skipCache: true });
    // An answer without payments becomes a rejection, so the list can report a failure instead of
    // passing it off as an empty wallet.
    if (!payments) throw new Error('The wallet could not be read.');
  }
}
