/*
 * Turns the backend's billing schemes into the containers that payment methods are built from. The
 * list is first filtered and ordered as a whole, then each scheme is expanded into its saved
 * accounts and, where the rules allow, an entry of its own. Nothing is kept between calls: results
 * depend on the arguments and the environment settings.
 */
import type { Basket } from '../../../core/models/basket/basket';
import { PaymentType } from '../../../core/models/enums';
import { sameId } from '../../../core/models/ids';
import type { BillingAccount, BillingScheme } from '../../../core/models/payment/payment';
import { PaymentContainer } from '../../../core/models/payment/payment-parts';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { environment } from '../../../core/settings/environment';

export const applePayName = 'Apple Pay';

export const isApplePaymentContainer = ({ type, billingScheme }: PaymentContainer) =>
  type === PaymentType.External && billingScheme?.name === applePayName;

/**
 * A setting that isn't an array excludes nothing instead of throwing.
 */
const listOf = <T>(setting: T[]): T[] => (Array.isArray(setting) ? setting : []);

/** The backend's schemes without those that the settings exclude; Apple Pay leads them where the device has it. */
export function getValidBillingSchemes(schemes: BillingScheme[], hasApplePay: boolean): BillingScheme[] {
  const offered = schemes.filter(
    ({ id, name }) =>
      !listOf(environment.excludeBillingSchemesByName).some((excluded) => excluded === name) &&
      !listOf(environment.excludeBillingSchemesById).some((excluded) => sameId(excluded, id)),
  );
  // Without Apple Pay on the device, its scheme matches neither filter and drops out. The others
  // keep the backend's order.
  return [
    ...offered.filter(({ name }) => name === applePayName && hasApplePay),
    ...offered.filter(({ name }) => name !== applePayName),
  ];
}

export function payInStoreMeetsRequirements(
  scheme: BillingScheme,
  basket: Basket,
  location?: Restaurant | null,
): boolean {
  if (scheme.type !== PaymentType.PayInStore) return true;
  if (environment.isKiosk) return false;
  // A missing limit becomes NaN or 0, and neither is above 0, so the order passes whatever its
  // subtotal.
  const limit = Number(location?.maximumpayinstoreorder);
  return !(basket.isPickup() && limit > 0 && basket.subtotal > limit);
}

/**
 * A missing or non-numeric balance counts as 0.
 */
const balanceOf = ({ balance }: BillingAccount) => Number(balance?.balance) || 0;

/** A container for each usable saved account, then one for the scheme itself. New gift cards are added on demand. */
export function containersOf(
  billingScheme: BillingScheme,
  basket: Basket,
  location?: Restaurant | null,
): PaymentContainer[] {
  // Accounts with a card type stay whatever their balance; others need money on them. Sorting
  // works on the filtered copy, so the scheme's own array keeps its order.
  const saved = (billingScheme.accounts ?? [])
    .filter((account) => account.accountid && (account.cardtype || balanceOf(account) > 0))
    .sort((one, other) => balanceOf(one) - balanceOf(other))
    .map(
      (account) =>
        new PaymentContainer({ type: account.accounttype, billingScheme, billingSchemeAccount: account }),
    );
  // A gift card scheme without usable accounts therefore yields an empty list.
  const hasOwnContainer =
    billingScheme.type !== PaymentType.GiftCard &&
    payInStoreMeetsRequirements(billingScheme, basket, location);
  return hasOwnContainer
    ? [...saved, new PaymentContainer({ type: billingScheme.type, billingScheme })]
    : saved;
}
