/**
 * The card vault: pages and scripts on another origin, in which guests type their cards, so that neither the app nor
 * the ordering backend ever sees a card's number.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { Reply, type Routes } from '../server/frame.ts';
import { outsideOrigin } from '../server/outside-origin.ts';

interface VaultCard {
  type: string;
  lastFour: string;
  /** Month and year, two digits each. */
  expiry: string;
  /** What stands for the number outside the vault. */
  alias: string;
}

const cards = new Map<string, VaultCard>();

/** The card behind a one-time token of the vault's page, or a transaction of its inline fields. */
export const cardOf = (token: unknown) => cards.get(String(token));

/** No charge to a card that ends so goes through. The vault's page declines 0002 at once, but approves 9995. */
export const isDeclined = (number: unknown) => /(0002|9995)$/.test(String(number));

const types: [RegExp, string][] = [
  [/^4/, 'VIC'],
  [/^3[47]/, 'AXC'],
  [/^35/, 'JCB Card'],
  [/^6/, 'DCC'],
  [/^/, 'MCC'],
];

function keep(number: string, expiry: string) {
  const token = randomUUID();
  const lastFour = number.slice(-4);
  const type = types.find(([pattern]) => pattern.test(number))?.[1] ?? '';
  cards.set(token, { type, lastFour, expiry, alias: `${number.slice(0, 6)}AAAAAA${lastFour}` });
  return { token, type, lastFour };
}

const digits = (text: unknown) => String(text ?? '').replace(/\D/g, '');

const page = async (name: string) => readFile(new URL(`./vault/${name}`, import.meta.url), 'utf8');

/** The page around the vault's card fields, for a frame of the app; `origin` is the app's own address. */
export async function hostedCardPage(origin: string): Promise<string> {
  return (await page('hosted-card.html')).replaceAll('{{vault}}', outsideOrigin(origin));
}

const serve = (name: string, type: string) => async () =>
  new Reply(200, await page(name), { 'content-type': type });

export const vaultRoutes: Routes = {
  'GET /vault/card-details': serve('card-details.html', 'text/html; charset=utf-8'),
  'GET /vault/fields.js': serve('fields.js', 'text/javascript'),
  'GET /vault/checkout.js': serve('checkout.js', 'text/javascript'),

  'POST /vault/cards': ({ body }) => {
    const number = digits(body.number);
    if (number.endsWith('0002')) return { response_text: 'DECLINED' };
    const expiry = digits(body.expiry);
    const { token, type, lastFour } = keep(number, expiry);
    return {
      response_text: 'APPROVAL',
      one_time_token: token,
      card_holder_name: body.name,
      masked_card_num: `XXXXXXXXXXXX${lastFour}`,
      card_expiry_date: expiry,
      card_type: type,
      aurusTransactionId: randomUUID(),
    };
  },
  'POST /vault/transactions': ({ body }) => {
    const { token, type } = keep(digits(body.number), '');
    return { transactionId: token, cardInfo: { brand: type, type: 'credit', country: 'US' } };
  },
};
