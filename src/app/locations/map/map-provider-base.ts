/*
 * Holds what map providers have in common: where a map looks, its zoom, the restaurants and the
 * look of a marker. The setters only remember values and move no map. MapBoard reads centre and
 * zoom when it opens a map, and the marker style whenever it creates a marker.
 */
import type { MapPoint, MarkerStyle, ZenmurMapProvider } from '../../core/providers/map-provider';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';

export const middleOfTheCountry: MapPoint = { lat: 39.8283, lng: -98.5795 };

/** What providers share. An operation that a provider leaves out does nothing. */
export abstract class MapProviderBase implements ZenmurMapProvider {
  mapCenter = middleOfTheCountry;
  zoom = 10;
  locations: Restaurant[] = [];
  readonly customMarkerOverride: MarkerStyle = {
    width: '50px',
    height: '75px',
    backgroundRepeat: 'no-repeat',
    backgroundSize: '50px',
    backgroundImage: `url(${dropletImage()})`,
  };

  abstract initMap(modal?: boolean): Promise<unknown>;

  unmountMapInstance(_modal?: boolean): void {}
  focusMap(_point: MapPoint, _zoom: number): void {}
  setLocations(_restaurants?: Restaurant[]): void {}
  openLocationDrawer(_restaurant: Restaurant): void {}
  flyToMyLocation(_longitude: number, _latitude: number): void {}

  setLngLat(point: MapPoint): void {
    this.mapCenter = point;
  }

  setZoom(zoom: number): void {
    this.zoom = zoom;
  }

  getZoom(): number {
    return this.zoom;
  }

  // The platform's interface: nothing in this app uses what follows.

  setCustomMarkerStyle(_style: MarkerStyle): void {}

  onHoverMarker(_restaurantId: number | string): void {}

  onLeaveMarker(_restaurantId: number | string): void {}

  onSelectedLocationMarker(_restaurantId: number | string): void {}

  /**
   * Changes the object in place. Markers copy the style when they are created, so those already
   * standing keep their look.
   */
  setCustomMarkerStyleProperties(style: MarkerStyle): void {
    Object.assign(this.customMarkerOverride, style);
  }

  getMapCenter(): MapPoint {
    return this.mapCenter;
  }
}

/**
 * A function, because the environment can change: each call picks the picture anew, while the
 * style above keeps the one from the provider's creation.
 */
export const dropletImage = () =>
  environment.isMobileApp ? environment.mapDropletImageMobile : environment.mapDropletImageDesktop;
