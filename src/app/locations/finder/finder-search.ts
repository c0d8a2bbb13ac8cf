import { Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NoSuchPlace } from '../../core/http/failures';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { MapPoint } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PageVisit } from '../../widgets/page/page-visit';
import { SearchText } from '../search/search-text';
import { DevicePosition, positionErrorText } from './device-position';
import { FinderService } from './finder.service';

type SearchRequest = () => Promise<{ payload?: Restaurant[] | null }>;

const noPositionError = -1;

/** A finder's nearby list: searches for restaurants around the device, a picked place or a text. */
@Injectable()
export class FinderSearch {
  private readonly visit = inject(PageVisit);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly finderService = inject(FinderService);
  private readonly position = inject(DevicePosition);
  private readonly translate = inject(TranslateService);

  /** The restaurants found, the nearest first; undefined until a search has answered. */
  readonly locations = signal<Restaurant[] | undefined>(undefined);
  /** The text that the search box is to look up. */
  readonly searchTerm = signal(new SearchText());
  readonly devicePoint = signal<MapPoint | undefined>(undefined);
  /** Set when the latest search has failed: repeats it. */
  readonly retry = signal<(() => void) | undefined>(undefined);

  /** The browser's error code for the latest position request. */
  readonly useMyLocationErrorCode = signal(noPositionError);
  readonly useMyLocationErrorMessage = computed(() => {
    const code = this.useMyLocationErrorCode();
    return code === noPositionError ? '' : (this.translate.instant(positionErrorText(code)) as string);
  });

  /** Identifies the search under way. Answers to earlier ones are ignored. */
  private readonly latestSearch = signal<symbol | undefined>(undefined);
  private readonly isAwaitingPermission = signal(false);
  /** False during the browser's permission prompt, so that the page can say what the position is for. */
  readonly searching = computed(() => !!this.latestSearch() && !this.isAwaitingPermission());

  private previousLocations?: Restaurant[];

  /** Lists the state's search results until the visit ends. */
  beginVisit(): void {
    this.previousLocations = undefined;
    this.visit.follow(this.selectors.searchLocations, (found) => this.showLocations(found));
    this.visit.onEnd(() => this.clear());
  }

  /** Whether to locate the device without a press. Counts as a search, and is false when another one overtakes it. */
  async mayLocateDevice(): Promise<boolean> {
    const isLatest = this.beginSearch();
    const isSupported = await this.position.isSupported();
    if (!isLatest()) return false;
    if (!isSupported) this.endSearch();
    return isSupported;
  }

  /** Rejects with the plugin's error when a phone can't find its position; a browser's error is kept for the page. */
  async aroundDevice(): Promise<void> {
    this.useMyLocationErrorCode.set(noPositionError);
    if (!environment.isMobileApp) this.clear();

    const isLatest = this.beginSearch();
    try {
      this.isAwaitingPermission.set(!(await this.position.isAllowed()) && isLatest());
      const position = await this.position.find();
      if (!position) return;
      const { latitude: lat, longitude: lng } = position.coords;
      this.devicePoint.set({ lat, lng });
      this.finderService.positionSource.next(position);
      if (isLatest()) await this.runSearch(() => this.actions.getLocations(lat, lng));
    } catch (failure) {
      if (environment.isMobileApp) throw failure;
      if (isLatest()) this.useMyLocationErrorCode.set((failure as GeolocationPositionError).code ?? 0);
    } finally {
      if (isLatest()) this.endSearch();
    }
  }

  /** The search box asks for the same place right afterwards; the state sends only one request for both. */
  aroundPlace(place: GeocodeResult): Promise<void> {
    return this.runSearch(() => this.actions.setSearchLocation(place));
  }

  aroundAddress(text: string): Promise<void> {
    return this.runSearch(() => this.actions.getLocationsByAddress(text));
  }

  /** Empties the list, keeping its restaurants for `restoreLocations`. */
  setLocationsAside(): void {
    this.previousLocations = this.locations();
    this.clear();
  }

  /** Lists the restaurants that were set aside, or else those found since. False when there are neither. */
  restoreLocations(): boolean {
    const found = this.previousLocations ?? this.locations();
    if (!found) return false;
    this.dismissFailure();
    this.showLocations(found);
    return true;
  }

  dismissFailure(): void {
    this.retry.set(undefined);
  }

  private clear(): void {
    this.endSearch();
    this.dismissFailure();
    this.locations.set(undefined);
    this.searchTerm.set(new SearchText());
  }

  private async runSearch(request: SearchRequest): Promise<void> {
    const isLatest = this.beginSearch();
    try {
      const { payload } = await request();
      // The results normally arrive through the state, but it doesn't emit a list that it holds already.
      if (isLatest() && !this.locations()) this.showLocations(payload ?? []);
    } catch (failure) {
      if (!isLatest()) return;
      if (failure instanceof NoSuchPlace) this.showLocations([]);
      else this.retry.set(() => void this.runSearch(request));
    } finally {
      if (isLatest()) this.endSearch();
    }
  }

  /** Sorts a copy, since the state's list is shared. */
  private showLocations(found?: Restaurant[] | null): void {
    const visible = found?.filter((store) => !store.hideFromSearch);
    this.locations.set(visible?.sort(this.finderService.distanceBetweenLocations));
  }

  /** Supersedes the search under way. The function returned says whether the new one is still the latest. */
  private beginSearch(): () => boolean {
    const search = Symbol();
    this.latestSearch.set(search);
    this.isAwaitingPermission.set(false);
    this.dismissFailure();
    return () => this.latestSearch() === search;
  }

  private endSearch(): void {
    this.latestSearch.set(undefined);
    this.isAwaitingPermission.set(false);
  }
}
