/*
 * Drives the finder for dialogs through its rendered page, with a headless backend, a stubbed map
 * and a browser position that each test can change. The tests press buttons by their text and wait
 * until restaurants or messages appear. They follow a search from the guest's position or a picked
 * place to the list, through failures and retries, and check what is left in the state once the
 * dialog is gone.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../testing/headless-app';
import { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { ZenmurMapProvider } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { RootStore } from '../../state/root-state';
import { FinderService } from '../finder/finder.service';
import { CustomLocationSearchComponent } from '../search/custom-location-search.component';
import { CustomEmbeddedLocationFinderComponent } from './custom-embedded-location-finder.component';

const lakeview = { latitude: 41.94, longitude: -87.65 };
const manhattan = new GeocodeResult({ address: 'New York', latitude: 40.75, longitude: -73.98 });

describe('The finder of a dialog', () => {
  const map = {
    initMap: vi.fn(),
    unmountMapInstance: vi.fn(),
    setLocations: vi.fn(),
    focusMap: vi.fn(),
    setZoom: vi.fn(),
    // A plain function and no mock, so that resetting the mocks before each test cannot touch its
    // answer.
    getZoom: () => 10,
  };
  const getCurrentPosition = vi.fn();
  let app: HeadlessApp;
  let dialog: ComponentFixture<CustomEmbeddedLocationFinderComponent>;

  beforeEach(() => {
    vi.resetAllMocks();
    // Has to come after the reset, which would wipe it. It answers at once with a place in
    // Lakeview, so the finder lists restaurants there without any picking.
    getCurrentPosition.mockImplementation((found) => found({ coords: lakeview }));
    // Being configurable lets afterEach delete the property and the next test define it afresh
    // with another object.
    Object.defineProperty(navigator, 'geolocation', { value: { getCurrentPosition }, configurable: true });
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([]),
      { provide: ZenmurMapProvider, useValue: map },
    ]);
    environment.isMobileApp = false;
  });

  afterEach(() => {
    Reflect.deleteProperty(navigator, 'geolocation');
    app.close();
  });

  const open = () => (dialog = TestBed.createComponent(CustomEmbeddedLocationFinderComponent));
  const shows = (text: string) => vi.waitFor(() => expect(dialog.nativeElement.textContent).toContain(text));
  // Takes the first button that contains the text and throws if there is none, so a press also
  // proves that the button is there.
  const press = (text: string) =>
    [...dialog.nativeElement.querySelectorAll('button')].find((b) => b.textContent.includes(text)).click();
  // Hands the place straight to the search component, as if the guest had chosen it from the
  // suggestions.
  const pick = (place: GeocodeResult) =>
    dialog.debugElement
      .query(By.directive(CustomLocationSearchComponent))
      .componentInstance.selectItem(place);

  it('hands over the restaurant that the guest chose, and leaves nothing behind', async () => {
    const chosen: Restaurant[] = [];
    open().componentInstance.locationSelected.subscribe((store) => chosen.push(store));
    await shows('Vellani Lakeview');
    press('Select Location');
    expect(chosen.map(({ name }) => name)).toEqual(['Vellani Lakeview']);
    // Choosing is only reported: the state has neither a basket nor a selected restaurant
    // afterwards.
    expect([app.state.basket, app.state.selectedLocation]).toEqual([undefined, undefined]);

    // Holds back the answer to the next search, so that the busy list can be seen before the new
    // restaurants replace it.
    const release = app.backend.hold(/near/);
    pick(manhattan);
    await vi.waitFor(() => expect(dialog.nativeElement.querySelector('[aria-busy] li')).not.toBeNull());
    release();
    await shows('Vellani Bryant Park');
    expect(dialog.nativeElement.querySelector('[aria-busy]')).toBeNull();
    // Both the search results and the position live outside the component, so they have to be
    // cleared when it goes.
    dialog.destroy();
    expect(app.state.searchLocations).toBeNull();
    expect(TestBed.inject(FinderService).selectedGeolocationPositionSource.value).toBeNull();
  });

  it('lets a guest search who keeps the position private', async () => {
    // Code 1 is the browser's answer for a position that the guest refused to share.
    getCurrentPosition.mockImplementation((_found, failed) => failed({ code: 1 }));
    open();
    await shows('Action Required');
    pick(manhattan);
    await shows('Vellani Bryant Park');
  });

  it('says that a search failed, and does it again', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // With nothing listed yet, the failure is shown as an error with a way to try again.
    app.backend.refuse(/near/);
    open();
    await shows("Something's Wrong");
    app.backend.recover();
    press('Try Again');
    await shows('Vellani Lakeview');

    // This time Lakeview is already listed, so it has to stay visible beside the notice.
    app.backend.refuse(/near/);
    pick(manhattan);
    await shows('We couldn’t look up the restaurants');
    await shows('Vellani Lakeview');
    app.backend.recover();
    press('Try Again');
    // The retry repeats the search that failed, so it brings Bryant Park and not the first search
    // near the guest.
    await shows('Vellani Bryant Park');
  });

  it('makes its map when asked, and again only if there was none to be had', async () => {
    map.initMap.mockRejectedValueOnce(new Error('offline'));
    open();
    await shows('Vellani Lakeview');
    expect(map.initMap).not.toHaveBeenCalled();
    // The first press fails to get a map, so the button still says 'Show Map' and the second press
    // tries again. Hiding and showing after that uses the map already made, which leaves two calls
    // for four presses.
    for (const label of ['Show Map', 'Show Map', 'Hide Map', 'Show Map']) {
      press(label);
      await dialog.whenStable();
    }
    expect(map.initMap.mock.calls).toEqual([[true], [true]]);

    // Forgets the calls made while the map was opened, so that the wait below can be met only by
    // the picked place.
    map.focusMap.mockClear();
    pick(manhattan);
    await vi.waitFor(() => expect(map.focusMap).toHaveBeenCalled());
    expect(TestBed.inject(RootStore).getValue().locationState.requestFlyToLocation).toBe(true);
    dialog.destroy();
    expect(map.unmountMapInstance).toHaveBeenCalledWith(true);
  });
});
