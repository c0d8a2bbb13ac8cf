/** Services that live on another origin: the geocoder, the map's style, the captcha, identity providers, the card vault and Apple Pay. */
import type { Routes } from '../server/frame.ts';
import { applePayRoutes } from './apple-pay.ts';
import { captchaRoutes } from './captcha.ts';
import { radar } from './geocoder-forms.ts';
import { identityRoutes } from './identity.ts';
import { mapStyle } from './map.ts';
import { vaultRoutes } from './vault.ts';

export const outsideRoutes: Routes = {
  'GET /v1/search/autocomplete': radar,
  'GET /v1/geocode/forward': radar,
  'GET /map/style.json': () => mapStyle,
  ...captchaRoutes,
  ...identityRoutes,
  ...vaultRoutes,
  ...applePayRoutes,
};
