import type { Action } from '@ngrx/store';

/** What every change of the store is sent as. */
export interface StoreAction extends Action {
  payload?: any;
}

/** A slice's reducer for the action types that write their payload to one field. */
export function fieldReducer<S extends object>(initial: S, fields: Record<string, keyof S>) {
  return (state: S | undefined = initial, action: StoreAction): S =>
    Object.hasOwn(fields, action.type) ? { ...state, [fields[action.type]]: action.payload } : state;
}
