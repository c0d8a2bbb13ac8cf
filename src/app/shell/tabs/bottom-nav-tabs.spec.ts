/*
 * Pins down how addresses and tabs map onto each other in both directions, and where the tabs are
 * absent. Addresses that belong to no tab give undefined, which leaves the selected tab as it is.
 */
import { TabId, getTabIdByURL, isExcludedUrl, tabPath } from './bottom-nav-tabs';

describe('The tabs', () => {
  // The near misses matter most. Favorites belong to Home only directly under /home or /order, so
  // a menu's favorites stay with Order, and /order/favorites-platter does too because a hyphen
  // follows the word. The query after scan-to-pay is cut off before the comparison.
  it.each([
    ['/home', TabId.Home],
    ['/home/guest', TabId.Home],
    ['/home/recents', TabId.Home],
    ['/order/favorites', TabId.Home],
    ['/', TabId.Order],
    ['/order/my-bag', TabId.Order],
    ['/location/abc/menu', TabId.Order],
    ['/location/abc/menu/fan-favorites', TabId.Order],
    ['/location/abc/menu/favorites', TabId.Order],
    ['/order/favorites-platter', TabId.Order],
    ['/rewards/history', TabId.Rewards],
    ['/account/scan-to-pay?x=7', TabId.Scan],
    ['/account/payments', TabId.Account],
    ['/home/rewards', undefined],
    ['/home/onboarding', undefined],
    ['/scan/guest', undefined],
  ])('know %s as "%s"', (url, tab) => expect(getTabIdByURL(url)).toBe(tab));

  it.each([
    ['/home/onboarding', true],
    ['/order/checkout', true],
    ['/order/my-bag', false],
  ])('are away at %s: %s', (url, away) => expect(isExcludedUrl(url)).toBe(away));

  it.each([
    [TabId.Home, '/home', '/home/guest'],
    [TabId.Order, '/order', '/order'],
    [TabId.Scan, '/account/scan-to-pay', '/scan/guest'],
    [TabId.Rewards, '/rewards', '/rewards'],
    [TabId.Account, '/account/settings', '/account/login'],
  ])('lead from "%s" to %s, and without an account to %s', (tab, signedIn, guest) => {
    expect(tabPath(tab, { isSignedIn: true })).toBe(signedIn);
    expect(tabPath(tab, { isSignedIn: false })).toBe(guest);
  });

  // A slug alone decides this, whether or not the guest is signed in.
  it('lead on to the menu while there is an order', () => {
    expect(tabPath(TabId.Order, { isSignedIn: false, slug: 'abc' })).toBe('/location/abc/menu');
  });
});
