import { formatCurrency } from '@angular/common';
import type { SavedDeliveryAddress } from '../../../core/models/account/saved-address';
import type { SavedBillingAccount } from '../../../core/models/payment/payment';

/** Without trailing zeros: "$12", "$12.5". */
export const formatBalance = (balance: number) => formatCurrency(balance, 'en-US', '$', 'USD', '1.0-2');

/** The lines of an address in the list; those that it lacks are left out. */
export function addressLines({
  streetaddress,
  building,
  city,
  state,
  zipcode,
}: SavedDeliveryAddress): string[] {
  const town = [[city, state].filter(Boolean).join(', '), zipcode].filter(Boolean).join(' ');
  return [streetaddress, building, town].filter((line): line is string => !!line);
}

/** The markup of the question before an address is removed. */
export function getAddressDescription({ streetaddress, city, zipcode }: SavedDeliveryAddress): string {
  return toMarkup([streetaddress, [city, zipcode].filter(Boolean).join(', ')]);
}

/** The markup of the question before an account is removed. One without a card type is a gift card. */
export function getBillingAccountDescription(account: SavedBillingAccount, giftCardName: string): string {
  const { cardtype, cardsuffix, expiration } = account;
  const balance = account.balance?.balance;
  const number = `${cardtype || giftCardName} XXXX-XXXX-${cardsuffix ?? ''}`;
  if (cardtype) return toMarkup([number, expiration && `exp. ${expiration}`]);
  return toMarkup([number, typeof balance === 'number' ? ` Balance: ${formatBalance(balance)}` : null]);
}

function toMarkup(lines: (string | null)[]): string {
  const escape = (line: string) => line.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return lines.flatMap((line) => (line ? [escape(line)] : [])).join('<br>');
}
