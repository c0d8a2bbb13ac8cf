/*
 * Runs the reward picker against a backend that can be cut off and recovered. One test covers
 * failed reads, first with nothing known and then with a list already on the page; the other
 * covers how banked dollars are recognised after their record has changed.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../../testing/headless-app';
import { LoyaltyAccountBalance } from '../../../core/models/loyalty/loyalty';
import { provideTexts } from '../../../core/texts/provide-texts';
import { HttpCache } from '../../../core/http/cache/http-cache';
import { PunchhLoyaltyService } from '../../../state/loyalty/punchh-loyalty.service';
import { ScanRewards } from '../scan-rewards';
import { SelectRewardComponent } from './select-reward.component';

describe('The reward picker', () => {
  let app: HeadlessApp;
  const cards = () => document.querySelectorAll('.deal:not(.skeleton)').length;
  const retry = () => document.querySelector<HTMLElement>('app-retry-notice button');

  beforeEach(() => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular()]);
  });
  afterEach(() => app.close());

  it('tells rewards that it could not read from none, and keeps them when they can’t be read again', async () => {
    await app.signIn();
    app.backend.disconnect(/offers|balance/);
    // Answers cached earlier could otherwise serve the picker and hide the lost connection.
    TestBed.inject(HttpCache).expireAll();
    TestBed.createComponent(SelectRewardComponent);
    await vi.waitFor(() => expect(retry()).not.toBeNull());

    app.backend.recover();
    retry()!.click();
    await vi.waitFor(() => expect([cards(), retry()]).toEqual([4, null]));

    app.backend.disconnect(/offers/);
    TestBed.inject(HttpCache).expireAll();
    // Spied on before the profile is read, because the arriving profile is what makes the picker
    // load its list again.
    const load = vi.spyOn(TestBed.inject(ScanRewards), 'load');
    await TestBed.inject(PunchhLoyaltyService).getLoyaltyProfile();
    await vi.waitFor(() => expect(load).toHaveResolvedTimes(1));
    // Renders pending changes first, so that the four cards are the outcome of the failed load and
    // not a leftover of the earlier rendering.
    TestBed.tick();
    expect(cards()).toBe(4);
  });

  it('takes the banked dollars off although points have arrived since they were picked', async () => {
    await app.signIn();
    const { rewards } = await TestBed.inject(ScanRewards).load();
    const banked = rewards.find((reward) => reward instanceof LoyaltyAccountBalance)!;
    const picker = TestBed.createComponent(SelectRewardComponent);
    // Same kind of record with another number of points: a comparison of all its fields would no
    // longer match it.
    const earlier = new LoyaltyAccountBalance({ ...banked, redeemable_points: 1 });
    picker.componentRef.setInput('selectedReward', earlier);
    await vi.waitFor(() => expect(cards()).toBe(4));
    const buttons = () => [...document.querySelectorAll<HTMLButtonElement>('.deal button:enabled')];
    // While a reward is applied the other three cards are disabled, which leaves one enabled
    // button.
    expect(buttons().map(({ textContent }) => textContent.trim())).toEqual(['Remove']);
    buttons()[0].click();
    await picker.whenStable();
    expect(buttons().map(({ textContent }) => textContent.trim())).toEqual(Array(4).fill('Apply'));
  });
});
