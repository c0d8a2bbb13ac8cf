/*
 * Loads a guest's loyalty events and turns them into entries for the list. Entering the page
 * begins a visit, which starts the loading and the watch for a sign-out; leaving it ends the
 * visit. Each load runs through the same steps: fetch, filter, convert.
 */
import { Directive, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { IonRefresher } from '@ionic/angular/ion-refresher';
import { TranslateService } from '@ngx-translate/core';
import type { LoyaltyHistoryEvent } from '../../core/models/loyalty/loyalty-history';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { type HistoryEntry, PagedHistory } from '../../widgets/history/paged-history';
import { GuestOrders } from '../../widgets/page/guest-orders';
import { MembersOnly } from '../../widgets/page/members-only';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';

/** The points that a guest has earned and spent. Every visit reads them anew and shows as many as the last one did. */
@Directive()
export abstract class RewardHistoryBase extends SeoPageBase {
  protected readonly visit = inject(PageVisit);
  protected readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly orders = inject(GuestOrders);
  private readonly membersOnly = new MembersOnly();
  private readonly translate = inject(TranslateService);

  protected readonly authentication = toSignal(this.selectors.authentication);
  /**
   * The arrow looks the method up at each load, so a subclass's override is used.
   */
  protected readonly history = new PagedHistory(() => this.fetchLoyaltyHistory());

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    // When no visit begins, neither the loading nor the watch is started.
    if (!this.visit.begin()) return;
    void this.history.load();
    this.membersOnly.leaveOnSignOut();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  protected async fetchLoyaltyHistory(): Promise<HistoryEntry[]> {
    // An answer without events counts as an empty history.
    const events = (await this.actions.getLoyaltyHistory()) ?? [];
    // The filter sees the raw event, before its value is trimmed or given a sign.
    return events.filter((event) => this.applyCustomEventFilters(event)).map((event) => this.toEntry(event));
  }

  /** Whether an event is listed; a brand's page may leave some out. */
  protected applyCustomEventFilters(_event: LoyaltyHistoryEvent): boolean {
    return true;
  }

  /**
   * The spinner stays until the orders are refreshed, as `complete` is what ends it.
   */
  protected async doRefresh(refresher: IonRefresher): Promise<void> {
    await this.orders.refresh();
    await refresher.complete();
  }

  /**
   * '-50' becomes '-50' followed by the translated word for stars, marked negative. '+25' stays as
   * it is and is positive; '10' gets no sign, and neither does a missing value.
   */
  private toEntry({ description, date, event_value }: LoyaltyHistoryEvent): HistoryEntry {
    const value = event_value?.trim();
    if (!value?.includes('-')) {
      return { description, date, value, sign: value?.includes('+') ? 'positive' : undefined };
    }
    // Translated at the moment of loading, so a change of language shows only after the next load.
    const spent = `${value} ${this.translate.instant('Common.Labels.stars')}`;
    return { description, date, value: spent, sign: 'negative' };
  }
}
