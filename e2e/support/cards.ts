import { type Page, expect } from '@playwright/test';

export const testCards = {
  approved: '4111 1111 1111 1111',
  /** The vault's dialog declines it; from the two scripts' fields, the order is refused. */
  declined: '4000 0000 0000 0002',
  /** Accepted when it is typed, refused with the order. */
  refused: '4000 0000 0000 9995',
};

/** Restaurants that never close and take cards in a way of their own. */
export const cardRestaurants = { prefersVaultFields: 2321, asksBillingAddress: 2322 };

/** A gift card that no other test knows, worth up to $99.99. */
export function newGiftCard(dollars: number) {
  const serial = String(Math.floor(Math.random() * 1e8)).padStart(8, '0');
  return { number: `6006${serial}${String(Math.round(dollars * 100)).padStart(4, '0')}`, pin: '1234' };
}

const setSwitch = (page: Page, name: string, value: string) =>
  page.addInitScript(([key, text]) => sessionStorage.setItem(key, text), [name, value]);

/** Takes cards in the hosted checkout's or the vault's fields in place of the dialog; to be called before the app is opened. */
export const switchCardMode = (page: Page, mode: 'AURUS' | 'OLO_CHECKOUT_JS' | 'PCI_PROXY') =>
  setSwitch(page, 'cards', mode);

/** Gives the browser a wallet, in either build; to be called before the app is opened. */
export const switchApplePayOn = (page: Page) => setSwitch(page, 'apple-pay', 'on');

export const cardDialog = (page: Page) => page.getByRole('dialog', { name: 'Add Credit/Debit Card' });

/** The vault's page in the open card dialog, and the fields inside it. */
export function vaultPage(page: Page) {
  const hosted = cardDialog(page).frameLocator('iframe');
  return { fields: hosted.frameLocator('iframe'), submit: hosted.getByRole('button', { name: 'Add card' }) };
}

/** Types a card into the open card dialog and sends it. Takes five seconds: until then the dialog ignores the vault. */
export async function enterCardInDialog(page: Page, number = testCards.approved) {
  const { fields, submit } = vaultPage(page);
  await expect(submit).toBeAttached();
  await expect(cardDialog(page).locator('iframe')).not.toHaveAttribute('inert');
  await fields.getByLabel('Name on card').fill('Gil Okafor');
  await fields.getByLabel('Card number').fill(number);
  await fields.getByLabel('Expiration').fill('12/39');
  await fields.getByLabel('CVV').fill('123');
  await submit.click();
}

/** Fills in the checkout's open new-card form, whichever of the two scripts has drawn its number and CVV. */
export async function enterCardInFields(page: Page, number = testCards.approved) {
  const shown = (selector: string) => page.locator(selector).filter({ visible: true });
  await shown('[id^="cardNumberPlaceholder_"] input').fill(number);
  await shown('#card-expiration-date').fill('12/39');
  await shown('[id^="cvvPlaceholder_"] input').fill('123');
  await shown('[id^="cc-zip_"], [id^="zip_"]').fill('60657');
}

export const applePaySheet = (page: Page) => page.getByRole('dialog', { name: 'Apple Pay' });

/** Pays in the open sheet, as Emma Wallace, and waits until it has closed. */
export async function authorizeApplePay(page: Page, { declined = false } = {}) {
  const sheet = applePaySheet(page);
  if (declined) await sheet.getByRole('radio', { name: 'Is declined' }).check();
  await sheet.getByRole('button', { name: 'Authorize Payment' }).click();
  await expect(sheet).toBeHidden();
}

export const cancelApplePay = (page: Page) =>
  applePaySheet(page).getByRole('button', { name: 'Cancel' }).click();
