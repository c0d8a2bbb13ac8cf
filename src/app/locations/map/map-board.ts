import { Injectable, inject } from '@angular/core';
import type { MapOptions } from 'maplibre-gl';
import { MapContainerId } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { MapPoint } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { MapLibrary } from './map-library';
import { MapPins } from './map-pins';
import { type MapProviderBase, dropletImage } from './map-provider-base';
import { MapSearch } from './map-search';
import { MapSlot } from './map-slot';
import { mapboxAddress } from './mapbox-address';

/** The maps with their markers: the two of the finder's page, wide and narrow, and that of a dialog. */
@Injectable({ providedIn: 'root' })
export class MapBoard {
  private readonly library = inject(MapLibrary);
  private readonly pins = inject(MapPins);
  private readonly search = inject(MapSearch);

  private readonly mapbox = new MapSlot(MapContainerId.desktop);
  private readonly mapboxM = new MapSlot(MapContainerId.mobile);
  private readonly mapboxModal = new MapSlot(MapContainerId.modal);
  private readonly slots = [this.mapbox, this.mapboxM, this.mapboxModal];
  /** The restaurant whose marker shows as chosen, or "". */
  private selectingMarkerId = '';

  async open(modal: boolean, provider: MapProviderBase): Promise<void> {
    const library = await this.library.load();
    const open = (slot: MapSlot) => {
      const map = slot.open(library, mapOptions(provider));
      this.search.follow(slot, map, (zoom) => provider.setZoom(zoom));
      return map;
    };
    if (modal && !this.mapboxModal.isInPage) {
      open(this.mapboxModal);
    } else if (!this.mapbox.isInPage && !this.mapboxM.isInPage) {
      this.pins.fetchPictures();
      const slots = [this.mapbox, this.mapboxM].filter(({ hasPlace }) => hasPlace);
      if (!slots.length) throw new Error('The page has no place for a map.');
      for (const slot of slots) {
        open(slot).addControl(new library.NavigationControl({ showCompass: false }), 'bottom-right');
      }
    }
  }

  close(modal: boolean): void {
    this.search.cancel();
    for (const slot of modal ? [this.mapboxModal] : [this.mapbox, this.mapboxM]) slot.forget();
  }

  /** Centres new maps on the point; with `isFlight`, maps that are already in use fly there too. */
  lookAt(point: MapPoint, zoom: number, isFlight: boolean): void {
    for (const slot of this.slots) if (isFlight || slot.isNew) slot.flyTo(point, zoom);
  }

  /** Flies every map to the point and keeps its zoom. */
  flyTo(point: MapPoint): void {
    for (const slot of this.slots) slot.flyTo(point);
  }

  mark(provider: MapProviderBase): void {
    // From north to south, so that no pin stands on the ring of the one before it.
    const stores = provider.locations.toSorted((a, b) => b.latitude! - a.latitude!);
    for (const store of stores) this.initMarkerForLocation(store, provider);
    for (const slot of this.slots) slot.showNames();
  }

  clear(): void {
    for (const slot of this.slots) slot.clear();
  }

  /** Skips maps that have the marker already: a second one would be another tab stop. */
  private initMarkerForLocation(store: Restaurant, provider: MapProviderBase): void {
    const { latitude: lat, longitude: lng } = store;
    if (lat === null || lng === null) return;
    const id = String(store.id);
    const press = () => provider.openLocationDrawer(store);
    for (const slot of this.slots) {
      if (!slot.map || slot.markers.has(id)) continue;
      const onPress = slot === this.mapboxModal ? undefined : press;
      slot.place(id, this.pins.create(store, provider.customMarkerOverride, onPress), { lat, lng });
    }
    const element = this.mapbox.markers.get(id)?.element;
    if (!element) return;
    element.id = id;
    if (id === this.selectingMarkerId) this.showSelection(id, element);
  }

  private showSelection(id: string, element: HTMLElement): void {
    const isChosen = id === this.selectingMarkerId;
    element.setAttribute('aria-current', String(isChosen));
    showImage(element, (isChosen && environment.mapPins?.selected) || dropletImage());
  }

  // The platform's interface: nothing in this app uses what follows.

  /** Swaps a marker's picture on the desktop map, the only one with a mouse. The selected marker keeps its own. */
  showHover(id: number | string, image?: string): void {
    const element = this.mapbox.markers.get(String(id))?.element;
    if (!element || !image || environment.isMobileApp || String(id) === this.selectingMarkerId) return;
    showImage(element, image);
  }

  /** Selects a restaurant's marker, or deselects it when it is selected already. */
  select(id: number | string): void {
    this.selectingMarkerId = this.selectingMarkerId === String(id) ? '' : String(id);
    this.search.onLocationSelectedFly = true;
    this.mapbox.markers.forEach(({ element }, marked) => this.showSelection(marked, element));
  }
}

function showImage(element: HTMLElement, address: string): void {
  element.style.backgroundImage = `url(${address})`;
}

const mapOptions = ({ zoom, mapCenter }: MapProviderBase): Omit<MapOptions, 'container'> => ({
  style: environment.mapboxStyleUrl || 'mapbox://styles/mapbox/streets-v11',
  zoom,
  center: mapCenter,
  transformRequest: (url) => ({ url: mapboxAddress(url, environment.mapboxAccessToken) }),
  // The vendor's styles use properties that only its own library knows; validation would reject them.
  validateStyle: false,
  // North stays up: nobody turns a map to find a restaurant, but two fingers do so by accident.
  dragRotate: false,
  touchPitch: false,
  // Credits the style's data sources, and not the library.
  attributionControl: {},
});
