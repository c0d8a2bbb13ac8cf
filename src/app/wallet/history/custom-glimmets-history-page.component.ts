/*
 * Shows what has been paid with and onto the stored-value card, as long as the page is being
 * visited by a guest who is signed in. Entering begins a visit, rewinds the list and starts
 * loading; leaving ends the visit, on which the template makes the list depend. Each load goes
 * through `fetchTransactions`, which takes the card's id from the store, waits for the wallet if
 * the id isn't there yet, and turns the transactions into lines.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '../../core/settings/environment';
import { SeoService } from '../../device/seo.service';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { HistoryComponent } from '../../widgets/history/history.component';
import { type HistoryEntry, PagedHistory } from '../../widgets/history/paged-history';
import { MembersOnly } from '../../widgets/page/members-only';
import { PageVisit } from '../../widgets/page/page-visit';
import { toHistoryEntry } from './transaction-entry';

/** The transactions of the guest's stored-value card. Every visit reads them anew and begins with the first page. */
@Component({
  selector: 'app-glimmets-history-page',
  template: `
    <ion-content [scrollY]="!environment.isKiosk" [class.app-mode]="environment.isMobileApp">
      @if (visit.isActive() && authentication()) {
        <app-history
          heading="Account.glimmets.your-history"
          emptyHeading="Account.glimmets.no-history"
          [history]="history"
        />
      }
      @if (environment.showComponentFooter) {
        <app-custom-footer />
      }
    </ion-content>
  `,
  imports: [CustomFooterComponent, HistoryComponent, IonContent],
  providers: [PageVisit],
})
export class GlimmetsHistoryPageComponent {
  protected readonly visit = inject(PageVisit);
  private readonly store = inject(RootStore);
  private readonly selectors = inject(AppStateSelectors);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly api = inject(LocalApiHelperService);
  private readonly seoService = inject(SeoService);
  private readonly translate = inject(TranslateService);
  private readonly route = inject(ActivatedRoute);
  private readonly membersOnly = new MembersOnly();

  /**
   * A template sees only members of its class, so the imported constant is made one.
   */
  protected readonly environment = environment;
  protected readonly authentication = toSignal(this.selectors.authentication);
  /**
   * The history gets a function instead of data, so the card's id is looked up at the time of
   * loading.
   */
  protected readonly history = new PagedHistory(() => this.fetchTransactions());

  ionViewWillEnter(): void {
    this.seoService.addSeoData(this.route, false);
    // When no new visit begins, the list is neither rewound nor loaded. The SEO data is set before
    // this and so in either case.
    if (!this.visit.begin()) return;
    this.history.returnToFirstPage();
    void this.history.load();
    this.membersOnly.leaveOnSignOut();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  private async fetchTransactions(): Promise<HistoryEntry[]> {
    // A function and not a value, because the id is looked up twice: before the wallet has been
    // read and again when the read may have put it into the store.
    const storedCardId = () => this.store.getValue().localAppState.glimmetsInfo?.uuid;
    // The read starts in any case but is awaited only when no id is known, so a known card doesn't
    // hold up its history.
    const walletRead = this.localActions.getPaymentMethods();
    // Without this error a wallet that couldn't be read would look like a history without
    // transactions.
    if (!storedCardId() && !(await walletRead)) throw new Error('The wallet could not be read.');
    const cardId = storedCardId();
    // No id after a successful read means that the guest has no stored-value card. Nothing is
    // requested then, and the list is empty.
    const transactions = cardId ? await firstValueFrom(this.api.getGlimmetsHistory(cardId)) : null;
    return (transactions ?? []).map((each) => toHistoryEntry(each, (key) => this.translate.instant(key)));
  }
}
