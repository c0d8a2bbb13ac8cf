/*
 * Checks which provider wins among the page's address, the restaurant and the setting, and when
 * there is none. Each case writes its settings into the shared `environment`, which is put back
 * afterwards.
 */
import { type Environment, environment } from '../../core/settings/environment';
import { chooseProvider } from './choose-provider';

/**
 * `Object.assign` only overwrites keys that its source has. Naming `olopay` here makes sure that a
 * `true` from one case doesn't reach the next.
 */
const shipped = { ...environment, olopay: undefined };
afterEach(() => Object.assign(environment, shipped));

const vault = 'PCI_PROXY';
const frame = 'OLO_CHECKOUT_JS';

it.each<[string, Partial<Environment>, string | null, string | null, string | null]>([
  ['the setting', {}, null, null, frame],
  ['the restaurant over the setting', {}, '', vault, vault],
  ['the address over the restaurant', {}, frame, vault, frame],
  ['the setting, not the restaurant, for an unknown name', {}, 'other', vault, frame],
  ['none under AURUS', { activePciCheckoutProduct: 'AURUS' }, vault, vault, null],
  ['none with olopay', { olopay: true }, vault, vault, null],
  ['none without requirePCI', { requirePCI: false }, vault, vault, null],
])('chooses %s', (_, settings, ofAddress, ofRestaurant, expected) => {
  Object.assign(environment, { activePciCheckoutProduct: frame }, settings);
  expect(chooseProvider(ofAddress, ofRestaurant)).toBe(expected);
});
