import type { Action } from '@ngrx/store';

/** An action as a reducer gets it: it may belong to any slice, or to NgRx itself. */
export interface StoreAction extends Action {
  payload?: unknown;
}

/** The payloads of action types that each write one field of the state `S`. */
export type FieldPayloads<S, Fields extends Record<string, keyof S>> = { [T in keyof Fields]: S[Fields[T]] };

/** A slice's reducer for the action types that write their payload to one field. */
export function fieldReducer<S extends object>(initial: S, fields: Record<string, keyof S>) {
  return (state: S | undefined = initial, action: StoreAction): S =>
    Object.hasOwn(fields, action.type) ? { ...state, [fields[action.type]]: action.payload } : state;
}
