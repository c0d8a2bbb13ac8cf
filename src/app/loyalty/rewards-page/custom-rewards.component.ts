import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter } from 'rxjs';
import { loggable } from '../../core/http/without-tokens';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PunchhLoyaltyService } from '../../state/loyalty/punchh-loyalty.service';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { GuestHomeComponent } from '../guest-home/guest-home.component';
import { CustomRewardsAuthComponent } from './custom-rewards-auth.component';

/** The page goes on showing what the store has. */
const logUnread = (failure: unknown) => console.error('The rewards could not be read: ', loggable(failure));

/** The dashboard for a member, and the programme's teaser for anybody else. */
@Component({
  selector: 'app-custom-rewards',
  template: `
    <ion-content [scrollY]="!environment.isKiosk" [class.app-mode]="environment.isMobileApp">
      @if (auth(); as member) {
        <app-custom-rewards-auth
          [auth]="member"
          [hasReadFailed]="hasWalletFailed()"
          [readAgain]="loadWallet"
        />
      } @else {
        <app-guest-home />
      }
      @if (environment.showComponentFooter) {
        <app-custom-footer />
      }
    </ion-content>
  `,
  imports: [CustomFooterComponent, CustomRewardsAuthComponent, GuestHomeComponent, IonContent],
})
export class CustomRewardsComponent extends SeoPageBase {
  private readonly actions = inject(AppStateActions);
  private readonly loyalty = inject(PunchhLoyaltyService);
  private readonly punchhUser = inject(AppStateSelectors).punchhUser;

  protected readonly auth = toSignal(this.punchhUser);

  protected readonly hasWalletFailed = signal(false);

  protected readonly loadWallet = async (): Promise<void> => {
    const profile = this.auth();
    const hasFailed = await this.actions.getWalletRewards().then(
      () => false,
      (failure: unknown) => {
        logUnread(failure);
        return true;
      },
    );
    // A newer profile has started a read of its own.
    if (profile === this.auth()) this.hasWalletFailed.set(hasFailed);
  };

  constructor() {
    super();
    this.punchhUser.pipe(filter(Boolean), takeUntilDestroyed()).subscribe(() => this.loadLists());
  }

  /** The profile that arrives has the lists read again. */
  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    if (this.auth()) this.loyalty.getLoyaltyProfile().catch(logUnread);
  }

  private loadLists(): void {
    this.actions.getPurchasableRewards().catch(logUnread);
    void this.loadWallet();
    this.loyalty.fetchPunchhChallenges().catch(logUnread);
  }
}
