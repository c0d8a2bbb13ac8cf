import { type FieldPayloads, fieldReducer } from '../slice';

/** What is asked of the finder's map and list. */
export interface LocationState {
  /** The map is to fly to the chosen restaurant. */
  requestFlyToLocation?: boolean;
  /** The restaurant whose list entry is to come into view. */
  scrollLocationToView?: number | string | null;
}

const locationStateFields = {
  REQUEST_FLY_TO_LOCATION: 'requestFlyToLocation',
  SCROLL_LOCATION_TO_VIEW: 'scrollLocationToView',
} as const;

export type LocationPayloads = FieldPayloads<LocationState, typeof locationStateFields>;

export const locationStateReducer = fieldReducer<LocationState>({}, locationStateFields);
