import type { ComponentRef } from '@angular/core';
import type { Map as LibreMap, MapOptions, Marker } from 'maplibre-gl';
import type { MapContainerId } from '../../core/models/enums';
import type { MapPoint } from '../../core/providers/map-provider';
import type { MapLibraryModule } from './map-library';
import type { MapPinComponent } from './map-pin.component';
import { type Covered, LabelRoom } from './label-room';
import { type NamePlace, pinSize, placeNames } from './name-room';

interface PlacedMarker {
  marker: Marker;
  pin: ComponentRef<MapPinComponent>;
  element: HTMLElement;
}

/** One of the places where a map can stand: the map, while there is one, and its markers by restaurant. */
export class MapSlot {
  map?: LibreMap;
  library?: MapLibraryModule;
  private labels?: LabelRoom;
  readonly markers = new Map<string, PlacedMarker>();
  /** True until the map is first centred on a point. */
  isNew = true;

  constructor(private readonly container: MapContainerId) {}

  /** Pages lay out the container that their width calls for. */
  get hasPlace(): boolean {
    return !!document.getElementById(this.container);
  }

  /** False too when the map left the page together with its container. */
  get isInPage(): boolean {
    return !!this.map?.getContainer().isConnected;
  }

  open(library: MapLibraryModule, options: Omit<MapOptions, 'container'>): LibreMap {
    this.forget();
    const map = new library.Map({ ...options, container: this.container });
    map.touchZoomRotate.disableRotation();
    map.on('move', () => this.showNames());
    map.on('resize', () => this.showNames());
    this.library = library;
    this.labels = new LabelRoom(map);
    return (this.map = map);
  }

  forget(): void {
    this.clear();
    this.map?.remove();
    this.map = undefined;
    this.isNew = true;
  }

  /** A new map opens there without a flight. Without a zoom, or with 0, the map keeps its own. */
  flyTo({ lat, lng }: MapPoint, zoom?: number): void {
    const { map, isNew } = this;
    if (!map) return;
    this.isNew = false;
    const view = { center: [lng, lat] as [number, number], zoom: zoom || map.getZoom() };
    // Lets the map's listeners tell this move from a gesture.
    const mark = { isFlight: true };
    if (isNew) map.jumpTo(view, mark);
    else map.flyTo({ ...view, duration: 1000 }, mark);
  }

  /** Adds a marker whose foot stands on the point. */
  place(id: string, pin: ComponentRef<MapPinComponent>, { lat, lng }: MapPoint): void {
    const { map, library } = this;
    if (!map || !library) return;
    const element: HTMLElement = pin.location.nativeElement;
    // The pin's picture leaves six pixels below the foot for the shadow.
    const marker = new library.Marker({ element, anchor: 'bottom', offset: [0, 6] });
    marker.setLngLat([lng, lat]).addTo(map);
    this.markers.set(id, { marker, pin, element });
    // A marker that gets the keyboard's focus is brought into view.
    element.addEventListener('focus', () => {
      if (!isInView(map, [lng, lat])) map.easeTo({ center: [lng, lat] });
    });
  }

  clear(): void {
    for (const { marker, pin } of this.markers.values()) {
      marker.remove();
      pin.destroy();
    }
    this.markers.clear();
  }

  /** Puts the names where they can be read, and hides those that would lie over others. */
  showNames(): void {
    const { map } = this;
    if (!map) return;
    const markers = [...this.markers.values()];
    const pins = markers.map(({ marker, element }) => {
      const { offsetWidth, offsetHeight } = element.lastElementChild as HTMLElement;
      return { ...map.project(marker.getLngLat()), nameWidth: offsetWidth, nameHeight: offsetHeight };
    });
    const places = placeNames(pins, map.getContainer().clientWidth);
    markers.forEach(({ element }, index) => {
      element.classList.toggle('pin--left', places[index].isLeft);
      element.classList.toggle('pin--alone', !places[index].hasRoom);
    });
    this.labels?.cover(
      markers.map(({ marker }, index) => ({
        at: marker.getLngLat().toArray(),
        room: roomOf(places[index], pins[index].nameWidth),
      })),
    );
  }
}

function roomOf({ isLeft, hasRoom }: NamePlace, nameWidth: number): Covered['room'] {
  const { half, height, name } = pinSize;
  const far = hasRoom ? name + nameWidth : half;
  return isLeft ? [height, half, 0, far] : [height, far, 0, half];
}

/** Asks the map, because the browser has already scrolled to what has the focus; the map undoes that. */
function isInView(map: LibreMap, at: [number, number]): boolean {
  const { x, y } = map.project(at);
  const { clientWidth, clientHeight } = map.getContainer();
  return x >= 25 && x <= clientWidth - 25 && y >= 52 && y <= clientHeight;
}
