/** What the card vault's hosted page leaves in local storage. The page itself writes `session`. */
export const vaultKeys = { content: 'ccIframe', start: 'ccIframe_session_start', session: 'NRBA_SESSION' };

export function clearAurusStorage(): void {
  try {
    for (const key of Object.values(vaultKeys)) localStorage.removeItem(key);
  } catch {
    // Storage is switched off, so that the vault could not leave anything either.
  }
}
