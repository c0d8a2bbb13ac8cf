/** What the developer page shows by the dozen. */

export const colours = [
  [
    { name: 'Red', variable: '--color-primary', value: '#E31B23' },
    { name: 'Dark Red', variable: '--color-primary-dark', value: '#B5121B' },
    { name: 'Darker Red', variable: '--color-primary-darker', value: '#801021' },
  ],
  [
    { name: 'Light Blush Pink', variable: '--color-primary-lightest', value: '#FFF6F3' },
    { name: 'Blush Pink', variable: '--color-primary-lighter', value: '#FEE9E4' },
    { name: 'Dark Blush Pink', variable: '--color-primary-light', value: '#EACFC9' },
    { name: 'Pure White', variable: '--color-white', value: '#FFFFFF' },
  ],
  [
    { name: 'Lakeview', variable: '--color-secondary', value: '#E31B23' },
    { name: 'Bucktown', variable: '--color-tertiary', value: '#B5121B' },
  ],
  [
    { name: 'Pure Black', variable: '--color-black', value: '#000000' },
    { name: 'Black 75', variable: '--color-off-black', value: '#404040' },
    { name: 'Black 50', variable: '--color-gray', value: '#A0A0A0' },
    { name: 'Black 25', variable: '--color-gray-light', value: '#BFBFBF' },
  ],
];

/**
 * `name` is the key here, since three of the five entries use the same font.
 */
export const textClasses = [
  { name: 'P1', font: 'lead' },
  { name: 'P2', font: 'body' },
  { name: 'P3', font: 'small' },
  { name: 'Small', font: 'small' },
  { name: 'Micro', font: 'small' },
];

/**
 * Stems, not whole symbol names. `icons` makes two names of each, "home-inactive-32" and
 * "home-active-32" for the first, so these five yield ten: all the inactive ones, then all the
 * active ones. A stem added here therefore needs both symbols in the sprite.
 */
const tabs = ['home', 'order', 'scan', 'rewards', 'user'];

/**
 * Splits at any run of white space, so a list may be wrapped and indented over several lines:
 * "a-12 b-12" and the same with a line break between them both give ["a-12", "b-12"]. Without
 * `trim` a blank at either end would yield an empty name, and an empty text still gives one. It
 * has to stand above `icons` and `spareIcons`, which call it while the module loads; a `const`
 * can't be used before its line has run.
 */
const names = (text: string) => text.trim().split(/\s+/);

/** Every symbol of the sprite that has a size, by that size. */
export const icons = [
  {
    size: 56,
    names: names(`drive-thru-56 delivery-56 pickup-56 thumbs-up-56 thumbs-down-56 heart-two-tone-56
      map-pin-two-tone-56`),
  },
  { size: 40, names: names('drive-thru-40 delivery-40 pickup-40 heart-two-tone-56') },
  {
    size: 32,
    names: [
      ...tabs.map((tab) => `${tab}-inactive-32`),
      ...tabs.map((tab) => `${tab}-active-32`),
      ...names('bag-32 bag-active-32 menu-32 drive-thru-32 delivery-32 pickup-32 close-32 back-32'),
    ],
  },
  {
    size: 24,
    names: names(`close-24 heart-active-24 heart-inactive-24 your-location-24 your-location-deselected-24
      search-24 drive-thru-24 delivery-24 pickup-24 right-arrow-24 selected-check-24 present-24 rewards-24
      cake-24 cup-24`),
  },
  {
    size: 16,
    names: names(`close-16 loading-16 plus-16 minus-black-16 phone-fill-16 map-pin-fill-16 clock-fill-16
      receipt-16 lock-16 phone-16 envelope-16 credit-card-16 present-16 cake-16 info-outline-16`),
  },
  {
    size: 12,
    names: names(`arrow-down-12 arrow-up-12 arrow-right-12 arrow-left-12 check-12 close-12 loading-12 plus-12
      minus-12 check-circle-12 open-external-12 info-outline-12 clock-12 map-pin-fill-12 map-12 phone-12`),
  },
];

/** Those that no other screen shows. They have a sprite of their own. */
export const spareIcons = new Set(
  names(`thumbs-up-56 thumbs-down-56 heart-two-tone-56 map-pin-two-tone-56 bag-active-32 your-location-24 your-location-deselected-24
    envelope-16 arrow-up-12 arrow-right-12`),
);
