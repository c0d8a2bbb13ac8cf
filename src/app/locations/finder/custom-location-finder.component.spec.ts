/*
 * Exercises the full finder page against a headless backend, with a stubbed map and a route that
 * accepts any address. Most tests are about timing: answers are held back or refused while the
 * guest leaves, signs in or asks again, and the page must not mistake a pending or failed request
 * for an empty result. State is shared between finders and outlives each of them, so several tests
 * check who clears it. The last group moves an existing basket to another restaurant and looks at
 * its time.
 */
import { Component } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp, allModes, newRegular } from '../../../testing/headless-app';
import { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { ZenmurMapProvider } from '../../core/providers/map-provider';
import { provideTexts } from '../../core/texts/provide-texts';
import { CarouselDirective } from '../../widgets/carousel/carousel.directive';
import { CustomLocationFinderComponent } from './custom-location-finder.component';

/**
 * Id of a restaurant where a new basket starts in later mode, which the last group of tests
 * depends on.
 */
const closedToday = 2108;
/**
 * A point in the middle of the Atlantic, far from any restaurant.
 */
const openSea = new GeocodeResult({ latitude: 30, longitude: -40 });

/**
 * Takes every address, so that the finder can navigate away without an error for an unknown route.
 */
@Component({ template: '' })
class NextPage {}

describe('The finder', () => {
  const map = { unmountMapInstance: vi.fn(), flyToMyLocation: vi.fn(), focusMap: vi.fn() };
  let app: HeadlessApp;
  let page: ComponentFixture<CustomLocationFinderComponent>;
  let finder: CustomLocationFinderComponent;

  beforeEach(async () => {
    vi.resetAllMocks();
    // The carousel's library needs a browser.
    Object.assign(CarouselDirective.prototype, { attach: () => {} });
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([{ path: '**', component: NextPage }]),
      { provide: ZenmurMapProvider, useValue: map },
    ]);
    page = TestBed.createComponent(CustomLocationFinderComponent);
    finder = page.componentInstance;
    await page.whenStable();
  });

  afterEach(() => app.close());

  // Raises the search box's event directly; null stands for a place that could not be looked up.
  const pick = (place: GeocodeResult | null) =>
    page.debugElement.query(By.css('app-custom-location-search')).triggerEventHandler('placePicked', place);

  it.each([
    ['could not be looked up', () => pick(null)],
    [
      'was still looked up when the guest left',
      () => {
        // Called by hand, because Ionic calls these hooks from its own outlet and the page is
        // created without one here.
        finder.ionViewDidLeave();
        finder.ionViewWillEnter();
      },
    ],
  ])('starts an order anew to a saved address that %s', (_case, interrupt) => {
    const address = new SavedDeliveryAddress({ streetaddress: '1755 N Clybourn Ave' });
    finder.geocodeDeliveryAddress(address);
    interrupt();
    // Read after the interruption, so that the check is about the second request alone: the same
    // address must change searchTerm again instead of being taken for one already under way.
    const before = finder.searchTerm();
    finder.geocodeDeliveryAddress(address);
    expect(finder.searchTerm()).not.toBe(before);
  });

  it('starts no order for a guest who left while it looked for who delivers', async () => {
    const release = app.backend.hold(/near/);
    // Not awaited yet, so that the page can be destroyed while the search is still held back.
    // Awaiting it after the release makes sure that it has run to its end before the basket is
    // checked.
    const setup = finder.setupBasket(new GeocodeResult({ latitude: 41.9387, longitude: -87.6426 }));
    page.destroy();
    release();
    await setup;
    expect(app.state.basket).toBeUndefined();
  });

  it('keeps no text that a member has typed', async () => {
    await app.signIn();
    const box: HTMLInputElement = page.nativeElement.querySelector('[role=combobox]');
    // Setting the value alone tells Angular nothing; the input event is what makes it count as
    // typed.
    box.value = '612 W Wellington Ave';
    box.dispatchEvent(new Event('input'));
    await page.whenStable();
    app.actions.forgetOrders();
    await vi.waitFor(() => expect(box.value).toBe(''));
  });

  it('flies the map to a picked place that has no restaurants around it', async () => {
    // The map takes longitude before latitude, the other way round from the fields of the place.
    pick(openSea);
    await vi.waitFor(() => expect(map.flyToMyLocation).toHaveBeenCalledWith(-40, 30));
  });

  it('leaves the search results to the next finder, which enters before it has left', async () => {
    // Both finders exist at once, as they do while one page slides over another. The first one
    // leaving must not clear results that the second is already showing; they go when the second
    // leaves too.
    const next = TestBed.createComponent(CustomLocationFinderComponent);
    await next.whenStable();
    await app.actions.getLocations(41.94, -87.65);
    finder.ionViewDidLeave();
    expect(app.state.searchLocations).not.toBeNull();
    next.componentInstance.ionViewDidLeave();
    expect(app.state.searchLocations).toBeNull();
  });

  it.each([
    { list: 'recents', request: /recentorders/, empty: 'No Recent Locations', failure: 'look up' },
    { list: 'favorites', request: /favelocations/, empty: 'No Favorite Locations Yet', failure: 'look up' },
    {
      list: 'delivery',
      request: /userdeliveryaddresses/,
      empty: 'Where do you want',
      failure: 'load your saved addresses',
    },
  ])('knows an empty list from one that is on its way or failed: $list', async (each) => {
    const { list, request, empty, failure } = each;
    // Saved addresses stand in the finder's main list, whereas recents and favourites have panels
    // of their own.
    const text = () =>
      page.nativeElement.querySelector(list === 'delivery' ? '.finder__list' : `#${list}-panel`).textContent;
    // Holding and disconnecting together give a request that first hangs and then fails on
    // release, so one run covers both the pending and the failed list.
    const release = app.backend.hold(request);
    app.backend.disconnect(request);
    await app.signIn(newRegular('ben'));
    if (list === 'delivery') finder.onHandoffChange(list);
    // Renders the page while the request is still pending; otherwise the check below could look at
    // outdated text.
    TestBed.tick();
    expect(text()).not.toContain(empty);

    release();
    await vi.waitFor(() => expect(text()).toContain(failure));
    app.backend.recover();
    [...page.nativeElement.querySelectorAll('button')]
      .find(({ textContent }) => /Try/.test(textContent))
      .click();
    // Waits for both at once: the message for an empty list has appeared and the one for the
    // failure is gone.
    await vi.waitFor(() => expect([text().includes(empty), text().includes(failure)]).toEqual([true, false]));
  });

  it('shows no empty heart on a restaurant that may be a favourite', async () => {
    // Without an answer it is unknown which restaurants are favourites, and an empty heart would
    // claim that one is not.
    app.backend.disconnect(/favelocations/);
    await app.signIn();
    await app.actions.getLocations(41.94, -87.65);
    const hearts = () => [...page.nativeElement.querySelectorAll('#nearby-panel .btn--favorite')];
    const isShown = () => hearts().some(({ style }) => style.visibility !== 'hidden');
    // Asks for more than one heart as well, because a list that is not there yet would also show
    // none.
    await vi.waitFor(() => expect([hearts().length > 1, isShown()]).toEqual([true, false]));

    app.backend.recover();
    // Brackets reach a member that TypeScript does not let outside code name with a dot.
    await finder['places'].favLocations.load();
    await vi.waitFor(() => expect(isShown()).toBe(true));
    expect(hearts().filter((heart) => heart.matches('.active'))).toHaveLength(1);
  });

  describe('with an order for later that moves to another restaurant', () => {
    // Runs after the outer setup, so the app and the page exist already. The check at its end
    // makes sure that the basket really is for later, or the tests below would prove nothing.
    beforeEach(async () => {
      await app.actions.getLocation(closedToday);
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      expect(app.state.basket!.inLaterMode()).toBe(true);
    });

    // Moves the basket through basketAttempt and confirms the new vendorid, so that the checks on
    // time look at the moved basket.
    async function move() {
      const store = (await app.actions.getLocation(allModes, false)) as Restaurant;
      await finder.basketAttempt([store], {});
      expect(app.state.basket).toMatchObject({ vendorid: allModes });
    }

    it('keeps the time that the guest chose', async () => {
      // Starts from the basket's own current time and goes to noon of the next day, a time clearly
      // different from 'asap'.
      const tomorrow = app.state.basket!.getCurrentTime().plus({ days: 1 }).set({ hour: 12, minute: 0 });
      await app.actions.setTimeWanted(tomorrow);
      await move();
      expect(app.state.basket!.timewanted).toMatchObject({ day: tomorrow.day, hour: 12, minute: 0 });
    });

    it('has it made at once when the guest chose none', async () => {
      // No time was set here, so later mode came from the first restaurant alone and must not
      // follow the basket to the new one.
      await move();
      expect(app.state.basket).toMatchObject({ timemode: 'asap' });
    });
  });
});
