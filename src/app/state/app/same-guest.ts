import type { RootStore } from '../root-state';

/**
 * Gives a test that holds until the guest signs out or another one signs in. Whoever stores what was read for a
 * guest asks it first: the answer may have been overtaken.
 */
export function sameGuest(store: RootStore): () => boolean {
  const token = () => {
    const { authentication, authenticationOauth } = store.getValue().appState;
    return authenticationOauth?.access_token ?? authentication?.authtoken;
  };
  const before = token();
  return () => token() === before;
}
