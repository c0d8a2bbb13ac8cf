/** What screens read of any reward, whichever service it comes from. */
export interface LoyaltyReward {
  getImageUri(): string | null | undefined;
  /** The expiry as the service writes it. */
  getExpirationDate(): string | null | undefined;
  getName(): string;
  getDescription(): string;
  getTerms(): string | null;
  isRedeemable(): boolean;
  /** Whether the basket has it applied, or null when the reward can't tell. */
  isApplied(): boolean | null;
  getId(): number | string;
  /** The membership to apply it with. (The name is spelled so throughout.) */
  getMemebershipId(): number | string | null;
  /** Links it to a purchasable reward or to a reward of the basket. */
  getReference(): string | null;
  /** The code to show in the restaurant. */
  getBarcode(): string | null;
  getDescriptionPretty(): string;
  getRedeemedValue(): number | string | null;
}

// The platform's interface: nothing in this app uses what follows.

/** For texts that are shown as markup. */
export function withLineBreaks(text?: string | null): string {
  return (text ?? '').replaceAll('\n', '<br />');
}
