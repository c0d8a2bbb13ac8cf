import type { MapProviderType } from '../../models/enums';

/** Maps, geocoding and the restaurant finder. */
export const mapSettings = {
  /** Google when absent. */
  mapProvider: 'mapbox' as `${MapProviderType}` | undefined,
  mapboxAccessToken: '',
  mapboxStyleUrl: '',
  mapDropletImageMobile: '/assets/icons/map-pin-vl.svg',
  mapDropletImageDesktop: '/assets/icons/map-pin-vl.svg',
  gmapKey: '',

  /** "mapbox", "radar", or Google for anything else. */
  geocodeProvider: 'radar',
  geocodeFallback: 'mapbox' as string | null,
  radarBaseUrl: '',
  radarKey: '',
  radarLimitToCountries: 'US',
  radarLimitRegionOnly: 'locality,country,state,postalCode',

  /** The finder's map stays off until the guest opens it. */
  canDisableMap: true,
  enhancedMapFeatures: {
    showSearchRadius: false,
    /** Only the outline of the search radius is drawn. */
    searchRadiusHollow: false,
    searchRadiusFillColor: 'rgba(0, 0, 255, 0.15)',
    searchRadiusBorderThickness: 20,
    // Nothing reads these three.
    enableFilters: true,
    autoScrollLocationList: true,
    pollForLocationPermissions: true,
  } as EnhancedMapFeatures | undefined,

  /** Quiet time in ms before the search box searches. */
  locationSearchDebounce: 1500,
  /** Most restaurants tried for one delivery. */
  limitDispatchAttemptStores: 3,
};

interface EnhancedMapFeatures {
  enableFilters?: boolean;
  autoScrollLocationList?: boolean;
  pollForLocationPermissions?: boolean;
  showSearchRadius?: boolean;
  searchRadiusHollow?: boolean;
  searchRadiusFillColor?: string;
  searchRadiusBorderThickness?: number;
}
