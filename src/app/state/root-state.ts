import { Injectable, inject } from '@angular/core';
import { type ActionReducerMap, State, Store, provideStore } from '@ngrx/store';
import type { Observable } from 'rxjs';
import type { AppState } from './app/app-state';
import { appStateReducer } from './app/app-state-reducer';
import { type EventState, eventStateReducer } from './events/event-state';
import { type LocalAppState, localAppStateReducer } from './local/local-app-state';
import { type LocationState, locationStateReducer } from './location/location-state';
import { storePersistenceMetaReducer } from './persistence/store-persistence';
import type { ActionType, AppAction, BareActionType, PayloadOf } from './store-actions';

export interface RootState {
  appState: AppState;
  eventState: EventState;
  locationState: LocationState;
  localAppState: LocalAppState;
}

const reducers: ActionReducerMap<RootState> = {
  appState: appStateReducer,
  eventState: eventStateReducer,
  locationState: locationStateReducer,
  localAppState: localAppStateReducer,
};

/** The one store. Models change in place, so the store's immutability checks are off. */
export const provideRootState = () =>
  provideStore(reducers, {
    metaReducers: [storePersistenceMetaReducer],
    runtimeChecks: { strictStateImmutability: false, strictActionImmutability: false },
  });

/** Reads and changes the store; the typed services beside it are what screens use. */
@Injectable({ providedIn: 'root' })
export class RootStore {
  private readonly store = inject<Store<RootState>>(Store);
  private readonly state = inject<State<RootState>>(State);

  /** The whole current state. */
  getValue(): RootState {
    return this.state.value;
  }

  /** Returns the action that was dispatched. */
  dispatch<T extends BareActionType>(type: T): AppAction<T>;
  dispatch<T extends ActionType>(type: T, payload: PayloadOf<T>): AppAction<T>;
  dispatch(type: ActionType, payload?: PayloadOf<ActionType>): AppAction {
    const action = { type, payload };
    this.store.dispatch(action);
    return action;
  }

  /** Emits the current value at once, then whenever its identity changes. */
  select<T>(project: (state: RootState) => T): Observable<T> {
    return this.store.select(project);
  }

  // The platform's interface: nothing in this app uses what follows.

  getStore() {
    return this.store;
  }
}
