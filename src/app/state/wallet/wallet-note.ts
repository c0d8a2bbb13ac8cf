import { InterruptionNote } from '../persistence/interruption-note';

/** Kept while a change of the wallet is under way: after a reload nobody hears its answer. */
export const walletNote = new InterruptionNote<{
  /** Their `guestIdentity`. */
  guest?: string | null;
  /** In milliseconds since 1970. */
  sentAt: number;
}>('walletChange');
