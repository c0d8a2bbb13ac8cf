/*
 * Drives the Mapbox provider through MapProviderService, as a page does, and looks at the results
 * in the document, in the fake maps and in the mocked state actions. The fake library records
 * flights and lets a test fire a map's events, and fake timers step through the delays before a
 * search. Each test gets new containers and a new injector. The environment is one object shared
 * by all modules, so whatever a test sets there is undone afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { ZenmurMapProvider } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocationStateActions } from '../../state/location/location-state-actions';
import { provideRootState } from '../../state/root-state';
import { FakeMap, fakeMapLibrary } from '../../../testing/fake-map-library';
import { MapLibrary } from './map-library';
import { MapProviderService } from './map-provider.service';
import { MapboxMapProvider } from './mapbox-map-provider';

const chicago = { lat: 41.92, lng: -87.65 };
/**
 * The same point as the centre that providers start with.
 */
const middle = { lat: 39.8283, lng: -98.5795 };
/**
 * Listed from north to south, the order in which markers are placed, so a pin's index matches its
 * store's. The last one has no coordinates and gets no marker.
 */
const stores = [
  new Restaurant({ id: 1, name: 'North', latitude: 41.94, longitude: -87.64 }),
  new Restaurant({ id: 2, name: 'South', latitude: 41.9, longitude: -87.66 }),
  new Restaurant({ id: 3, name: 'Nowhere', latitude: null, longitude: null }),
];

describe('MapboxMapProvider', () => {
  // A shallow copy is enough, because tests replace whole settings and change nothing inside them.
  const settings = { ...environment };
  const actions = {
    getLocations: vi.fn(),
    setActiveDrawerLocation: vi.fn(),
    toggleLocationDrawer: vi.fn(),
  };
  const load = vi.fn();
  const findPosition = vi.fn();
  let maps: MapProviderService;

  // Finds markers by the class that MapPinComponent gives its host element.
  const pins = (container: string) => [...document.querySelectorAll<HTMLElement>(`#${container} .pin`)];
  const map = (container: string) => FakeMap.at(container)!;
  // Replaces the whole body, so maps made before lose their connection to the page, as when a page
  // is built anew.
  const layOut = (...ids: string[]) => {
    document.body.innerHTML = ids.map((id) => `<div id="${id}"></div>`).join('');
  };
  /** The page's maps, as the guest finds them at first. */
  const showMap = async () => {
    await maps.initMap();
    // Uses up the first centring, which is a jump. After it the maps count as in use, and a later
    // focus can move them only by a flight.
    maps.focusMap(middle, 10);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    // Drops the implementations too, which is why the mocks get their usual answers again below.
    vi.resetAllMocks();
    FakeMap.count = 0;
    layOut('mapbox', 'mapboxM');
    load.mockResolvedValue(fakeMapLibrary);
    actions.getLocations.mockResolvedValue(undefined);
    // An empty position will do: the search only waits for the answer and then takes the map's
    // centre.
    findPosition.mockImplementation((found) => found({}));
    vi.stubGlobal('navigator', { ...navigator, geolocation: { getCurrentPosition: findPosition } });
    environment.isMobileApp = false;
    environment.mapPins = { selected: 'red.svg', hover: 'black.svg' };
    TestBed.configureTestingModule({
      providers: [
        provideRootState(),
        { provide: ZenmurMapProvider, useExisting: MapboxMapProvider },
        { provide: AppStateActions, useValue: actions },
        { provide: MapLibrary, useValue: { load } },
        { provide: Platform, useValue: { is: () => false } },
      ],
    });
    maps = TestBed.inject(MapProviderService);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    // Assigning alone would leave behind the keys that a test has added.
    for (const name of Object.keys(environment)) delete (environment as Record<string, unknown>)[name];
    Object.assign(environment, settings);
  });

  describe('making maps', () => {
    it('makes the page its two maps once, however often it is asked', async () => {
      // Both calls wait for the library before they look for maps in the page. The first then
      // opens both without a pause, so the second finds them there.
      expect(await Promise.all([maps.initMap(), maps.initMap()])).toEqual([true, true]);
      const first = map('mapbox');
      await maps.initMap();
      expect(map('mapbox')).toBe(first);
      expect(FakeMap.count).toBe(2);
    });

    it('makes new maps for a page that was built anew, and when told to', async () => {
      await maps.initMap();
      const first = map('mapbox');
      // The ids are the same but the elements are new. A map whose container has left the page
      // counts as gone.
      layOut('mapbox', 'mapboxM');
      await maps.initMap();
      const second = map('mapbox');
      expect(second).not.toBe(first);
      maps.unmountMapInstance();
      await maps.initMap();
      expect(map('mapbox')).not.toBe(second);
    });

    it('gives a dialog a map of its own, whose markers are no buttons', async () => {
      await maps.initMap();
      // Added beside the other containers, which must stay connected so that their two maps remain
      // and the count comes to three.
      document.body.insertAdjacentHTML('beforeend', '<div id="mapboxModal"></div>');
      expect(await maps.initMap(true)).toBe(true);
      expect(FakeMap.count).toBe(3);
      maps.setLocations(stores);
      maps.focusMap(chicago, 12);
      expect(pins('mapboxModal').map(({ tagName }) => tagName)).toEqual(['DIV', 'DIV']);
    });

    it('says that there is no map without a place for it, or without the library', async () => {
      layOut();
      expect(await maps.initMap()).toBe(false);
      load.mockRejectedValueOnce(new Error('offline'));
      expect(await maps.initMap()).toBe(false);
    });
  });

  describe('focus', () => {
    const requestFly = () => TestBed.inject(LocationStateActions).requestFlyToLocation(true);

    it('flies once for each request, and else leaves the map where the guest put it', async () => {
      await showMap();
      maps.focusMap(chicago, 12);
      expect(map('mapbox').flights).toEqual([]);
      requestFly();
      maps.focusMap(chicago, 12);
      // The request is spent, so no map moves, yet the provider takes the zoom: getZoom gives 9
      // while the maps stay at 12.
      maps.focusMap({ lat: 40, lng: -80 }, 9);
      expect(map('mapbox').flights).toEqual([expect.objectContaining({ center: [-87.65, 41.92], zoom: 12 })]);
      expect(maps.getZoom()).toBe(9);
    });

    it('flies at every focus without the enhanced features', async () => {
      environment.enhancedMapFeatures = undefined;
      await showMap();
      maps.focusMap(chicago, 12);
      maps.focusMap(middle, 10);
      // Two and not three, because the focus in showMap was a jump.
      expect(map('mapbox').flights).toHaveLength(2);
    });

    it('opens where it is to look, without a flight across the country', async () => {
      // Without showMap the maps are still new, so this focus is the one that jumps.
      await maps.initMap();
      maps.focusMap(chicago, 12);
      expect(map('mapbox')).toMatchObject({ flights: [], zoom: 12, center: { lat: 41.92, lng: -87.65 } });
    });

    it('leaves the list as the guest searched it when the map moves by itself', async () => {
      await showMap();
      requestFly();
      maps.focusMap(chicago, 12);
      maps.flyToMyLocation(-87.6, 41.9);
      // A zoom gesture leads to a search after 500 ms, or after 500 + 400 = 900 ms without a
      // position, so any search would have come by now.
      await vi.advanceTimersByTimeAsync(2000);
      expect(actions.getLocations).not.toHaveBeenCalled();
    });

    it('takes the longitude first when it flies to the guest, and keeps the zoom', async () => {
      await showMap();
      maps.flyToMyLocation(-87.65, 41.92);
      expect(map('mapboxM').flights).toEqual([
        expect.objectContaining({ center: [-87.65, 41.92], zoom: 10 }),
      ]);
    });
  });

  describe('markers', () => {
    beforeEach(async () => {
      await showMap();
      maps.setLocations(stores);
      maps.focusMap(chicago, 12);
    });

    it('stand once for each restaurant that has a place, until the list changes', () => {
      // The markers are standing already; a restaurant whose id a map knows is skipped.
      maps.focusMap(chicago, 12);
      expect(pins('mapbox').map(({ id, textContent }) => [id, textContent])).toEqual([
        ['1', 'North'],
        ['2', 'South'],
      ]);
      maps.setLocations();
      expect(pins('mapbox')).toEqual([]);
      maps.focusMap(chicago, 12);
      expect(pins('mapboxM')).toEqual([]);
    });

    it('open the drawer with their restaurant', () => {
      pins('mapboxM')[1].click();
      expect(actions.setActiveDrawerLocation).toHaveBeenCalledWith(stores[1]);
      expect(actions.toggleLocationDrawer).toHaveBeenCalledWith(true);
    });

    it('come into view when the keyboard reaches them', () => {
      // The last focus came without a request to fly, so the map still shows the middle of the
      // country and this pin lies outside the view.
      pins('mapbox')[1].focus();
      expect(map('mapbox').center).toEqual({ lat: 41.9, lng: -87.66 });
    });

    it('show which one is meant and which one is chosen', () => {
      // The style may come back with or without quotes around the address, so both forms are
      // stripped.
      const looks = () =>
        pins('mapbox').map(({ style }) => style.backgroundImage.replace(/^url\("?|"?\)$/g, ''));
      const droplet = environment.mapDropletImageDesktop;
      maps.onHoverMarker(1);
      expect(looks()).toEqual(['black.svg', droplet]);
      maps.onLeaveMarker(1);
      expect(looks()).toEqual([droplet, droplet]);
      maps.onSelectedLocationMarker(1);
      // The chosen marker keeps its own picture while the pointer is over it.
      maps.onHoverMarker(1);
      expect(looks()).toEqual(['red.svg', droplet]);
      // Choosing the same marker again takes the choice back.
      maps.onSelectedLocationMarker(1);
      // Set only after the droplet has been drawn again, since that picture depends on this
      // setting too. From here on hovering changes nothing.
      environment.isMobileApp = true;
      maps.onHoverMarker(2);
      expect(looks()).toEqual([droplet, droplet]);
    });
  });

  describe('searching again', () => {
    beforeEach(showMap);

    // The events carry no isFlight, so they pass for the guest's own gesture.
    const zoom = (at = map('mapbox')) => {
      at.fire('zoomstart');
      at.fire('zoomend');
    };

    it('sends one search for quick gestures, around the middle of the map', async () => {
      // One turn of the globe too far east: 272.35 - 360 = -87.65. The centre is wrapped before
      // the search, and the subtraction calls for closeTo below.
      map('mapbox').center = { lat: 41.92, lng: 272.35 };
      map('mapbox').zoom = 13;
      zoom();
      // One millisecond short of the 500 ms delay. The next zoomstart cancels the pending search
      // even though it comes from the other map, because all maps share one timer.
      await vi.advanceTimersByTimeAsync(499);
      zoom(map('mapboxM'));
      zoom();
      await vi.advanceTimersByTimeAsync(2000);
      expect(actions.getLocations.mock.calls).toEqual([[41.92, expect.closeTo(-87.65), 0.8]]);
      expect(maps.getZoom()).toBe(13);
    });

    it('does without the position of a guest who refuses it', async () => {
      findPosition.mockImplementation((_found, failed) => failed(new Error('refused')));
      zoom();
      // A refusal adds a second delay to the first, 500 + 400 = 900 ms, so the search is due with
      // the next millisecond.
      await vi.advanceTimersByTimeAsync(899);
      expect(actions.getLocations).not.toHaveBeenCalled();
      await vi.advanceTimersByTimeAsync(1);
      expect(actions.getLocations).toHaveBeenCalledOnce();
    });

    it('searches as far as the map shows after a drag, whatever was focused without a flight', async () => {
      // Changes the provider's zoom to 16 but leaves the map at 10. The radius expected below,
      // 6.3, belongs to the map's own zoom.
      maps.focusMap(chicago, 16);
      map('mapbox').fire('dragstart');
      map('mapbox').fire('dragend');
      // A drag waits 400 ms to settle and another 400 ms before it searches.
      await vi.advanceTimersByTimeAsync(800);
      expect(actions.getLocations).toHaveBeenCalledWith(39.8283, -98.5795, 6.3);
    });

    it('passes over the zoom that follows a choice, and no other', async () => {
      maps.onSelectedLocationMarker(1);
      zoom();
      await vi.advanceTimersByTimeAsync(2000);
      expect(actions.getLocations).not.toHaveBeenCalled();
      // The first zoomend has cleared the mark that the choice set, so this one counts as the
      // guest's.
      zoom();
      await vi.advanceTimersByTimeAsync(2000);
      expect(actions.getLocations).toHaveBeenCalledOnce();
    });
  });
});
