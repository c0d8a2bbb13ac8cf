import type { AppPayloads } from './app/app-state-reducer';
import type { EventPayloads } from './events/event-state';
import type { LocalAppPayloads } from './local/local-app-state';
import type { LocationPayloads } from './location/location-state';

/** The payload of every action of the store, by action type. Each slice derives its own from its reducer. */
type Payloads = AppPayloads & EventPayloads & LocalAppPayloads & LocationPayloads;

export type ActionType = keyof Payloads;

export type PayloadOf<T extends ActionType> = Payloads[T];

/** The action types that carry no payload. */
export type BareActionType = { [T in ActionType]: PayloadOf<T> extends undefined ? T : never }[ActionType];

export interface AppAction<T extends ActionType = ActionType> {
  type: T;
  payload: PayloadOf<T>;
}
