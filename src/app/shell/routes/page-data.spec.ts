import { TestBed } from '@angular/core/testing';
import { type ActivatedRouteSnapshot, Router, RoutesRecognized, provideRouter } from '@angular/router';
import { HeadlessApp } from '../../../testing/headless-app';
import { TabsPageModule } from './tabs.routes';

describe('What the route tables say of a page', () => {
  let app: HeadlessApp;
  beforeEach(() => (app = new HeadlessApp([provideRouter(TabsPageModule)])));
  afterEach(() => app.close());

  /** The data of the route that mounts the page's section. */
  async function dataAt(url: string) {
    const router = TestBed.inject(Router);
    let route: ActivatedRouteSnapshot | undefined;
    router.events.subscribe((event) => {
      if (event instanceof RoutesRecognized && event.url === url) route = event.state.root;
    });
    await router.navigateByUrl(url);
    while (route?.firstChild?.firstChild) route = route.firstChild;
    return route?.data;
  }

  const open = { robots: '' };
  const hidden = { robots: 'noindex, nofollow' };
  it.each([
    ['/order', 'Online Ordering | Vellani', { description: 'Order Zenmur today!', keywords: 'zenmur' }],
    ['/order/abc', undefined, open],
    ['/order/checkout', 'Checkout | Vellani', open],
    ['/order/confirmation', 'Order Confirmation | Vellani', hidden],
    ['/order/recent/order-details/5', 'Order Details | Vellani', hidden],
    ['/order/recents', 'My Orders  | Vellani', open],
    ['/account', 'My Orders  | Vellani', open],
    ['/account/scan-to-pay', 'Scan To Pay | Vellani', open],
    ['/location/abc/menu', undefined, open],
  ])('%s: "%s"', async (url, title, metatags) => {
    expect(await dataAt(url)).toEqual({ metatags, ...(title && { title }) });
  });

  it('only the dashboard is one', async () => {
    expect(await dataAt('/order/dashboard')).toMatchObject({ isDashboard: true });
  });
});
