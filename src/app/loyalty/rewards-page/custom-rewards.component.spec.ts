/*
 * Drives the rewards page inside a headless app whose backend records its requests and can be cut
 * off by pattern and recovered. Each test starts signed out, with the page created and entered,
 * then signs in or changes the state and polls the document, because the page fills in
 * asynchronously. Tracking events of one category are collected along the way, so that the tests
 * can count impressions and views.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../testing/headless-app';
import { AuthenticatedUser } from '../../core/models/account/user';
import { provideTexts } from '../../core/texts/provide-texts';
import { EventStateSelectors } from '../../state/events/event-state-selectors';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';
import { Sheets } from '../../widgets/sheets/sheets';
import { CustomRewardsComponent } from './custom-rewards.component';

/**
 * Queries the document at each call, so it can be handed to expect.poll as it stands and gives a
 * fresh answer on every try.
 */
const deals = () => [...document.querySelectorAll('.deal h3')].map((name) => name.textContent);
const annsDeals = ['Free Soft Serve', '$3 Off Any Bowl', 'Birthday Cupcake'];

describe('CustomRewardsComponent', () => {
  let app: HeadlessApp;
  let page: ComponentFixture<CustomRewardsComponent>;
  let events: (string | undefined)[];

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular(), provideRouter([])]);
    events = [];
    // Subscribed before the page is created, so that events raised by its first rendering are
    // collected too.
    TestBed.inject(EventStateSelectors).genericTrackingEvent.subscribe((raised) => {
      if (raised?.category === 'Ecommerce') events.push(raised.event);
    });
    page = TestBed.createComponent(CustomRewardsComponent);
    // No router outlet hosts the page here, so the test calls the Ionic hook itself.
    page.componentInstance.ionViewWillEnter();
    await page.whenStable();
  });

  afterEach(() => app.close());

  async function signIn() {
    await app.signIn();
    // The deals arrive after the sign-in, so the helper returns only once all three are on the
    // page in this order.
    await expect.poll(deals).toEqual(annsDeals);
  }

  it('shows the teaser without asking anything, and the deals for as long as a member is signed in', async () => {
    expect(document.querySelector('app-guest-home')).not.toBeNull();
    expect(app.backend.sent).toEqual([]);

    await signIn();
    // Profile and authentication both change during a sign-in, yet the lists may be loaded only
    // once.
    expect(app.backend.sent.filter((call) => call.endsWith('/challenges'))).toHaveLength(1);
    expect(document.querySelector('app-guest-home')).toBeNull();
    await expect.poll(() => app.state.loyaltyChallenges).toHaveLength(2);

    await app.actions.userLoggedOut();
    await page.whenStable();
    expect(deals()).toEqual([]);
    expect(document.querySelector('app-guest-home')).not.toBeNull();
  });

  it('reads the wallet again at each visit, and counts a deal as seen only once', async () => {
    await signIn();
    // These references are taken before the second visit. Once both have been replaced by other
    // objects, both have been read again.
    const { punchhUser, walletRewards } = app.state;
    page.componentInstance.ionViewWillEnter();
    await vi.waitUntil(
      () => app.state.punchhUser !== punchhUser && app.state.walletRewards !== walletRewards,
    );
    await page.whenStable();
    // Three deals over two visits make three impressions; counting them at each visit would give
    // six.
    expect(events).toEqual(annsDeals.map(() => 'promotionImpression'));
  });

  it('leaves the profile to the start of the app, which is reading it after a reload', async () => {
    await signIn();
    app.restart();
    // Not awaited, so that the page is entered while the start of the app is still reading the
    // profile.
    void TestBed.inject(StoreConfigLoader).load();
    page = TestBed.createComponent(CustomRewardsComponent);
    page.componentInstance.ionViewWillEnter();
    await vi.waitUntil(() => app.state.punchhUser);
    await page.whenStable();
    // The start and the page both want the profile, and a single request has to serve them.
    expect(app.backend.sent.filter((call) => /GET .*punchhv2.user$/.test(call))).toHaveLength(1);
  });

  it('shows a member whose profile is slow or missing no invitation to sign up', async () => {
    app.backend.disconnect(/punchhv2.user$/);
    // Dispatching the authentication alone gives a member without a profile, so the name in the
    // greeting can come only from the first name given here.
    TestBed.inject(RootStore).dispatch('AUTHENTICATE', new AuthenticatedUser({ firstname: 'Ann' }));
    await expect.poll(() => document.querySelector('h1')?.textContent).toContain('Cheers, Ann!');
    await expect.poll(() => document.querySelector('app-retry-notice')).not.toBeNull();
    expect(document.querySelector('app-guest-home')).toBeNull();
  });

  it.each([/offers/, /balance/])('does not say "No Rewards" when %s gets no answer', async (request) => {
    app.backend.disconnect(request);
    await app.signIn();
    // waitUntil hands back the first truthy result, which is the button that is clicked further
    // down.
    const retry = await vi.waitUntil(() => document.querySelector<HTMLElement>('app-retry-notice button'));
    expect(document.body.textContent).not.toContain('No Rewards');

    app.backend.recover();
    retry.click();
    await expect.poll(deals).toEqual(annsDeals);
  });

  it('opens one dialog for a double press, and tells when it can’t be opened', async () => {
    await signIn();
    const open = vi.spyOn(TestBed.inject(Sheets), 'open').mockRejectedValue(new Error('no dialog'));
    const button = document.querySelector<HTMLElement>('.deal button')!;
    // Both clicks come in the same turn, before the rejected opening can settle, so the second one
    // meets a request that is still running.
    button.click();
    button.click();
    await expect.poll(() => app.state.alertContent?.title).toBe('Too Many Offers');
    expect(open).toHaveBeenCalledOnce();
    expect(events.filter((event) => event === 'promotionView')).toHaveLength(1);
  });
});
