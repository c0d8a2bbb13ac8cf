import {
  type ElementRef,
  Injectable,
  type Signal,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { MapProviderType } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { MapPoint } from '../../core/providers/map-provider';
import { LocationStateActions } from '../../state/location/location-state-actions';
import { PageVisit } from '../../widgets/page/page-visit';
import { middleOfTheCountry } from '../map/map-provider-base';
import { MapProviderService } from '../map/map-provider.service';
import { FinderSearch } from './finder-search';
import { fittingZoom } from './fitting-zoom';

/** Where a finder's map is drawn. */
interface MapHost {
  container: Signal<ElementRef<HTMLElement> | undefined>;
  /** The provider keeps a dialog's map apart from the page's. */
  isInDialog: boolean;
}

const defaultZoom = 10;
const aroundDeviceZoom = 12;
const oneLocationZoom = 16;

const mean = (values: (number | null)[]) =>
  values.reduce<number>((sum, value) => sum + Number(value), 0) / values.length;

const centerOf = (stores: Restaurant[]): MapPoint => ({
  lat: mean(stores.map(({ latitude }) => latitude)),
  lng: mean(stores.map(({ longitude }) => longitude)),
});

/** A finder's map. It is created on demand, and from then on shows the restaurants of `FinderSearch`. */
@Injectable()
export class FinderMap {
  private readonly visit = inject(PageVisit);
  private readonly search = inject(FinderSearch);
  private readonly provider = inject(MapProviderService);
  private readonly locationStateActions = inject(LocationStateActions);

  /** Only the "mapbox" provider draws into the page. */
  readonly mapboxMode = this.provider.mapProvider === MapProviderType.MAPBOX;
  /** The map has been created, though it may be collapsed. */
  readonly mapEnabled = signal(false);
  readonly mapExpanded = signal(false);

  private readonly stores = computed(() => this.search.locations() ?? []);
  private host?: MapHost;
  private mapCenter = middleOfTheCountry;
  private mapZoom = defaultZoom;

  constructor() {
    effect(() => (this.mapCenter = this.search.devicePoint() ?? this.mapCenter));
    effect(() => {
      if (this.search.locations()) untracked(() => this.mapEnabled() && this.focusMap());
    });
  }

  /** The map is unmounted when the visit ends, because its container goes with the visit. */
  beginVisit(host: MapHost): void {
    this.host = host;
    this.visit.onEnd(() => this.unmountMapInstance());
  }

  async toggleMap(): Promise<void> {
    this.mapExpanded.update((isExpanded) => !isExpanded);
    await this.enableMap();
    if (!this.mapEnabled()) this.mapExpanded.set(false);
  }

  /** Creates the map. When that fails, as it does offline, the next call tries again. */
  async enableMap(): Promise<void> {
    if (this.mapEnabled()) return;
    // The first focus sets where the new map starts, the second draws the markers on it.
    this.focusMap();
    this.mapEnabled.set(await this.provider.initMap(this.host?.isInDialog));
    this.focusMap();
  }

  unmountMapInstance(): void {
    if (this.mapEnabled()) this.provider.unmountMapInstance(this.host?.isInDialog);
    this.mapEnabled.set(false);
    this.mapExpanded.set(false);
  }

  /** Makes the next focus move the map, which otherwise may stay where the guest has dragged it. */
  requestFlight(): void {
    this.locationStateActions.requestFlyToLocation(true);
  }

  /** Makes a restaurant the target of the next `flyTo()`, without moving the map. */
  aimAt(store: Restaurant): void {
    this.mapCenter = centerOf([store]);
    this.mapZoom = oneLocationZoom;
  }

  /** Flies to the restaurants found, or to `fallback` when there are none. */
  flyToResults(fallback: MapPoint): void {
    this.flyTo(this.stores().length ? centerOf(this.stores()) : fallback);
  }

  flyTo(point = this.mapCenter): void {
    this.mapCenter = point;
    this.provider.flyToMyLocation(point.lng, point.lat);
    // That flight keeps the map's zoom, at which restaurants may overlap or lie out of sight.
    this.requestFlight();
    this.provider.focusMap(point, this.mapZoom);
  }

  private focusMap(): void {
    const stores = this.stores();
    this.mapCenter = stores.length ? centerOf(stores) : (this.search.devicePoint() ?? middleOfTheCountry);
    this.mapZoom = this.zoomFor(stores);
    this.provider.setLocations(stores);
    this.provider.focusMap(this.mapCenter, this.mapZoom);
  }

  private zoomFor(stores: Restaurant[]): number {
    if (!stores.length) return this.search.devicePoint() ? aroundDeviceZoom : defaultZoom;
    if (stores.length === 1) return oneLocationZoom;
    const frame = this.host?.container()?.nativeElement;
    return frame?.clientHeight ? fittingZoom(stores, centerOf(stores), frame) : this.provider.getZoom();
  }
}
