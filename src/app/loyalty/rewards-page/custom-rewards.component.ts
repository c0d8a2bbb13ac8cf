/*
 * Decides between dashboard and teaser with one stream that combines the stored profile and the
 * authentication. The same stream drives the loading: each distinct member it emits starts the
 * reads of purchasable rewards, wallet and challenges. Entering the page asks only for a profile,
 * and the lists follow when that profile reaches the store.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { combineLatest, distinctUntilChanged, filter, map } from 'rxjs';
import { loggable } from '../../core/http/without-tokens';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PunchhLoyaltyService } from '../../state/loyalty/punchh-loyalty.service';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { injectGuestList } from '../../widgets/page/guest-list';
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
        <app-custom-rewards-auth [auth]="member" [wallet]="wallet" />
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
  private readonly selectors = inject(AppStateSelectors);
  private readonly store = inject(RootStore);
  private readonly configLoader = inject(StoreConfigLoader);
  /** A member's profile may arrive late; during a sign-in it comes before the token that the lists need. */
  private readonly members = combineLatest([this.selectors.punchhUser, this.selectors.authentication]).pipe(
    map(([profile, guest]) => guest && (profile ?? new PunchhUser({ first_name: guest.firstname }))),
    distinctUntilChanged(),
  );

  /**
   * Undefined before the first emission and falsy while nobody is signed in; the template shows
   * the teaser in both cases.
   */
  protected readonly auth = toSignal(this.members);
  /**
   * The entries come from the store's signal, while the callback only starts the request that
   * refreshes them.
   */
  protected readonly wallet = injectGuestList(toSignal(this.selectors.walletRewards), () =>
    this.actions.getWalletRewards(),
  );

  constructor() {
    super();
    // A member known by first name only, say Ann, has the lists loaded at once, and they load
    // again when the real profile arrives as a different object. takeUntilDestroyed() without an
    // argument needs an injection context, which the constructor provides.
    this.members.pipe(filter(Boolean), takeUntilDestroyed()).subscribe(() => this.loadLists());
  }

  /** The profile that arrives has the lists read again. After a reload the start is reading it already. */
  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    const { authentication, punchhUser } = this.store.getValue().appState;
    // A guest who isn't signed in causes no request.
    if (!authentication) return;
    // With a profile in the store a fresh one is fetched; without one the config loader is asked.
    const reading = punchhUser ? this.loyalty.getLoyaltyProfile() : this.configLoader.readProfile();
    reading.catch(logUnread);
  }

  private loadLists(): void {
    // The three reads run side by side and none waits for another, so one that fails doesn't keep
    // the others from finishing.
    this.actions.getPurchasableRewards().catch(logUnread);
    void this.wallet.load();
    this.loyalty.fetchPunchhChallenges().catch(logUnread);
  }
}
