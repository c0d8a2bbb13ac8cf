import { menuRoute } from '../../core/ordering/menu-route';

export enum TabId {
  Home = 'home',
  Order = 'order',
  Scan = 'scan',
  Rewards = 'rewards',
  Account = 'account',
}

export interface BottomNavTab {
  id: TabId;
  display: string;
  activeIcon: string;
  inactiveIcon: string;
}

export const bottomNavTabs: BottomNavTab[] = [
  { id: TabId.Home, display: 'Home', activeIcon: 'home-active-32', inactiveIcon: 'home-inactive-32' },
  { id: TabId.Order, display: 'Order', activeIcon: 'order-active-32', inactiveIcon: 'order-inactive-32' },
  { id: TabId.Scan, display: 'Scan', activeIcon: 'scan-active-32', inactiveIcon: 'scan-inactive-32' },
  {
    id: TabId.Rewards,
    display: 'Rewards',
    activeIcon: 'rewards-active-32',
    inactiveIcon: 'rewards-inactive-32',
  },
  { id: TabId.Account, display: 'Account', activeIcon: 'user-active-32', inactiveIcon: 'user-inactive-32' },
];

/** What a tab's address depends on. */
export interface TabContext {
  isSignedIn: boolean;
  /** The chosen restaurant's slug, while there is a basket. */
  slug?: string | null;
}

/** Where a tab leads at the moment. */
export function tabPath(tab: TabId, { isSignedIn, slug }: TabContext): string {
  const paths: Record<TabId, string> = {
    [TabId.Home]: isSignedIn ? '/home' : '/home/guest',
    [TabId.Order]: slug ? menuRoute({ slug }).join('/') : '/order',
    [TabId.Scan]: isSignedIn ? '/account/scan-to-pay' : '/scan/guest',
    [TabId.Rewards]: '/rewards',
    [TabId.Account]: isSignedIn ? '/account/settings' : '/account/login',
  };
  return paths[tab];
}

/** The tab that an address belongs to. For undefined, the selected tab stays selected. */
export function getTabIdByURL(url: string): TabId | undefined {
  if (isHomeRoute(url)) return TabId.Home;
  if (isOrderRoute(url)) return TabId.Order;
  if (url.startsWith('/rewards')) return TabId.Rewards;
  if (!url.startsWith('/account')) return undefined;
  return url.split('?')[0].endsWith('scan-to-pay') ? TabId.Scan : TabId.Account;
}

const isHomeRoute = (url: string) =>
  ['/home', '/home/guest'].includes(url) || /^\/(home|order)\/(recents|favorites)(?![\w-])/.test(url);

const isOrderRoute = (url: string) => url === '/' || /^\/(order|location)/.test(url);

/** Onboarding and checkout lead straight on, so they have no tabs beside them. */
export const isExcludedUrl = (url: string) => /onboarding|checkout/.test(url);
