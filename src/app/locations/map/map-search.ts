import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { Map as LibreMap } from 'maplibre-gl';
import { environment } from '../../core/settings/environment';
import { geolocation } from '../../native/geolocation';
import { AppStateActions } from '../../state/app/app-state-actions';
import type { MapSlot } from './map-slot';
import { SearchCircle } from './search-circle';
import { getRadiusOnZoom } from './search-radius';

/** Searches for restaurants wherever the guest moves a map to, once the gesture has settled. */
@Injectable({ providedIn: 'root' })
export class MapSearch {
  private readonly appStateActions = inject(AppStateActions);
  private readonly isPhone = environment.isMobileApp && inject(Platform).is('hybrid');
  private readonly circle = inject(SearchCircle);
  /** One timer for all maps: the next gesture cancels the pending search. */
  private debounceGetCurrentPos?: ReturnType<typeof setTimeout>;

  /** Set when a marker is selected: the zoom that follows isn't the guest's and starts no search. */
  onLocationSelectedFly = false;

  follow(slot: MapSlot, map: LibreMap, onZoom: (zoom: number) => void): void {
    map.on('zoomstart', () => this.cancel());
    map.on('zoomend', (event) => {
      // After a flight the list still tells how far it is from where the guest searched.
      const isPassedOver = this.onLocationSelectedFly || 'isFlight' in event;
      this.onLocationSelectedFly = false;
      if (isPassedOver) return;
      this.circle.printDebugMap(slot);
      this.debounce(500, () => {
        onZoom(map.getZoom());
        void this.getCurrentPosition(map);
      });
    });
    if (!environment.enhancedMapFeatures) return;
    map.on('dragstart', () => this.cancel());
    map.on('dragend', () =>
      this.debounce(400, () => {
        this.circle.printDebugMap(slot);
        this.searchLocationOnCurrentZoom(map);
      }),
    );
  }

  cancel(): void {
    clearTimeout(this.debounceGetCurrentPos);
  }

  private debounce(delay: number, step: () => void): void {
    this.cancel();
    this.debounceGetCurrentPos = setTimeout(step, delay);
  }

  /** Prompts for the position permission if it is still open, then searches around the map's centre. */
  private async getCurrentPosition(map: LibreMap): Promise<void> {
    if (!this.isPhone && !navigator.geolocation) return;
    try {
      await geolocation.getCurrentPosition();
    } catch (failure) {
      if (this.isPhone) console.error('The position could not be found: ', failure);
      else this.searchLocationOnCurrentZoom(map);
      return;
    }
    this.search(map);
  }

  private searchLocationOnCurrentZoom(map: LibreMap): void {
    this.debounce(400, () => this.search(map));
  }

  private search(map: LibreMap): void {
    // The page may have closed before the guest answered the question for the position.
    if (!map.getContainer().isConnected) return;
    const { lat, lng } = map.getCenter().wrap();
    // The state keeps a failure; the page goes on showing what it has.
    this.appStateActions.getLocations(lat, lng, getRadiusOnZoom(map.getZoom())).catch(() => {});
  }
}
