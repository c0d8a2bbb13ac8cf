/*
 * Passes map requests on to a single board, which serves both the modal map and the ordinary one.
 * The restaurants, position and zoom are kept on the provider, which hands itself to the board
 * whenever a map is opened or marked. Calls that come before initMap has set the board skip the
 * drawing and leave just those recorded values. Opening a restaurant's drawer bypasses the board
 * and goes through the location and app state.
 */
import { Injectable, inject } from '@angular/core';
import { injectPart } from '../../core/load-part';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { MapPoint, MarkerStyle } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocationStateActions } from '../../state/location/location-state-actions';
import { RootStore } from '../../state/root-state';
import type { MapBoard } from './map-board';
import { MapProviderBase } from './map-provider-base';

/** Draws the restaurants on maps. The drawing code loads with the first map; until then this only records what to show. */
@Injectable({ providedIn: 'root' })
export class MapboxMapProvider extends MapProviderBase {
  private readonly store = inject(RootStore);
  private readonly appStateActions = inject(AppStateActions);
  private readonly locationStateActions = inject(LocationStateActions);
  private readonly loadBoard = injectPart(
    () => import('./map-board'),
    (part) => part.MapBoard,
  );
  private board?: MapBoard;

  override async initMap(modal = false): Promise<true> {
    this.board ??= await this.loadBoard();
    await this.board.open(modal, this);
    return true;
  }

  override unmountMapInstance(modal = false): void {
    this.board?.close(modal);
  }

  override focusMap(point: MapPoint, zoom: number): void {
    this.setLngLat(point);
    this.setZoom(zoom);
    // Without enhanced features every move is a flight; with them, only a requested one. The
    // request must be read before it is withdrawn below, or the flight it asked for would be lost.
    const isFlight =
      !environment.enhancedMapFeatures || !!this.store.getValue().locationState.requestFlyToLocation;
    if (isFlight) this.locationStateActions.requestFlyToLocation(false);
    this.board?.lookAt(point, zoom, isFlight);
    this.board?.mark(this);
  }

  override setLocations(stores: Restaurant[] = []): void {
    this.locations = stores;
    // No new markers are requested here; that happens in focusMap, which calls mark after moving
    // the map.
    this.board?.clear();
  }

  override openLocationDrawer(store: Restaurant): void {
    void this.locationStateActions.scrollLocationToView(store.id!);
    void this.appStateActions.setActiveDrawerLocation(store);
    this.appStateActions.toggleLocationDrawer(true);
  }

  override flyToMyLocation(lng: number, lat: number): void {
    this.board?.flyTo({ lat, lng });
  }

  // The platform's interface: nothing in this app uses what follows.

  override setCustomMarkerStyle(style: MarkerStyle): void {
    this.setCustomMarkerStyleProperties(style);
  }

  override onHoverMarker(id: number | string): void {
    this.board?.showHover(id, environment.mapPins?.hover);
  }

  override onLeaveMarker(id: number | string): void {
    this.board?.showHover(id, environment.mapDropletImageDesktop);
  }

  override onSelectedLocationMarker(id: number | string): void {
    this.board?.select(id);
  }
}
