import { Injectable, inject } from '@angular/core';
import type { MapOptions } from 'maplibre-gl';
import { MapContainerId } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant';
import type { MapPoint } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app-state-actions';
import { LocationStateActions } from '../../state/location-state-actions';
import { RootStore } from '../../state/root-state';
import { MapLibrary } from './map-library';
import { MapPins } from './map-pins';
import { MapProviderBase, type MarkerStyle, dropletImage } from './map-provider-base';
import { MapSearch } from './map-search';
import { MapSlot } from './map-slot';
import { mapboxAddress } from './mapbox-address';

/** Draws the restaurants on the two maps of the finder's page, wide and narrow, and on that of a dialog. */
@Injectable({ providedIn: 'root' })
export class MapboxMapProvider extends MapProviderBase {
  private readonly store = inject(RootStore);
  private readonly appStateActions = inject(AppStateActions);
  private readonly locationStateActions = inject(LocationStateActions);
  private readonly library = inject(MapLibrary);
  private readonly pins = inject(MapPins);
  private readonly search = inject(MapSearch);

  private readonly mapbox = new MapSlot(MapContainerId.desktop);
  private readonly mapboxM = new MapSlot(MapContainerId.mobile);
  private readonly mapboxModal = new MapSlot(MapContainerId.modal);
  private readonly slots = [this.mapbox, this.mapboxM, this.mapboxModal];
  /** The restaurant whose marker shows as chosen, or "". */
  private selectingMarkerId = '';

  override async initMap(modal = false): Promise<true> {
    const library = await this.library.load();
    const open = (slot: MapSlot) => {
      const map = slot.open(library, this.options());
      this.search.follow(slot, map, (zoom) => this.setZoom(zoom));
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
    return true;
  }

  override unmountMapInstance(modal = false): void {
    this.search.cancel();
    for (const slot of modal ? [this.mapboxModal] : [this.mapbox, this.mapboxM]) slot.forget();
  }

  override focusMap(point: MapPoint, zoom: number): void {
    this.setLngLat(point);
    this.setZoom(zoom);
    const isFlight =
      !environment.enhancedMapFeatures || this.store.getValue().locationState.requestFlyToLocation;
    if (isFlight) this.locationStateActions.requestFlyToLocation(false);
    for (const slot of this.slots) if (isFlight || slot.isNew) slot.flyTo(point, zoom);
    // From north to south, so that no pin stands on the ring of the one before it.
    const stores = this.locations.toSorted((a, b) => b.latitude! - a.latitude!);
    for (const store of stores) this.initMarkerForLocation(store);
    for (const slot of this.slots) slot.showNames();
  }

  override setLocations(stores: Restaurant[] = []): void {
    this.locations = stores;
    for (const slot of this.slots) slot.clear();
  }

  override openLocationDrawer(store: Restaurant): void {
    void this.locationStateActions.scrollLocationToView(store.id!);
    this.appStateActions.setActiveDrawerLocation(store);
    this.appStateActions.toggleLocationDrawer(true);
  }

  override setCustomMarkerStyle(style: MarkerStyle): void {
    this.setCustomMarkerStyleProperties(style);
  }

  override flyToMyLocation(lng: number, lat: number): void {
    for (const slot of this.slots) slot.flyTo({ lat, lng });
  }

  override onHoverMarker(id: number | string): void {
    this.showHover(id, environment.mapPins?.hover);
  }

  override onLeaveMarker(id: number | string): void {
    this.showHover(id, environment.mapDropletImageDesktop);
  }

  override onSelectedLocationMarker(id: number | string): void {
    this.selectingMarkerId = this.selectingMarkerId === String(id) ? '' : String(id);
    this.search.onLocationSelectedFly = true;
    this.mapbox.markers.forEach(({ element }, marked) => this.showSelection(marked, element));
  }

  private options(): Omit<MapOptions, 'container'> {
    return {
      style: environment.mapboxStyleUrl || 'mapbox://styles/mapbox/streets-v11',
      zoom: this.zoom,
      center: this.mapCenter,
      transformRequest: (url) => ({ url: mapboxAddress(url, environment.mapboxAccessToken) }),
      // The vendor's styles hold words that only its own library knows; a check would refuse them.
      validateStyle: false,
      // North stays up: nobody turns a map to find a restaurant, but two fingers do so by accident.
      dragRotate: false,
      touchPitch: false,
      // Names whoever the style's data come from, and not the library.
      attributionControl: {},
    };
  }

  /** Where a marker stands already, none is added: each is a stop for the keyboard. */
  private initMarkerForLocation(store: Restaurant): void {
    const { latitude: lat, longitude: lng } = store;
    if (lat === null || lng === null) return;
    const id = String(store.id);
    const press = () => this.openLocationDrawer(store);
    for (const slot of this.slots) {
      if (!slot.map || slot.markers.has(id)) continue;
      const onPress = slot === this.mapboxModal ? undefined : press;
      slot.place(id, this.pins.create(store, this.customMarkerOverride, onPress), { lat, lng });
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

  private showHover(id: number | string, image?: string): void {
    const element = this.mapbox.markers.get(String(id))?.element;
    if (!element || !image || environment.isMobileApp || String(id) === this.selectingMarkerId) return;
    showImage(element, image);
  }
}

function showImage(element: HTMLElement, address: string): void {
  element.style.backgroundImage = `url(${address})`;
}
