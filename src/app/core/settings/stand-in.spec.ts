/*
 * Passes made-up page addresses to `standIn` and checks the settings it derives from them: the
 * backend's addresses, the production flag and the card mode that sessionStorage keeps.
 */
import { standIn } from './stand-in';

it('finds the stand-in beside the page, wherever that is served', () => {
  expect(standIn(new URL('http://localhost:4300/order/menu?x=1'))).toMatchObject({
    apiBaseUrl: 'http://localhost:4300/api',
    radarBaseUrl: 'http://localhost:4302',
    mapboxStyleUrl: 'http://localhost:4302/map/style.json',
  });
});

it.each([
  ['/', true],
  ['/dev', false],
  ['/dev?tab=colors', false],
  ['/developers', true],
  ['/order/dev', true],
])('opened at %s, production is %s', (path, production) => {
  expect(standIn(new URL(path, 'http://localhost:4200')).production).toBe(production);
});

it('keeps the card mode over a reload, until another is asked for', () => {
  const modeAt = (path: string) => standIn(new URL(path, 'http://localhost:4200')).activePciCheckoutProduct;
  // The order counts: the second address finds what the first one stored, and AURUS overwrites
  // that but yields no setting, hence undefined.
  expect(['/?cards=PCI_PROXY', '/order/checkout', '/?cards=AURUS'].map(modeAt)).toEqual([
    'PCI_PROXY',
    'PCI_PROXY',
    undefined,
  ]);
});
