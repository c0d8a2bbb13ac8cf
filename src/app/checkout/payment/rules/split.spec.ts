/*
 * Checks the split and the selection with literal payers that hold a type and a balance function.
 * The split cases pass a list, a total and a tip to splitPayments and compare the shares in list
 * order. The selection cases give selectionWith a chosen payer and the current ones, and ask
 * isShutOut about each payer in turn.
 */
import { PaymentType } from '../../../core/models/enums';
import { isShutOut, selectionWith } from './selection';
import { type Payer, splitPayments } from './split';

const other = (type: PaymentType): Payer => ({ type, balance: () => null });
const gift = (balance: number | null): Payer => ({ type: PaymentType.GiftCard, balance: () => balance });
const card = other(PaymentType.CreditCard);
/**
 * Same type as `card` but another object: toEqual compares functions by identity, so each payer's
 * own `balance` tells the two apart.
 */
const secondCard = other(PaymentType.CreditCard);
const inStore = other(PaymentType.PayInStore);
const wallet = other(PaymentType.External);

// Each expected text is amount/tip. In the first case gift(8) pays 8/5 and leaves 22/0, gift(12)
// pays 12/0, and the card gets the last 10/0.
describe('the split of an order', () => {
  // prettier-ignore
  it.each([
    ['the smallest balance pays first', [gift(12), card, gift(8)], 30, 5, ['12/0', '10/0', '8/5']],
    ['a tip share is measured against the whole balance', [gift(3), card], 30, 5, ['3/3', '27/2']],
    ['equal balances pay in list order', [gift(20), gift(20)], 30, 0, ['20/0', '10/0']],
    ['a card that is not needed pays nothing', [gift(50), gift(40)], 30, 5, ['0/0', '30/5']],
    ['cents add up', [gift(0.1), gift(0.2), card], 1.1, 0.3, ['0.1/0.1', '0.2/0.2', '0.8/0']],
    ['no fraction of a cent is left over', [gift(18.4), card], 38.7, 0, ['18.4/0', '20.3/0']],
    ['an unchecked gift card has no share', [gift(null), card], 30, 5, [undefined, '30/5']],
    ['without a card the rest is paid in the store', [gift(8), inStore], 30, 0, ['8/0', '22/0']],
    ['a wallet pays the total', [wallet], 30, 5, ['30/0']],
  ])('%s', (_, selected, total, tip, expected) => {
    const shares = splitPayments(selected, { total, tip });
    // The map is filled by ascending balance, so the shares are read back in list order. A payer
    // without a share stays undefined.
    const written = selected.map((payer) => shares.get(payer)).map((s) => s && `${s.amount}/${s.tipportion}`);
    expect(written).toEqual(expected);
  });
});

describe('the selection of payments', () => {
  const [small, large] = [gift(10), gift(30)];

  it.each([
    ['a card replaces another and joins gift cards', card, [secondCard, small], [small, card]],
    ['a card replaces gift cards that cover the order', card, [large], [card]],
    ['a gift card joins a card', small, [card], [card, small]],
    ['a gift card replaces paying in the store', small, [inStore], [small]],
    ['a gift card replaces a wallet', small, [wallet], [small]],
    ['paying in the store stands alone', inStore, [card, small], [inStore]],
    ['a wallet stands alone', wallet, [card, small], [wallet]],
  ])('%s', (_, chosen, selected, expected) => {
    expect(selectionWith(chosen, selected, { total: 30, allowsSplit: true })).toEqual(expected);
  });

  it('keeps one method where the restaurant takes no split', () => {
    expect(selectionWith(small, [card], { total: 30, allowsSplit: false })).toEqual([small]);
  });

  it('shuts out all but paying in the store while gift cards cover the total', () => {
    const shutOut = (selected: Payer[], total: number) =>
      [card, small, large, inStore].filter((payer) => isShutOut(payer, selected, total));

    // The selected card stays available so that it can be deselected. One cent more than its 30
    // opens everything again.
    expect(shutOut([large], 30)).toEqual([card, small]);
    expect(shutOut([large], 30.01)).toEqual([]);
    expect(shutOut([], 0)).toEqual([card, small, large]);
  });
});
