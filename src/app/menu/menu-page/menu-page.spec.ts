/*
 * Opens the custom menu page through the router and checks both what it draws and what it leaves
 * in the app's state. Before each test a `HeadlessApp` and a routing harness are built anew, with
 * only the popover service replaced by a mock here. A test sets up its basket or spies first, then
 * navigates, then waits with `shows`, because the menu arrives and is drawn some time after the
 * navigation.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { Menu } from '../../core/models/menu/menu';
import { ProductRedirect } from '../../core/models/menu/menu-parts';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { PopoverService } from '../../widgets/popover/popover.service';
import type { CustomMenuCardGridLayoutComponent } from './custom-menu-card-grid-layout.component';
import { CustomMenuModule } from './custom-menu.routes';

/**
 * Takes the addresses that the menu's routes don't match, such as a product's, so that a
 * navigation there can succeed.
 */
@Component({ template: '' })
class OtherPage {}

describe('The menu page', () => {
  const menu = '/location/vellani-clybourn/menu';
  const presentPopover = vi.fn();
  let app: HeadlessApp;
  let harness: RouterTestingHarness;

  // Needs a navigation before it, since the harness has no routed element until then.
  const find = <E extends HTMLElement>(selector: string) =>
    harness.routeNativeElement!.querySelector<E>(selector);
  // Looks the element up again on each try, so it may appear late or be replaced meanwhile.
  const shows = (selector: string, text: string) =>
    vi.waitFor(() => expect(find(selector)?.textContent).toContain(text));
  const events = () => TestBed.inject(RootStore).getValue().eventState;

  beforeEach(async () => {
    presentPopover.mockClear();
    vi.stubGlobal(
      'ResizeObserver',
      class {
        observe() {}
        disconnect() {}
      },
    );
    vi.stubGlobal('matchMedia', () => ({ matches: false }));
    // Fills the method in only where the DOM lacks it. `vi.unstubAllGlobals` doesn't take it away
    // again.
    Element.prototype.scrollTo ??= () => {};
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([
        { path: 'location/:slug/menu', children: CustomMenuModule },
        { path: '**', component: OtherPage },
      ]),
      { provide: PopoverService, useValue: { presentPopover } },
    ]);
    // Comes after the app: creating the harness starts the test injector, and providers can't be
    // added after that.
    harness = await RouterTestingHarness.create();
  });

  afterEach(() => {
    app.close();
    vi.unstubAllGlobals();
  });

  it('raises impressions for a linked category, and only a page view for a chosen one', async () => {
    const impressions = vi.spyOn(TestBed.inject(EventStateActions), 'productImpression');
    await harness.navigateByUrl(`${menu}/bowls`);
    await shows('h1', 'Bowls');
    // `[0][1]` is the second event in the list passed to the call. Positions count from 0, so it
    // carries 1.
    expect(impressions.mock.lastCall?.[0][1]).toMatchObject({ list: 'Bowls', position: 1 });

    impressions.mockClear();
    find('[aria-label="Go to menu category Burgers"]')!.click();
    await shows('h1', 'Burgers');
    // The heading can change ahead of the address. Waiting for the page view makes sure that the
    // navigation is through before the missing impressions are checked.
    await vi.waitFor(() => expect(events().pageViewed?.url).toBe(`${menu}/burgers`));
    expect(impressions).not.toHaveBeenCalled();
  });

  it("rebuilds All Items from every delivered menu, and leaves the store's menu as it is", async () => {
    await harness.navigateByUrl(`${menu}/all-items`);
    await shows('h2', 'Signature Drinks');
    const delivered = new Menu({ categories: [{ name: 'Pies', products: [{ id: 1, name: 'Apple Pie' }] }] });
    TestBed.inject(RootStore).dispatch('SET_MENU', delivered);
    await shows('h2', 'Pies (1)');
    // "All Items" went into the page's copy, so the delivered menu still has its one category.
    expect(delivered.categories).toHaveLength(1);
  });

  it('ends the busy ring when the term returns to the one searched last', async () => {
    environment.menuSearchDebounce = 20;
    await harness.navigateByUrl(`${menu}/all-items`);
    await shows('label', 'Search our Menu');
    const type = (value: string) =>
      Object.assign(find<HTMLInputElement>('input')!, { value }).dispatchEvent(new Event('input'));
    type('goddess bowl');
    await shows('[role="status"]', '1 Results');

    // Both inputs fall within one debounce pause, so the term that comes out is the one already
    // searched, and the ring has to end without a new term.
    type('goddess bowls');
    type('goddess bowl');
    // Draws at once, while the pause still runs; later the ring could already be gone.
    harness.detectChanges();
    expect(find('.spinner')).not.toBeNull();
    await vi.waitFor(() => expect(find('.spinner')).toBeNull());
    await shows('[role="status"]', '1 Results');
  });

  it('forgets the search when its order ends', async () => {
    environment.menuSearchDebounce = 20;
    await harness.navigateByUrl(`${menu}/all-items`);
    await shows('label', 'Search our Menu');
    const field = find<HTMLInputElement>('input')!;
    field.value = 'goddess bowl';
    field.dispatchEvent(new Event('input'));
    await shows('[role="status"]', '1 Results');

    app.actions.clearBasket();
    await vi.waitFor(() => expect(find('[role="status"]')!.textContent.trim()).toBe(''));
    // Reads the element taken before the order ended, so the field itself must be emptied, not
    // just replaced.
    expect(field.value).toBe('');
  });

  it("names the added product once, and reports the menu with the basket's mode", async () => {
    // Set before the navigation, because the page takes the name as soon as the menu shows.
    TestBed.inject(AvailabilityService).lastItemAdded = 'Apple Pie';
    await harness.navigateByUrl(`${menu}/bowls?mode=curbside`);
    await shows('h1', 'Bowls');
    // Who leaves before the notice shows must not meet it at a later visit.
    expect(TestBed.inject(AvailabilityService).lastItemAdded).toBeNull();
    await vi.waitFor(() =>
      expect(events().menuViewed).toMatchObject({
        handoffMode: 'curbside',
        locationName: 'Vellani Clybourn',
      }),
    );
    // The notice is due after 300 ms and the menu event after 1000, so by now the notice has come.
    // Comparing the whole list of calls also proves that there was just one.
    expect(presentPopover.mock.calls).toEqual([
      [null, 'Item Added to Bag', 'Added Apple Pie to your bag.', 'cart'],
    ]);
  });

  it("takes the order to the address's restaurant, and shows no other menu meanwhile", async () => {
    // The basket starts at another restaurant than the address names, so the page has to move it.
    await app.actions.createBasket(pickupOnly);
    // Holds the backend's answers back until `answer` is called, which leaves time to look at the
    // page in between.
    const answer = app.backend.hold();
    await harness.navigateByUrl(`${menu}/bowls`);
    expect(find('app-custom-default-product-card, app-custom-order-info')).toBeNull();
    answer();
    await shows('h1', 'Bowls');
    expect(app.state.basket?.vendorid).toBe(allModes);
  });

  it("offers another try when the chosen restaurant's menu can't be loaded", async () => {
    await app.actions.createBasket(allModes);
    // Without a menu in the state the page has to load one, and so meets the rejection below. That
    // happens once only, so the button's second try gets through.
    TestBed.inject(RootStore).dispatch('SET_MENU', null);
    vi.spyOn(app.actions, 'getMenu').mockRejectedValueOnce(new Error('Offline'));
    await harness.navigateByUrl(`${menu}/bowls`);
    await shows('[role="alert"]', "We couldn't load the menu");
    find('[role="alert"] button')!.click();
    await shows('h1', 'Bowls');
  });

  it('goes on to the product that the order was started for, once', async () => {
    await app.actions.createBasket(allModes);
    app.actions.setProductRedirect(new ProductRedirect({ category_slug: 'bowls', product_slug: 'miso' }));
    const page = await harness.navigateByUrl(`${menu}/bowls`);
    // Called by hand, as the harness uses Angular's plain outlet, which doesn't call Ionic's
    // lifecycle hooks.
    (page as CustomMenuCardGridLayoutComponent).ionViewWillEnter();
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(`${menu}/bowls/miso`));
    expect(app.state.productRedirect).toBeFalsy();
  });
});
