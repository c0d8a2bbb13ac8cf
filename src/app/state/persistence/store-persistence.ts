import { type ActionReducer, INIT } from '@ngrx/store';
import { parse, stringify } from 'flatted';
import { Basket } from '../../core/models/basket/basket';
import { MobileAppSettings } from '../../core/models/mobile-app-settings';
import { LastSessionOrder } from '../../core/models/order/last-session-order';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { OAuthToken } from '../../core/models/account/token';
import { AuthenticatedUser } from '../../core/models/account/user';
import { readStoreTime } from '../../core/time/store-time';
import { type Data, isRecord, merge } from './merge';
import type { RootState } from '../root-state';

const key = 'reduxStore';

/** The kept fields of each slice, in the order in which they are written. */
const kept = {
  appState: [
    'authentication',
    'pendingAccountConfirmation',
    'basket',
    'lastSessionOrder',
    'redirect',
    'tipIndex',
    'userTip',
    'defaultTip',
    'authenticationOauth',
    'confirmationPageViewed',
    'mobileAppSettings',
    'selectedLocation',
    'formerGuestBasketId',
    'reopenedOrder',
    'pendingSubmit',
    'submittedCopyId',
    'memberId',
    'unclaimedBasketId',
    'scanPaymentId',
  ],
  eventState: [],
  localAppState: ['basketLastModifiedTimestamp'],
  locationState: [],
} satisfies { [S in keyof RootState]: (keyof RootState[S])[] };

/** Paths inside the kept fields that are not stored: large data that is read again at start, and secrets. */
const omittedPaths = [
  'appState.basket.products',
  'appState.basket.restaurant',
  'appState.selectedLocation.menu',
  'appState.basket.crosssell',
  'appState.lastSessionOrder.basket.crosssell',
  'appState.lastSessionOrder.basket.zenmur',
  'appState.lastSessionOrder.basket.restaurant',
  'appState.basket.zenmur',
  'appState.lastSessionOrder.paymentData',
  'appState.authentication.refresh_token',
  'appState.authentication.authToken.refresh_token',
  'appState.authenticationOauth.refresh_token',
].map((path) => path.split('.'));

const models: Record<string, new (raw: Data) => object> = {
  authentication: AuthenticatedUser,
  basket: Basket,
  lastSessionOrder: LastSessionOrder,
  authenticationOauth: OAuthToken,
  mobileAppSettings: MobileAppSettings,
  selectedLocation: Restaurant,
};

/** The kept fields, by slice. */
type KeptState = Record<string, Data>;

function pickKeptFields(state: RootState): KeptState {
  return Object.fromEntries(
    Object.entries(kept).map(([slice, fields]) => {
      const data: Data = { ...state[slice as keyof RootState] };
      // The token comes before the guest, and a sign-in may be cut off in between.
      if (!state.appState.authentication) delete data['authenticationOauth'];
      return [
        slice,
        Object.fromEntries(fields.filter((f) => data[f] !== undefined).map((f) => [f, data[f]])),
      ];
    }),
  );
}

/** `data` without the member at `path`; only the records on the way there are copied. */
function omitPath(data: Data, [name, ...rest]: string[]): Data {
  const { [name]: member, ...others } = data;
  if (!rest.length) return others;
  return isRecord(member) ? { ...data, [name]: omitPath(member, rest) } : data;
}

function readStoredText(): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    // With storage switched off, even accessing it throws.
    return null;
  }
}

/** How long after an order was due its confirmation can still be read. */
const lastOrderMs = 2 * 24 * 3_600_000;

/** A guest without an account could never log out of their last order. */
function withoutOldOrder(state: RootState): RootState {
  const { lastSessionOrder } = state.appState;
  const { readytime, timeplaced, restaurant } = lastSessionOrder?.orderResponse ?? {};
  const dueAt = Number(readStoreTime(readytime ?? timeplaced, restaurant?.utcoffset) ?? Infinity);
  if (dueAt + lastOrderMs > Date.now()) return state;
  return {
    ...state,
    appState: { ...state.appState, lastSessionOrder: lastSessionOrder?.withoutContents() },
  };
}

/** When the basket was last changed, in whichever tab, in milliseconds since 1970. */
export function readBasketTimestamp(): number {
  try {
    return parse(readStoredText()!).localAppState.basketLastModifiedTimestamp ?? 0;
  } catch {
    return 0;
  }
}

/** The stored fields, as models again: the first screen may come before the backend's fresh copies. */
function restore(text: string): unknown {
  const state = parse(text);
  if (!isRecord(state)) return {};
  const fields = Object.entries(isRecord(state['appState']) ? state['appState'] : {});
  const appState = fields.map(([name, value]) => [
    name,
    isRecord(value) && models[name] ? new models[name](value) : value,
  ]);
  return { ...state, appState: Object.fromEntries(appState) };
}

const sameFields = (a: KeptState, b: KeptState) =>
  Object.keys(kept).every((slice) =>
    Object.keys({ ...a[slice], ...b[slice] }).every((field) => a[slice][field] === b[slice][field]),
  );

/** Keeps part of the store between runs: merges it in at the first action and writes it when it changed. */
export function storePersistenceMetaReducer(reducer: ActionReducer<RootState>): ActionReducer<RootState> {
  let lastSaved: KeptState | undefined;

  return (state, action) => {
    let next = reducer(state, action);
    if (action.type === INIT) {
      const text = readStoredText();
      try {
        if (text) {
          next = merge(next, restore(text)) as RootState;
          lastSaved = pickKeptFields(next);
          return withoutOldOrder(next);
        }
      } catch (failure) {
        console.error('error parsing state ', failure);
        localStorage.removeItem(key);
      }
    }
    const fields = pickKeptFields(next);
    if (lastSaved && sameFields(lastSaved, fields)) return next;
    try {
      localStorage.setItem(key, stringify(omittedPaths.reduce<Data>(omitPath, fields)));
      lastSaved = fields;
    } catch {
      // Storage is full or switched off: the next action tries again.
      lastSaved = undefined;
    }
    return next;
  };
}
