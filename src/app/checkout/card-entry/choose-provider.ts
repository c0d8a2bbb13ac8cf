import { environment } from '../../core/settings/environment';
import type { ProviderName } from './card-provider';

const isProvider = (name: unknown): name is ProviderName =>
  name === 'PCI_PROXY' || name === 'OLO_CHECKOUT_JS';

/**
 * The provider that the page's address names, else the restaurant's; an unknown name leaves it to the setting.
 * Under "AURUS" cards come from the wallet's dialog, whatever the two say.
 */
export function chooseProvider(ofAddress?: string | null, ofRestaurant?: string | null): ProviderName | null {
  const { requirePCI, olopay, activePciCheckoutProduct } = environment;
  if (!requirePCI || olopay || activePciCheckoutProduct.includes('AURUS')) return null;
  return [ofAddress || ofRestaurant, activePciCheckoutProduct].find(isProvider) ?? null;
}
