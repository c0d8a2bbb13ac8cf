/*
 * Drives the dashboard's class in a headless app, with its template emptied, so that the tests
 * read signals instead of markup. A test signs a guest in, then enters the page, which starts the
 * reading of the lists; results that arrive later are awaited by polling. The page hooks are
 * called by hand, and the app and the page are made anew for each test.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp, allModes, newRegular } from '../../../testing/headless-app';
import { placeOrder } from '../../../testing/place-order';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { PunchhService } from '../../loyalty/punchh.service';
import { CustomRecentComponent } from './custom-recent.component';

describe('The signed-in home', () => {
  let app: HeadlessApp;
  let page: CustomRecentComponent;
  const statuses = () => [page['lists'].recent.status(), page['lists'].favorites.status()];
  // The statuses come in a fixed order, the recent orders first and the favorites second.
  const expectStatuses = (...expected: string[]) => vi.waitFor(() => expect(statuses()).toEqual(expected));

  // Call it after the sign-in, because `OrderLists` reads nothing without an authentication. The
  // harness has a plain router outlet, which doesn't call Ionic's hooks, so the visit is begun
  // here.
  async function enter(address = '/home') {
    page = await (await RouterTestingHarness.create()).navigateByUrl(address, CustomRecentComponent);
    page.ionViewWillEnter();
  }

  beforeEach(() => {
    // The empty root is where a sign-out leads. The wildcard stands last, or it would take the
    // dashboard's address and lose its `isDashboard`.
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([
        { path: '', pathMatch: 'full', children: [] },
        { path: 'order/dashboard', component: CustomRecentComponent, data: { isDashboard: true } },
        { path: '**', component: CustomRecentComponent },
      ]),
    ]);
    TestBed.overrideTemplate(CustomRecentComponent, '');
  });

  // The visit ends while the app is still there.
  afterEach(() => {
    page.ionViewDidLeave();
    app.close();
  });

  // Eight orders exceed the limit of 6 and are cut to 5. Six don't, so only age counts: all stay
  // when they are young, and 5 when one is old.
  it.each([
    { guest: 'ann', history: 'eight orders', shown: 5 },
    { guest: 'gus', history: 'six young orders', shown: 6 },
    { guest: 'hana', history: 'six orders, one of them old', shown: 5 },
    { guest: 'ivan', history: 'two orders, one at a restaurant that is gone', shown: 1 },
  ])('shows $shown of $history', async ({ guest, shown }) => {
    await app.signIn(newRegular(guest));
    await enter();
    await vi.waitFor(() => expect(page.recentOrders()).toEqual(app.state.recent!.slice(0, shown)));
    expect(page.recentOrders()).toHaveLength(shown);
  });

  // Only the last segment of the path chooses the tab: the query after "favorites" doesn't matter,
  // and "rewards" falls back to the recent orders. The last column tells whether the visit marks
  // the dashboard as seen.
  it.each([
    ['/home', 'recents', false],
    ['/home/rewards', 'recents', false],
    ['/order/favorites?from=mail', 'favorites', false],
    ['/order/dashboard', 'recents', true],
  ])('opens %s on the tab "%s" at every visit', async (address, tab, isSeen) => {
    await app.signIn(newRegular('jo'));
    await enter(address);
    // Moves to the other tab first, so that the expected one can only come from the new visit.
    page.onTabChange(tab === 'recents' ? 'favorites' : 'recents');
    page.ionViewDidLeave();
    page.ionViewWillEnter();
    expect([page.currentTab()?.id, !!app.state.authentication?.dashboardseen]).toEqual([tab, isSeen]);
  });

  it('begins at the top again only after a new order', async () => {
    await app.signIn(newRegular('jo'));
    await enter();
    const scrollToTop = vi.fn();
    // The emptied template has no content element to scroll, so a stub takes its place.
    Object.assign(page, { content: () => ({ scrollToTop }) });
    const comeBack = () => (page.ionViewDidLeave(), page.ionViewWillEnter());
    comeBack();
    expect(scrollToTop).not.toHaveBeenCalled();
    await placeOrder(app);
    comeBack();
    // The second return finds the same basket id as the first, and must not scroll again.
    comeBack();
    expect(scrollToTop).toHaveBeenCalledOnce();
  });

  it('reads each list although the menu and the other list fail', async () => {
    await app.signIn(newRegular('jo'));
    await app.actions.createBasket(allModes);
    vi.spyOn(app.actions, 'getMenu').mockRejectedValue(new Error('offline'));
    // Fails only the requests for favorites, so the recent orders must still arrive and end as
    // "empty", not "failed".
    app.backend.disconnect(/faves/);
    await enter();
    await expectStatuses('empty', 'failed');

    app.backend.recover();
    const refresher = { complete: vi.fn() };
    await page.doRefresh(refresher);
    // Ionic keeps the refresher open until it is completed.
    expect(refresher.complete).toHaveBeenCalled();
    await expectStatuses('empty', 'empty');
  });

  // The last status is read right after the second sign-in, without waiting: "empty" there would
  // mean that the lists cleared by the sign-out were taken for an answer.
  it('leaves at a sign-out, and doesn’t take the lists that it emptied for the guest’s', async () => {
    const ann = newRegular();
    await app.signIn(ann);
    await enter();
    await expectStatuses('filled', 'filled');

    await app.actions.userLoggedOut();
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/'));
    await app.signIn(ann);
    expect(statuses()[1]).toBe('loading');
  });

  describe('with a reward that the guest agrees to buy', () => {
    const reward = (price: number) => page.purchasableRewards().find((one) => one.getPrice() === price)!;
    const showCode = () => vi.mocked(TestBed.inject(PunchhService).openScanReward);

    // The first stub is the guest's consent in the reward's details; the second keeps the code
    // from opening and records the call.
    beforeEach(async () => {
      vi.spyOn(TestBed.inject(PunchhService), 'openRewardDetails').mockResolvedValue(true);
      vi.spyOn(TestBed.inject(PunchhService), 'openScanReward').mockResolvedValue();
      await app.signIn();
      await app.actions.getPurchasableRewards();
      await enter();
    });

    // The purchase leaves 300 points, so the reward at 1200 is out of reach again and becomes the
    // next one: 300 / 1200 is 25 percent.
    it('shows its code, and aims at the next reward with the points that are left', async () => {
      expect(page.nextReward()).toBe(2400);
      await page.openRewardDetails(reward(1200));
      expect(showCode().mock.calls[0][0].getName()).toBe('Free Soft Serve');
      expect([page.loyaltyPoints(), page.nextReward(), page.nextRewardPercent()]).toEqual([300, 1200, 25]);
    });

    it('confirms it in an alert where the settings say so', async () => {
      environment.showRewardSuccessInModal = true;
      await page.openRewardDetails(reward(1200));
      expect(app.state.alertContent).toMatchObject({ title: 'Redeemed', description: ['Free Soft Serve!'] });
      expect(showCode()).not.toHaveBeenCalled();
    });

    // A refusal comes in two shapes. The entries of a list are each closed with a period and two
    // spaces; a nested message is shown as it is.
    it.each([
      [{ error: ['Too few points', 'Try later'] }, 'Too few points.  Try later.  '],
      [{ error: { errors: { message: 'It has expired.' } } }, 'It has expired.'],
    ])('tells of the refusal %j', async (refusal, text) => {
      vi.spyOn(console, 'error').mockReturnValue();
      vi.spyOn(app.actions, 'purchaseReward').mockRejectedValue(refusal);
      await page.openRewardDetails(reward(2400));
      expect(app.state.alertContent?.description).toEqual([text]);
      expect(showCode()).not.toHaveBeenCalled();
    });
  });
});
