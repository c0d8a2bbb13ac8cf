/*
 * Tests two rules of PaymentsService: which payment is preselected, and which message a failure
 * puts into the global alert. The first group feeds the service through the local state or through
 * methods passed in; the second reads the alert back from the app's state.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideDialogs } from '../../testing/dialogs';
import { HeadlessApp } from '../../testing/headless-app';
import { PunchhGiftCard } from '../core/models/loyalty/loyalty';
import { PaymentCard, PaymentMethods } from '../core/models/payment/wallet';
import { provideTexts } from '../core/texts/provide-texts';
import { LocalAppStateActions } from '../state/local/local-app-state-actions';
import { PaymentsService } from './payments.service';

let app: HeadlessApp;
let payments: PaymentsService;

beforeEach(() => {
  app = new HeadlessApp([provideDialogs(), provideTexts()]);
  payments = TestBed.inject(PaymentsService);
});
afterEach(() => app.close());

describe('the preferred payment', () => {
  const plain = [{ uuid: 'first' }, { uuid: 'second' }];
  const marked = [{ uuid: 'first' }, { uuid: 'second', preferred: true }];
  const holding = (last_fetched_amount: unknown) => ({ uuid: 'glimmets', last_fetched_amount });

  // The order is stored value with money, a marked card, stored value without money, then the
  // first card. The record without a uuid is dropped before its balance of 5 is looked at, so the
  // first card wins.
  it.each([
    ['stored value with money', holding(12.5), marked, 'glimmets'],
    ['the marked card before a balance of "0.00"', holding('0.00'), marked, 'second'],
    ['empty stored value before an unmarked card', holding(0), plain, 'glimmets'],
    ['the first card beside a record without a uuid', { last_fetched_amount: 5 }, plain, 'first'],
    ['nothing in an empty wallet', null, [], undefined],
  ])('is %s', (_, glimmets, cards, uuid) => {
    const actions = TestBed.inject(LocalAppStateActions);
    actions.setGlimmetsInfo(glimmets && new PunchhGiftCard(glimmets));
    actions.setParCreditCards(cards.map((card) => new PaymentCard(card)));
    // The expected record carries the mark although the plain cards had none, because the choice
    // is written into the record itself. For the empty wallet the expectation is undefined.
    expect(payments.getUserPrefferedCard()).toEqual(
      uuid && expect.objectContaining({ uuid, preferred: true }),
    );
  });

  it('is marked in the given methods, so that the checkout starts with it', () => {
    const methods = new PaymentMethods({ cards: marked, giftCard: holding('12.50') });
    // The return value is ignored on purpose: the call marks methods.giftCard, and that mark
    // becomes isdefault below. The balance "12.50" comes out as the number 12.5, and the second
    // card keeps its own mark.
    payments.getUserPrefferedCard(methods);
    expect(payments.punchhGC2BillingSchemeAccount(methods.giftCard!)).toMatchObject({
      accountid: 'glimmets',
      isdefault: true,
      removable: false,
      balance: { success: true, balance: 12.5 },
    });
    expect(methods.cards![1].preferred).toBe(true);
  });
});

const refusal = (error: unknown) => new HttpErrorResponse({ status: 422, error });

// Only the first error of a refusal is shown. An empty errors list is still truthy, so it yields
// no text rather than the general message. The text of a plain Error, such as a file name, never
// reaches the guest.
it.each([
  [refusal({ errors: ['First', 'Second'] }), ['First']],
  [refusal({ errors: { base: ['Declined'] } }), ['Declined']],
  [refusal({ errors: [] }), []],
  [refusal(null), ['Sorry something is wrong, please try again later.']],
  [refusal('<html>'), ['Sorry something is wrong, please try again later.']],
  ['A text', ['A text']],
  [new HttpErrorResponse({ status: 0 }), ['Sorry something is wrong, please try again later.']],
  [new Error('chunk-A1.js'), ['Sorry something is wrong, please try again later.']],
])('alerts with the message of a failure (%#)', (failure, description) => {
  payments.handleErrorResponse(failure);
  expect(app.state.alertContent).toMatchObject({ title: "Sorry, Something's Wrong", description });
});
