import type { Page } from '@playwright/test';
import { stringify } from 'flatted';

/**
 * Lets a guest come back who signed in at an earlier visit; to be called before the app is opened.
 * No other test knows the guest: by default a regular, with favourites and past orders.
 */
export async function signIn(page: Page, name = 'ann') {
  const call = async (path: string, data?: object) =>
    (await page.request.fetch(`/api${path}`, { method: data ? 'POST' : 'GET', data })).json();
  const email = `${name}+${crypto.randomUUID()}@vellani.example`;
  const { user, access_token } = await call('/punchhv2/login', { user: { email, password: 'Welcome1!' } });
  const oauth = { access_token: access_token.token };
  const { authtoken } = await call('/users/getorcreate', {
    provider: 'punchh',
    providertoken: oauth.access_token,
    contactnumber: user.phone,
  });
  const account = await call(`/users/${encodeURIComponent(authtoken)}`);
  const authentication = { ...account, ...oauth, idpProfile: user, loyaltyProfile: user };
  await page.addInitScript(
    (text) => {
      if (!localStorage.getItem('reduxStore')) localStorage.setItem('reduxStore', text);
    },
    stringify({ appState: { authentication, authenticationOauth: oauth } }),
  );
}
