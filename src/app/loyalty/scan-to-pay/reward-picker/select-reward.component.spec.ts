import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../../testing/headless-app';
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
    TestBed.inject(HttpCache).expireAll();
    TestBed.createComponent(SelectRewardComponent);
    await vi.waitFor(() => expect(retry()).not.toBeNull());

    app.backend.recover();
    retry()!.click();
    await vi.waitFor(() => expect([cards(), retry()]).toEqual([4, null]));

    app.backend.disconnect(/offers/);
    TestBed.inject(HttpCache).expireAll();
    const load = vi.spyOn(TestBed.inject(ScanRewards), 'load');
    await TestBed.inject(PunchhLoyaltyService).getLoyaltyProfile();
    await vi.waitFor(() => expect(load).toHaveResolvedTimes(1));
    TestBed.tick();
    expect(cards()).toBe(4);
  });
});
