/*
 * Lays out the page of earned and spent points, while loading, filtering and refreshing lie in the
 * base class. The list is rendered only during an active visit of a signed-in guest, so it is
 * built anew on each return. Pulling down to refresh exists only in the mobile app.
 */
import { Component, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { HistoryComponent } from '../../widgets/history/history.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { RewardHistoryBase } from './reward-history-base';

/**
 * `PageVisit` is provided here so that each page has its own; the base class injects this same
 * one.
 */
@Component({
  selector: 'app-custom-reward-history',
  template: `
    <ion-content [scrollY]="!environment.isKiosk" [class.app-mode]="environment.isMobileApp">
      @if (environment.isMobileApp) {
        <ion-refresher #refresher slot="fixed" (ionRefresh)="doRefresh(refresher)">
          <ion-refresher-content pullingIcon="lines" />
        </ion-refresher>
      }
      @if (visit.isActive() && authentication()) {
        <app-history
          heading="Loyalty.History.title"
          emptyHeading="Loyalty.History.no_history"
          [history]="history"
        />
      }
      @if (environment.showComponentFooter) {
        <app-custom-footer />
      }
    </ion-content>
  `,
  imports: [CustomFooterComponent, HistoryComponent, IonContent, IonRefresher, IonRefresherContent],
  providers: [PageVisit],
})
export class CustomRewardHistoryComponent extends RewardHistoryBase implements OnInit {
  /**
   * Runs once for each page created, whereas the history loads on every visit. `allSettled`
   * doesn't reject, so one failed request neither stops the other nor goes unhandled.
   */
  ngOnInit(): void {
    // These only freshen the store for other pages, so the history doesn't report their failures.
    void Promise.allSettled([this.actions.getPurchasableRewards(), this.actions.getWalletRewards()]);
  }
}
