import type { Page } from '@playwright/test';
import { ask, leaveBehind } from './earlier-visit.ts';

/**
 * Lets a guest come back who signed in at an earlier visit; to be called before the app is opened.
 * No other test knows the guest: by default a regular, with favourites and past orders.
 */
export async function signIn(page: Page, name = 'ann') {
  const email = `${name}+${crypto.randomUUID()}@vellani.example`;
  const { user, access_token } = await ask(page, '/punchhv2/login', {
    user: { email, password: 'Welcome1!' },
  });
  const oauth = { access_token: access_token.token };
  const { authtoken } = await ask(page, '/users/getorcreate', {
    provider: 'punchh',
    providertoken: oauth.access_token,
    contactnumber: user.phone,
  });
  const account = await ask(page, `/users/${authtoken}`);
  const authentication = { ...account, ...oauth, idpProfile: user, loyaltyProfile: user };
  await leaveBehind(page, { appState: { authentication, authenticationOauth: oauth } });
  return { authtoken, bearer: oauth.access_token };
}
