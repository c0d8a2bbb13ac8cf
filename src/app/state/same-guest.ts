import type { RootStore } from './root-state';

/**
 * Gives a test that holds until the guest signs out or another one signs in. Whoever stores what was read for a
 * guest asks it first: the answer may have been overtaken.
 */
export function sameGuest(store: RootStore): () => boolean {
  const token = () => store.getValue().appState.authenticationOauth?.access_token;
  const before = token();
  return () => token() === before;
}
