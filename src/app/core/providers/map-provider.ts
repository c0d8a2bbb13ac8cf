import { InjectionToken } from '@angular/core';
import type { Restaurant } from '../models/restaurant/restaurant';

export interface MapPoint {
  lat: number;
  lng: number;
}

/** Style properties of a marker's element; those of `onHover` apply while the pointer is over it. */
export interface MarkerStyle {
  [property: string]: string | Record<string, string> | undefined;
  onHover?: Record<string, string>;
}

/** Draws the restaurants on a map. The modal flag means the map of a dialog, otherwise that of the page. */
export interface ZenmurMapProvider {
  initMap(modal?: boolean): Promise<unknown>;
  /** Forgets the map, so that the next `initMap` makes a new one. */
  unmountMapInstance(modal?: boolean): void;
  focusMap(point: MapPoint, zoom: number): void;
  /** Makes this the list to draw and takes all markers away. */
  setLocations(restaurants?: Restaurant[]): void;
  openLocationDrawer(restaurant: Restaurant): void;
  setCustomMarkerStyle(style: MarkerStyle): void;
  flyToMyLocation(longitude: number, latitude: number): void;
  onHoverMarker(restaurantId: number | string): void;
  onLeaveMarker(restaurantId: number | string): void;
  onSelectedLocationMarker(restaurantId: number | string): void;
  setZoom(zoom: number): void;
  getZoom(): number;
}

export const ZenmurMapProvider = new InjectionToken<ZenmurMapProvider>('ZenmurMapProvider');
