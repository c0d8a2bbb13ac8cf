import type { RootStore } from '../root-state';

/**
 * Returns a check that holds until the guest signs out or another one signs in. Call it before storing a response
 * that was requested for a guest.
 */
export function sameGuest(store: RootStore): () => boolean {
  const token = () => {
    const { authentication, authenticationOauth } = store.getValue().appState;
    return authenticationOauth?.access_token ?? authentication?.authtoken;
  };
  const before = token();
  return () => token() === before;
}
