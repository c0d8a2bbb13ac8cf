/*
 * Offers the map library's constructors over plain state, so that map code can run where nothing
 * is rendered. A map registers itself under its container element, where `at` finds it again to
 * move it or fire events, and listeners run synchronously. `flyTo` records the flight and then
 * moves as `jumpTo` does, with zoom events, while `easeTo` changes the centre silently. Moves and
 * markers take positions as [lng, lat] pairs but keep them as objects.
 */
import type { MapLibraryModule } from '../app/locations/map/map-library';

type Listener = (event: object) => void;

/** Stands where a map would, without drawing; `fire` is what the guest does to it. */
export class FakeMap {
  static count = 0;
  /**
   * Weak keys let a dropped container take its map along; a later map in the same element replaces
   * the earlier one.
   */
  private static readonly maps = new WeakMap<Element, FakeMap>();

  center: { lat: number; lng: number };
  zoom: number;
  readonly flights: object[] = [];
  readonly touchZoomRotate = { disableRotation() {} };
  private readonly container: HTMLElement;
  private readonly listeners: [string, Listener][] = [];

  static at(container: string): FakeMap | undefined {
    const element = document.getElementById(container);
    return element ? FakeMap.maps.get(element) : undefined;
  }

  constructor(options: { container: string; center: { lat: number; lng: number }; zoom: number }) {
    const container = document.getElementById(options.container);
    if (!container) throw new Error(`Container '${options.container}' not found.`);
    this.container = container;
    this.center = options.center;
    this.zoom = options.zoom;
    FakeMap.maps.set(container, this);
    FakeMap.count++;
  }

  on(type: string, listener: Listener) {
    this.listeners.push([type, listener]);
  }

  once(type: string, listener: Listener) {
    this.on(type, listener);
  }

  fire(type: string, event: object = {}) {
    for (const [name, listener] of this.listeners) if (name === type) listener(event);
  }

  flyTo(view: { center: [number, number]; zoom: number }, event?: object) {
    this.flights.push(view);
    this.jumpTo(view, event);
  }

  jumpTo({ center: [lng, lat], zoom }: { center: [number, number]; zoom: number }, event?: object) {
    // Centre and zoom change before the events fire, so listeners already read the new values,
    // even at `zoomstart`.
    this.center = { lat, lng };
    this.zoom = zoom;
    this.fire('zoomstart', event);
    this.fire('zoomend', event);
  }

  easeTo({ center: [lng, lat] }: { center: [number, number] }) {
    this.center = { lat, lng };
  }

  getCenter() {
    const { lat, lng } = this.center;
    // A remainder keeps its sign in JavaScript, hence the added 360: a `lng` of -190 gives -10,
    // then 350, then 170. Exactly 180 becomes -180.
    return { lat, lng, wrap: () => ({ lat, lng: ((((lng + 180) % 360) + 360) % 360) - 180 }) };
  }

  getZoom() {
    return this.zoom;
  }

  getContainer() {
    return this.container;
  }

  project({ lat, lng }: { lat: number; lng: number }) {
    // Screen coordinates grow downwards, so `lat` is negated: `lat` 2 and `lng` 3 give x 3000 and
    // y -2000.
    return { x: lng * 1000, y: -lat * 1000 };
  }

  getSource() {}
  addControl() {}
  remove() {}
}

class FakeMarker {
  private point = { lat: 0, lng: 0 };

  constructor(private readonly options: { element: HTMLElement }) {}

  setLngLat([lng, lat]: [number, number]) {
    this.point = { lat, lng };
    return this;
  }

  getLngLat() {
    return { ...this.point, toArray: () => [this.point.lng, this.point.lat] };
  }

  addTo(map: FakeMap) {
    map.getContainer().append(this.options.element);
    return this;
  }

  remove() {
    this.options.element.remove();
  }
}

export const fakeMapLibrary = {
  Map: FakeMap,
  Marker: FakeMarker,
  NavigationControl: class {},
} as unknown as MapLibraryModule;
