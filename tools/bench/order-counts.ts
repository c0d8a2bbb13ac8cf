// Counts the orders that a double press and a lost answer leave behind. Every round is a new guest in a new browser
// profile, members and other guests in turn.
import type { Browser, Page } from '@playwright/test';
import { fillBag } from '../../e2e/support/bag.ts';
import { enterCardInFields, switchCardMode } from '../../e2e/support/cards.ts';
import { type Till, fillContact, placeOrderButton, watchTill } from '../../e2e/support/checkout.ts';
import { signIn } from '../../e2e/support/guest.ts';

const roundsAtOnce = 4;

/** Places the order, and waits until the guest has been told how it went. */
type Mishap = (page: Page, till: Till, isMember: boolean) => Promise<void>;

const mishaps: Record<string, Mishap> = {
  'double presses': async (page) => {
    await placeOrderButton(page).dblclick();
    await page.waitForURL('/order/confirmation');
  },
  'lost answers': async (page, till, isMember) => {
    till.fault = 'lose answer';
    await placeOrderButton(page).click();
    if (isMember) await page.waitForURL('/order/confirmation');
    else await page.getByText('it may have been placed').waitFor();
  },
};

async function playRound(page: Page, mishap: Mishap, isMember: boolean): Promise<Till> {
  await (isMember ? signIn(page, 'eli') : switchCardMode(page, 'PCI_PROXY'));
  await fillBag(page, 'Sea Salt Fries');
  const till = await watchTill(page);
  await page.goto('/order/checkout');
  if (!isMember) {
    await fillContact(page);
    await page.getByRole('checkbox', { name: 'Debit/credit card' }).check();
    await enterCardInFields(page);
  }
  await mishap(page, till, isMember);
  return till;
}

/** For each mishap, a row that says in how many of `rounds` all went well. */
export async function countOrders(browser: Browser, baseURL: string, rounds: number) {
  const table: Record<string, Record<string, number>> = {};
  for (const [name, mishap] of Object.entries(mishaps)) {
    const tills: Till[] = [];
    let started = 0;
    const play = async () => {
      while (started < rounds) {
        const isMember = started++ % 2 === 0;
        const page = await browser.newPage({ baseURL, viewport: { width: 390, height: 844 } });
        tills.push(await playRound(page, mishap, isMember).finally(() => page.close()));
      }
    };
    await Promise.all(Array.from({ length: roundsAtOnce }, play));
    table[name] = {
      rounds,
      'with exactly one submit': tills.filter(({ submits }) => submits.length === 1).length,
      'with exactly one order': tills.filter(({ orders }) => orders === 1).length,
    };
  }
  return table;
}
