import { accountSettings } from './production/accounts';
import { analyticsSettings } from './production/analytics';
import { backendSettings } from './production/backend';
import { buildSettings } from './production/build';
import { linkSettings } from './production/links';
import { mapSettings } from './production/maps';
import { menuSettings } from './production/menu';
import { orderingSettings } from './production/ordering';
import { paymentSettings } from './production/payments';
import { regionSettings } from './production/regions';
import { spareSettings } from './production/spare';
import { textSettings } from './production/texts';

/** The shipped settings. Addresses, identifiers and keys are empty here: a deployment's overlay brings them. */
export const productionSettings = {
  ...buildSettings,
  ...backendSettings,
  ...accountSettings,
  ...paymentSettings,
  ...linkSettings,
  ...mapSettings,
  ...analyticsSettings,
  ...orderingSettings,
  ...menuSettings,
  ...textSettings,
  ...regionSettings,
  ...spareSettings,
};
