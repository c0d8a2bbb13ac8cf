import { Directive, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { MapContainerId, MapProviderType } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { MapPoint } from '../../core/providers/map-provider';
import { MapProviderService } from '../map/map-provider.service';
import { fittingZoom } from './fitting-zoom';

const middleOfTheCountry: MapPoint = { lat: 39.8283, lng: -98.5795 };
const oneLocationZoom = 16;

const mean = (values: (number | null)[]) =>
  values.reduce<number>((sum, value) => sum + Number(value), 0) / values.length;

/** The restaurants of a finder, and the map that shows them once the guest wants one. */
@Directive()
export abstract class FinderMapBase {
  protected readonly mapProviderService = inject(MapProviderService);

  /** The restaurants found, the nearest first; undefined as long as no search has answered. */
  readonly locations = signal<Restaurant[] | undefined>(undefined);

  /** Other providers draw nothing into the page. */
  protected readonly mapboxMode = this.mapProviderService.mapProvider === MapProviderType.MAPBOX;
  protected readonly mapboxDesktopContainer = MapContainerId.desktop;
  protected readonly mapboxMobileContainer = MapContainerId.mobile;

  /** There is a map, if perhaps out of sight. */
  readonly mapEnabled = signal(false);
  readonly mapExpanded = signal(false);

  /** Dialogs have a map of their own. */
  protected readonly isInDialog: boolean = false;
  private readonly mapContainer = viewChild<ElementRef<HTMLElement>>('map');
  protected mapCenter = middleOfTheCountry;
  protected mapZoom = 10;
  /** What the map shows without a restaurant: the surroundings of the device, once they are known. */
  protected start = { point: middleOfTheCountry, zoom: 10 };

  async toggleMap(): Promise<void> {
    this.mapExpanded.update((isExpanded) => !isExpanded);
    await this.enableMap();
    if (!this.mapEnabled()) this.mapExpanded.set(false);
  }

  /** Without a connection there may be no map to be had; then the next wish for it tries again. */
  protected async enableMap(): Promise<void> {
    if (this.mapEnabled()) return;
    this.focusMap();
    this.mapEnabled.set(await this.mapProviderService.initMap(this.isInDialog));
    this.focusMap();
  }

  /** The map stands in this finder's container, and the next finder brings its own. */
  protected unmountMapInstance(): void {
    if (this.mapEnabled()) this.mapProviderService.unmountMapInstance(this.isInDialog);
    this.mapEnabled.set(false);
    this.mapExpanded.set(false);
  }

  focusMap(): void {
    const stores = this.locations() ?? [];
    if (!stores.length) this.lookAt(this.start.point, this.start.zoom);
    else this.lookAt(this.centerOfLocations(), stores.length > 1 ? this.zoomOfLocations() : oneLocationZoom);
    this.mapProviderService.setLocations(stores);
    this.mapProviderService.focusMap(this.mapCenter, this.mapZoom);
  }

  protected lookAt(point: MapPoint, zoom = this.mapZoom): void {
    this.mapCenter = point;
    this.mapZoom = zoom;
  }

  protected centerOfLocations(): MapPoint {
    const stores = this.locations() ?? [];
    return {
      lat: mean(stores.map(({ latitude }) => latitude)),
      lng: mean(stores.map(({ longitude }) => longitude)),
    };
  }

  protected getZoom(): number {
    return this.mapProviderService.getZoom();
  }

  /** Whatever the map showed before, a flight to several restaurants ends where they can be seen. */
  private zoomOfLocations(): number {
    const frame = this.mapContainer()?.nativeElement;
    if (!frame?.clientHeight) return this.getZoom();
    return fittingZoom(this.locations() ?? [], this.centerOfLocations(), frame);
  }
}
