import type { Environment } from '../../core/settings/environment';
import { outsideAddress } from '../../core/settings/outside-address';

/** The settings that let the app, opened at `page`, sign in at the stand-in's Apple, Facebook and tenant. */
export function identityStandIn(page: URL): Partial<Environment> {
  const tenant = (name: string) => outsideAddress(page, `/identity/tenant?p=${name}`);
  return {
    siwaJSLibrary: outsideAddress(page, '/identity/apple.js'),
    siwaWebClientId: 'example.vellani.web',
    facebookJSLibrary: outsideAddress(page, '/identity/facebook.js'),
    facebookAppId: 'stand-in',
    azure: true,
    azureResponseType: 'code',
    azureClientId: 'stand-in',
    azureEndpoint: tenant('sign-in'),
    azureSignupEndpoint: tenant('sign-up'),
    azureLogoutEndpoint: tenant('sign-out'),
    azureRedirectUri: `${page.origin}/dev/identity/signed-in`,
    azureLogoutRedirectUri: `${page.origin}/dev/identity/signed-out`,
  };
}

/** The script that stands in for the phone's Apple and in-app browser plugins. */
export const phonePluginsStandIn = (page: URL) => outsideAddress(page, '/identity/phone-plugins.js');
