import { fieldReducer } from '../slice';

/** What is asked of the finder's map and list. */
export interface LocationState {
  /** The map is to fly to the chosen restaurant. */
  requestFlyToLocation?: boolean;
  /** The restaurant whose list entry is to come into view. */
  scrollLocationToView?: number | string | null;
}

export const locationStateReducer = fieldReducer<LocationState>(
  {},
  { REQUEST_FLY_TO_LOCATION: 'requestFlyToLocation', SCROLL_LOCATION_TO_VIEW: 'scrollLocationToView' },
);
