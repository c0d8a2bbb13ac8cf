import { inject } from '@angular/core';
import { injectPart } from '../../core/load-part';
import { guestIdentity } from '../../state/app/guest-identity';
import { RootStore } from '../../state/root-state';
import { walletNote } from '../../state/wallet/wallet-note';

/** By then a charge is over, and the first read of the wallet shows it. */
const longestChangeMs = 10 * 60_000;

/**
 * After a reload in the middle of a wallet's change, the wallet is read until that must have come through: the old balance
 * invites a second charge.
 */
export async function followInterruptedWalletChange(): Promise<void> {
  const note = walletNote.read();
  if (!note) return;
  const { authentication } = inject(RootStore).getValue().appState;
  const loadRecheck = injectPart(
    () => import('../../wallet/dialogs/wallet-recheck'),
    (part) => part.WalletRecheck,
  );
  const isRecent = Date.now() - note.sentAt < longestChangeMs;
  if (isRecent && note.guest === guestIdentity(authentication)) (await loadRecheck()).start();
  else walletNote.drop();
}
