/*
 * Checks what a member reads about their points, banked dollars and level. The rendering cases put
 * the banner and the progress head on one page, dispatch a user into the root store and read the
 * texts back from the document. The loyalty service and the config loader are mocked, so the store
 * is what feeds the figures. The last table calls the formatter directly, without a page.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { provideTexts } from '../../core/texts/provide-texts';
import { PunchhLoyaltyService } from '../../state/loyalty/punchh-loyalty.service';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore, provideRootState } from '../../state/root-state';
import { CustomLoyaltyProgressComponent } from './custom-loyalty-progress.component';
import { CustomMemberBannerComponent } from './custom-member-banner.component';
import { formatBankedDollars } from './standing';

@Component({
  template: '<app-custom-member-banner /><app-custom-loyalty-progress />',
  imports: [CustomLoyaltyProgressComponent, CustomMemberBannerComponent],
})
class PageComponent {}

const getLoyaltyProfile = vi.fn(async () => new PunchhUser());

/**
 * The page settles once before the user is dispatched, so the components start first and then
 * react to the store. Without an argument the user has no account balance, which both components
 * treat as not read yet.
 */
async function show(account_balance?: object) {
  const loyalty = { provide: PunchhLoyaltyService, useValue: { getLoyaltyProfile } };
  const start = { provide: StoreConfigLoader, useValue: { refreshed: Promise.resolve() } };
  TestBed.configureTestingModule({ providers: [provideRootState(), provideTexts(), loyalty, start] });
  const page = TestBed.createComponent(PageComponent);
  await page.whenStable();
  TestBed.inject(RootStore).dispatch('PUNCHH_USER', new PunchhUser({ balance: { account_balance } }));
  await page.whenStable();
}
const find = (selector: string) => document.querySelector<HTMLElement>(selector);
const textOf = (selector: string) => find(selector)?.textContent.replace(/\s+/g, ' ').trim();

describe('a member’s standing', () => {
  // For 1500, 1500 / 2500 gives 60% and 2500 - 1500 leaves 1,000. Past the goal both values are
  // clamped, so 2600 reads like 2500; undefined counts as 0.
  it.each([
    [undefined, '2,500 points until your next $2 Reward!', '0%'],
    [1500, '1,000 points until your next $2 Reward!', '60%'],
    [2499, '1 point until your next $2 Reward!', '99.96'],
    [2500, 'You earned your next $2 Reward!', '100%'],
    [2600, 'You earned your next $2 Reward!', '100%'],
  ])('with %s points reads "%s"', async (unbanked_points, sentence, filled) => {
    await show({ unbanked_points });
    expect(textOf('.lead')).toBe(sentence);
    // Five characters keep "100%" whole, but cut 99.96 before its percent sign and any
    // floating-point tail.
    expect(find('.progress')?.style.getPropertyValue('--done').slice(0, 5)).toBe(filled);
  });

  // A missing name falls back to "Orbello". The look follows "Champion" and the rate follows
  // "Orbel", so a name with both is gold at 100 points.
  it.each([
    [undefined, 'Orbello Earn 100 points per $1', false],
    ['Champion', 'Champion Earn 125 points per $1', true],
    ['Orbello Champion', 'Orbello Champion Earn 100 points per $1', true],
  ])('at the level %s reads "%s"', async (current_membership_level_name, line, isGold) => {
    await show({ current_membership_level_name });
    expect(textOf('.c-member-banner')).toBe(line);
    expect(!!find('.champion svg')).toBe(isGold);
  });

  it('claims no points, money or level before they have been read', async () => {
    let fail!: () => void;
    // The promise stays open until `fail` is called, which lets the test look at the page while
    // the points are still being read.
    getLoyaltyProfile.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
    await show();
    expect([textOf('.figures'), textOf('.next'), find('.c-member-banner')?.style.visibility]).toEqual([
      'Current Points Reward Balance',
      '',
      'hidden',
    ]);
    fail();
    await expect.poll(() => textOf('[role=alert]')).toContain('We couldn’t load your rewards.');
    expect(find('.figures')).toBeNull();
  });

  // Whole amounts lose their cents, also when they come as text, but zero keeps them.
  it.each([
    [1250, '$1,250'],
    [4.5, '$4.50'],
    ['2.00', '$2'],
    ['0.00', '$0.00'],
    [undefined, '$0.00'],
  ])('writes %j banked dollars as %s', (banked, text) => {
    expect(formatBankedDollars(banked)).toBe(text);
  });
});
