import { Directive, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NoSuchPlace } from '../../core/http/failures';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocationStateActions } from '../../state/location/location-state-actions';
import { FinderService } from '../order-start/finder.service';
import { SearchText } from '../search/search-text';
import { DevicePosition, positionErrorText } from './device-position';
import { FinderMapBase } from './finder-map-base';

type Search = () => Promise<{ payload?: Restaurant[] | null }>;

/** Looks for restaurants around the device, or by a text. */
@Directive()
export abstract class FinderSearchBase extends FinderMapBase {
  protected readonly appStateActions = inject(AppStateActions);
  protected readonly finderService = inject(FinderService);
  protected readonly position = inject(DevicePosition);
  protected readonly locationStateActions = inject(LocationStateActions);
  protected readonly translate = inject(TranslateService);

  /** What the search box is to look for. */
  readonly searchTerm = signal(new SearchText());
  /** Why the browser didn't tell the position when it was asked last; -1 when it did. */
  readonly useMyLocationErrorCode = signal(-1);
  readonly useMyLocationErrorMessage = signal('');

  /** The search that counts: whatever an older one still brings is out of date. */
  private readonly latest = signal<symbol | undefined>(undefined);
  /** The browser asks its user, who reads on the page what for. */
  private readonly isAskingForPosition = signal(false);
  protected readonly searching = computed(() => !!this.latest() && !this.isAskingForPosition());
  /** Does once more what failed. */
  protected readonly tryAgain = signal<(() => void) | undefined>(undefined);

  abstract onSubTabChange(id: string): void;

  /** Lists the restaurants around the device. Rejects with the phone's reason when it can't tell where it is. */
  async useMyLocation(): Promise<void> {
    if (environment.enhancedMapFeatures) this.locationStateActions.requestFlyToLocation(true);
    this.keepPositionError();
    this.onSubTabChange('nearby');
    if (!environment.isMobileApp) this.clearSearchBox();

    const isLatest = this.takeOver();
    try {
      this.isAskingForPosition.set(!(await this.position.isAllowed()) && isLatest());
      const position = await this.position.find();
      if (position) this.keepPosition(position);
      if (position && isLatest()) await this.searchAround(position);
    } catch (failure) {
      if (environment.isMobileApp) throw failure;
      if (isLatest()) this.keepPositionError((failure as GeolocationPositionError).code ?? 0);
    } finally {
      if (isLatest()) this.stopSearching();
    }
  }

  /** Lists the restaurants around the place that a text means. */
  beginSearchByAddress(text: string): Promise<void> {
    return this.search(() => this.appStateActions.getLocationsByAddress(text));
  }

  clearSearchBox(): void {
    this.stopSearching();
    this.tryAgain.set(undefined);
    this.locations.set(undefined);
    this.searchTerm.set(new SearchText());
  }

  protected async search(find: Search): Promise<void> {
    const isLatest = this.takeOver();
    try {
      const { payload } = await find();
      // The state has told of them already, unless it knew these very ones.
      if (isLatest() && !this.locations()) this.showLocations(payload ?? []);
    } catch (failure) {
      if (!isLatest()) return;
      if (failure instanceof NoSuchPlace) this.showLocations([]);
      else this.tryAgain.set(() => void this.search(find));
    } finally {
      if (isLatest()) this.stopSearching();
    }
  }

  /** The list is the finder's own: the state's belongs to everybody, and so does the order in it. */
  protected showLocations(found?: Restaurant[] | null): void {
    const visible = found?.filter((store) => !store.hideFromSearch);
    this.locations.set(visible?.sort(this.finderService.distanceBetweenLocations));
    if (visible && this.mapEnabled()) this.focusMap();
  }

  private searchAround({ coords }: GeolocationPosition): Promise<void> {
    return this.search(() => this.appStateActions.getLocations(coords.latitude, coords.longitude));
  }

  private keepPosition(position: GeolocationPosition): void {
    const { latitude: lat, longitude: lng } = position.coords;
    this.start = { point: { lat, lng }, zoom: 12 };
    this.lookAt(this.start.point);
    this.finderService.positionSource.next(position);
  }

  private keepPositionError(code = -1): void {
    this.useMyLocationErrorCode.set(code);
    this.useMyLocationErrorMessage.set(code < 0 ? '' : this.translate.instant(positionErrorText(code)));
  }

  /** Makes the search that begins the one that counts, and gives the test whether it still is. */
  protected takeOver(): () => boolean {
    const own = Symbol();
    this.latest.set(own);
    this.isAskingForPosition.set(false);
    this.tryAgain.set(undefined);
    return () => this.latest() === own;
  }

  protected stopSearching(): void {
    this.latest.set(undefined);
    this.isAskingForPosition.set(false);
  }
}
