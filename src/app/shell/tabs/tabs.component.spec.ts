/*
 * Renders the frame around the pages with a real router and checks the chosen tab, the bars that
 * vanish on some addresses and the notice of a lost connection. Ionic's outlet is replaced by an
 * empty component, because only the frame matters here. Each test opens an address first, which
 * fills the page variable that the helpers search.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp } from '../../../testing/headless-app';
import { provideTexts } from '../../core/texts/provide-texts';
import { environment } from '../../core/settings/environment';
import { TabsComponent } from './tabs.component';

// eslint-disable-next-line @angular-eslint/component-selector -- the UI kit's element, which needs a browser
@Component({ selector: 'ion-router-outlet', template: '' })
class PlainOutlet {}

describe('TabsComponent', () => {
  let app: HeadlessApp;
  let page: HTMLElement;

  beforeEach(() => {
    // The catch-all child lets any address open inside the frame, so the tests can visit checkout
    // or onboarding without their pages.
    const routes = [
      { path: '', component: TabsComponent, children: [{ path: '**', component: PlainOutlet }] },
    ];
    app = new HeadlessApp([provideTexts(), provideDialogs(), provideRouter(routes)]);
    TestBed.overrideComponent(TabsComponent, {
      remove: { imports: [IonRouterOutlet] },
      add: { imports: [PlainOutlet] },
    });
  });

  afterEach(() => app.close());

  async function open(url: string) {
    const harness = await RouterTestingHarness.create(url);
    page = harness.routeNativeElement!;
    await harness.fixture.whenStable();
  }
  const tab = (name: string) =>
    [...page.querySelectorAll('a')].find((link) => link.textContent?.trim() === name)!;
  // Reads the choice from aria-current, the mark that screen readers get, and not from a style.
  const chosen = () => page.querySelector('[aria-current]')?.textContent?.trim();

  it('goes where a tab leads and shows it as the chosen one', async () => {
    await open('/order');
    expect(chosen()).toBe('Order');
    tab('Scan').click();
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/scan/guest'));
    // getTabIdByURL knows no tab for /scan/guest, so the mark can't be derived from this address
    // and has to follow the press.
    expect(chosen()).toBe('Scan');
    expect(TestBed.inject(Router).url).toBe('/scan/guest');
  });

  it('leaves the bars away during onboarding, and the tabs at the checkout', async () => {
    await open('/home/onboarding');
    // The pair tells whether the top bar is there and whether the tab bar is showing. The top bar
    // is removed from the document, while the tab bar stays in it with a class that hides it.
    const bars = () => [page.querySelector('#navbar') !== null, !page.querySelector('.tabbar.hidden')];
    expect(bars()).toEqual([false, false]);
    await TestBed.inject(Router).navigateByUrl('/order/checkout');
    await vi.waitFor(() => expect(bars()).toEqual([true, false]));
    await TestBed.inject(Router).navigateByUrl('/order');
    await vi.waitFor(() => expect(bars()).toEqual([true, true]));
  });

  // Both cases show the notice in the page, but only the phone app also opens an alert.
  it.each([
    [true, 'No Internet Connection'],
    [false, undefined],
  ])('says that the connection is lost (phone app: %s)', async (isMobileApp, alert) => {
    environment.isMobileApp = isMobileApp;
    await open('/order');
    const notice = page.querySelector<HTMLElement>('.notice')!;
    // Waits for the notice to be hidden first, so that its later appearance is due to the lost
    // connection.
    await vi.waitFor(() => expect(notice.hidden).toBe(true));
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    // The event is sent again on every try, because the listener is only added once the platform
    // is ready, and an earlier event would go unheard.
    await vi.waitFor(() => {
      window.dispatchEvent(new Event('offline'));
      expect(notice.hidden).toBe(false);
    });
    expect(app.state.alertContent?.description?.[0]).toBe(alert);
  });
});
