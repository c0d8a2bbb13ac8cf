import { Injectable, inject } from '@angular/core';
import { MapProviderType } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { type MapPoint, type MarkerStyle, ZenmurMapProvider } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';

/** The map as pages know it, whichever provider draws it. */
@Injectable({ providedIn: 'root' })
export class MapProviderService {
  private readonly provider = inject(ZenmurMapProvider);

  /** Pages lay out containers for "mapbox" only. */
  readonly mapProvider: string = environment.mapProvider ?? MapProviderType.GOOGLE;

  /** False when there is no map to be had; never fails. */
  async initMap(modal?: boolean): Promise<boolean> {
    try {
      await this.provider.initMap(modal);
      return true;
    } catch {
      return false;
    }
  }

  setLocations(restaurants?: Restaurant[]): void {
    if (this.mapProvider === MapProviderType.MAPBOX) this.provider.setLocations(restaurants);
  }

  unmountMapInstance(modal?: boolean): void {
    this.provider.unmountMapInstance(modal);
  }

  focusMap(point: MapPoint, zoom: number): void {
    this.provider.focusMap(point, zoom);
  }

  /** Longitude first; the zoom stays. */
  flyToMyLocation(longitude: number, latitude: number): void {
    this.provider.flyToMyLocation(longitude, latitude);
  }

  getZoom(): number {
    return this.provider.getZoom();
  }

  // The platform's interface: nothing in this app uses what follows.

  setCustomMarkerStyle(style: MarkerStyle): void {
    this.provider.setCustomMarkerStyle(style);
  }

  onHoverMarker(restaurantId: number | string): void {
    this.provider.onHoverMarker(restaurantId);
  }

  onLeaveMarker(restaurantId: number | string): void {
    this.provider.onLeaveMarker(restaurantId);
  }

  onSelectedLocationMarker(restaurantId: number | string): void {
    this.provider.onSelectedLocationMarker(restaurantId);
  }

  setZoom(zoom: number): void {
    this.provider.setZoom(zoom);
  }
}
