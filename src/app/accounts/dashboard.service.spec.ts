/*
 * Pins down the rules of `DashboardService` with state that the cases set themselves.
 * `HeadlessApp` is built before each case, and the service is then injected from the same
 * `TestBed`, so both work on one `RootStore`. Cases about a guest first change that store, by a
 * dispatch or by `app.signIn()`, because the service reads the state at the moment of the call.
 * The tables sit on the limits where an answer changes.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { Router, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../testing/headless-app';
import { SavedDeliveryAddress } from '../core/models/account/saved-address';
import { AuthenticatedUser } from '../core/models/account/user';
import { LoyaltyPointsSummary } from '../core/models/loyalty/loyalty';
import { PurchasableReward } from '../core/models/loyalty/purchasable-reward';
import { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { provideTexts } from '../core/texts/provide-texts';
import { DateTime } from '../core/time/date-time';
import { RootStore } from '../state/root-state';
import { AzureGuardService } from './azure/azure-guard.service';
import { DashboardService } from './dashboard.service';

describe('DashboardService', () => {
  let app: HeadlessApp;
  let service: DashboardService;

  beforeEach(() => {
    // The wildcard route accepts every address, so a navigation after signing out succeeds without
    // real pages.
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([{ path: '**', children: [] }]),
    ]);
    service = TestBed.inject(DashboardService);
  });
  afterEach(() => app.close());

  // The number 7 and the text "7" count as the same id. The first check runs before the dispatch:
  // the same favourite earns no heart while nobody is signed in.
  it('shows hearts to signed-in guests only', () => {
    const [store, other] = [new Restaurant({ id: 7 }), new Restaurant({ id: 8 })];
    const favorites = [new Restaurant({ id: '7' })];
    expect(service.setHeartForFavoriteLocation(store, favorites)).toBe(false);
    TestBed.inject(RootStore).dispatch('AUTHENTICATE', new AuthenticatedUser({ userguid: 'ann' }));
    expect(service.setHeartForFavoriteLocation(store, favorites)).toBe(true);
    expect(service.setHeartForFavoriteLocation(other, favorites)).toBe(false);
    expect(service.setHeartForFavoriteLocation(store, undefined)).toBe(false);
  });

  // Street and building together make the door, and the first address of each door stays: 3
  // repeats 1, and 4 repeats 2. A missing list gives an empty one.
  it('keeps one address per door', () => {
    const at = (id: number, building: string | null) =>
      new SavedDeliveryAddress({ id, streetaddress: '1 Elm St', building });
    const kept = service.filterDuplicateAddresses([at(1, null), at(2, '4'), at(3, null), at(4, '4')]);
    expect(kept.map(({ id }) => id)).toEqual([1, 2]);
    expect(service.filterDuplicateAddresses(null)).toEqual([]);
  });

  // `editable` is a function so that the same two restaurants can be asked about before and after
  // the sign-in. Only then does `externalFavorite` on 7 count.
  it('protects a signed-in guest’s favourite that comes from the loyalty profile', () => {
    const favorites = [new Restaurant({ id: 7, externalFavorite: true }), new Restaurant({ id: 8 })];
    const editable = () => favorites.map((store) => service.canEditFavoriteLocation(store, favorites));
    expect(editable()).toEqual([true, true]);
    TestBed.inject(RootStore).dispatch('AUTHENTICATE', new AuthenticatedUser({ userguid: 'ann' }));
    expect(editable()).toEqual([false, true]);
  });

  // The hour alone decides: 11:59 is still morning, 12 starts the afternoon and 20 the evening.
  it.each([
    [11, 'Good Morning'],
    [12, 'Good Afternoon'],
    [19, 'Good Afternoon'],
    [20, 'Good Evening'],
  ])('greets at %i:59 with "%s"', (hour, greeting) => {
    expect(service.getGreeting(DateTime.now().set({ hour, minute: 59 }))).toBe(greeting);
  });

  // "122" stands for a guest who types on after a deleted slash, and it becomes "12/2". "1/" lacks
  // a second digit, so nothing matches. Backspace changes nothing, as the slash would otherwise
  // come back at once.
  it.each([
    ['12', '2', '12/'],
    ['12/25', '5', '12/25/'],
    ['12//', '/', '12/'],
    ['122', '2', '12/2'],
    ['1/', '/', '1/'],
    ['12', 'Backspace', '12'],
  ])('turns the typed date "%s" after the key %s into "%s"', (value, key, expected) => {
    const form = new FormGroup({ birthday: new FormControl(value) });
    // The target has no `selectionStart`, so the service takes the caret to be at the end of the
    // text.
    service.reformatBday({ key, target: { value } } as unknown as KeyboardEvent, form);
    expect(form.value.birthday).toBe(expected);
  });

  // The price must be above the balance: 150 points already buy the reward for 150, so the next is
  // 300. A balance of 0 skips the search, hence null.
  it.each([
    [120, 150],
    [150, 300],
    [300, null],
    [0, null],
  ])('finds the next reward for %i points', (currentPoints, nextLevel) => {
    TestBed.inject(RootStore).dispatch('LOYALTY_POINTS', new LoyaltyPointsSummary({ currentPoints }));
    const rewards = [300, 100, 150].map(
      (points) => new PurchasableReward({ points_required_to_redeem: points }),
    );
    expect(service.punchhPointBalanceInfo(rewards)).toEqual({ userBalance: currentPoints, nextLevel });
  });

  it('orders purchasable rewards by price, without the free ones, and leaves a wallet as it is', () => {
    const prices = (arePurchasable: boolean) => {
      const rewards = [300, 0, 100].map(
        (points) => new PurchasableReward({ points_required_to_redeem: points }),
      );
      return service.sortRewards(rewards, arePurchasable).map((reward) => reward.getPrice());
    };
    expect(prices(true)).toEqual([100, 300]);
    expect(prices(false)).toEqual([300, 0, 100]);
  });

  // The second row goes to the stored redirect, while the third stays at "/" because the tenant's
  // logout takes the place of the navigation.
  it.each([
    { answer: false, azure: false, isSignedIn: true, url: '/' },
    { answer: true, azure: false, isSignedIn: false, url: '/order?near=me' },
    { answer: true, azure: true, isSignedIn: false, url: '/' },
  ])('asks before signing out: %o', async ({ answer, azure, isSignedIn, url }) => {
    await app.signIn();
    environment.azure = azure;
    const leaveTenant = vi.spyOn(TestBed.inject(AzureGuardService), 'logout').mockReturnValue();
    app.actions.setRedirect('/order?near=me');
    // Not awaited yet: the call waits for the guest's answer, which the next line gives through
    // the alert's callback.
    const done = service.handleOnLogout();
    app.state.alertContent!.callback!(answer);
    await done;
    expect(!!app.state.authentication).toBe(isSignedIn);
    expect(TestBed.inject(Router).url).toBe(url);
    expect(leaveTenant).toHaveBeenCalledTimes(Number(azure));
  });
});
