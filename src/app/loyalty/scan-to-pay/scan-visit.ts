import { Injectable, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import {
  BehaviorSubject,
  Subject,
  Subscription,
  combineLatest,
  distinctUntilChanged,
  filter,
  first,
  firstValueFrom,
  map,
  merge,
  skip,
  switchMap,
} from 'rxjs';
import { sameId } from '../../core/models/ids';
import { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { LocalAppStateSelectors } from '../../state/local/local-app-state-selectors';
import { RootStore } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { PaymentsService } from '../../wallet/payments.service';
import { PageVisit } from '../../widgets/page/page-visit';
import { returnsToApp } from './returns-to-app';
import { type ScanRewardList, ScanRewards } from './scan-rewards';
import { ScanWallet } from './scan-wallet';
import { type ScanServices, ScanSession } from './session/scan-session';

/** Gives every visit of the scan page a session of its own, and feeds it with the guest's profile, wallet and rewards. */
@Injectable()
export class ScanVisit {
  private readonly visit = inject(PageVisit);
  private readonly route = inject(ActivatedRoute);
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly localSelectors = inject(LocalAppStateSelectors);
  private readonly api = inject(LocalApiHelperService);
  private readonly payments = inject(PaymentsService);
  private readonly scanWallet = inject(ScanWallet);
  private readonly scanRewards = inject(ScanRewards);
  private readonly translate = inject(TranslateService);

  private readonly profiles = this.selectors.punchhUser.pipe(filter(Boolean));
  /** The reward picker reads the profile again, and the same setting must not undo the guest's flip of the switch. */
  private readonly optInsToPaying = this.profiles.pipe(
    map((profile) => !!profile.profile_field_answers?.scan_settings),
    distinctUntilChanged(),
    filter(Boolean),
  );
  private readonly rewardReloads = new Subject<void>();
  private readonly rewardList = new BehaviorSubject<ScanRewardList | null>(null);
  private readonly currentSession = signal<ScanSession | null>(null);
  private sessionFeeds = Subscription.EMPTY;

  private readonly services: ScanServices = {
    issue: (body) => this.api.generateScanToken(body),
    store: (token) => this.localActions.setScanCode(token),
    findPreferredPayment: () => this.scanWallet.findPreferredPayment(),
    reportFailure: () =>
      this.payments.handleErrorResponse(this.translate.instant('Error.something_went_wrong')),
    reloadRewards: () => this.rewardReloads.next(),
    isUsedUp: (reward) => this.scanRewards.isUsedUp(reward),
  };

  /** Null between visits, and until the guest's loyalty profile is there. */
  readonly session = this.currentSession.asReadonly();
  /** The newest list; null until the session's first one has arrived. */
  readonly rewards$ = this.rewardList.pipe(map((list) => list?.rewards ?? null));
  readonly areRewardsMissing = toSignal(this.rewardList.pipe(map((list) => !!list && !list.isComplete)));

  readonly readRewardsAgain = async (): Promise<void> => {
    this.rewardReloads.next();
    await firstValueFrom(this.rewardList.pipe(skip(1)));
  };

  /** Past the cache: the guest may have paid at a register since. */
  readonly readWallet = async (): Promise<void> => {
    const session = this.session();
    const wallet = await this.localActions.getPaymentMethods({ skipCache: true });
    session?.finishWalletRead({ hasFailed: !wallet });
  };

  /** A session also ends with its guest, so that no late token is stored for the next one. */
  begin(): void {
    const members = combineLatest([this.selectors.authentication, this.selectors.punchhUser]).pipe(
      map(([guest, profile]) => (guest && profile ? guest : null)),
      distinctUntilChanged((a, b) => !a === !b && a?.userguid === b?.userguid),
    );
    this.visit.follow(members, (member) => {
      this.endSession();
      if (member) this.startSession();
    });
    this.visit.onEnd(() => this.endSession());
  }

  private startSession(): void {
    const session = new ScanSession(this.services, this.store.getValue().localAppState.scanCode);
    const { parCreditCards, glimmetsInfo } = this.localSelectors;
    this.currentSession.set(session);
    this.sessionFeeds = new Subscription();
    [
      this.optInsToPaying.subscribe(() => session.presetPaying(true)),
      combineLatest([parCreditCards, glimmetsInfo]).subscribe((wallet) => session.followWallet(...wallet)),
      merge(this.profiles, this.rewardReloads)
        .pipe(switchMap(() => this.scanRewards.load(this.rewardList.value?.rewards)))
        .subscribe((list) => this.rewardList.next(list)),
      this.linkedRewards().subscribe((reward) => session.chooseReward(reward)),
      returnsToApp().subscribe(() => session.checkScanStillValid()),
    ].forEach((feed) => this.sessionFeeds.add(feed));

    void this.readWallet();
    // Refreshes what the bag may use. The code doesn't depend on it, and the flow records its own failure.
    this.actions.getRewards().catch(() => {});
  }

  private endSession(): void {
    this.sessionFeeds.unsubscribe();
    this.session()?.end();
    this.currentSession.set(null);
    this.rewardList.next(null);
  }

  /** The rewards that the address names, as "Redeem In-Store" does. */
  private linkedRewards() {
    const ids = this.route.queryParamMap.pipe(
      map((query) => query.get('selectedRewardId')),
      distinctUntilChanged(),
    );
    return combineLatest([this.rewards$.pipe(first(Boolean)), ids]).pipe(
      map(([rewards, id]) =>
        rewards.find((each) => each instanceof PunchhReward && sameId(each.reward_id, id)),
      ),
      filter(Boolean),
    );
  }
}
