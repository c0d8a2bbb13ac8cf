/**
 * Those who vouch for a guest: Apple, Facebook and an Azure tenant. Each shows the same page, on which a sign-in is
 * accepted or cancelled; an account name is a guest, and the same name signs the same guest in again.
 */
import { readFile } from 'node:fs/promises';
import { Reply, type Routes } from '../server/frame.ts';

const read = (name: string) => readFile(new URL(`./identity/${name}`, import.meta.url), 'utf8');

const consentPage = async () =>
  new Reply(200, await read('consent.html'), { 'content-type': 'text/html; charset=utf-8' });

/** Each script gets a copy of `ask-consent.js`, in a block that keeps its names out of the app's page. */
const script = (name: string) => async () =>
  new Reply(200, `{\n${await read('ask-consent.js')}\n${await read(name)}}`, {
    'content-type': 'text/javascript',
  });

export const identityRoutes: Routes = {
  'GET /identity/apple.js': script('apple.js'),
  'GET /identity/facebook.js': script('facebook.js'),
  'GET /identity/phone-plugins.js': script('phone-plugins.js'),
  'GET /identity/consent': consentPage,
  'GET /identity/tenant': consentPage,
};
