/*
 * Tries the gift card dialog in both of its modes, and the wording of refusals without any dialog.
 * The tests share `app`, `payments` and `heading`; each block sets the heading that `enter` waits
 * for, so that must happen before a card is typed. Checking a balance needs a basket in the store,
 * moving the money a guest who is signed in. Answers are held, lost or cut off to reach the
 * moments in which the outcome isn't known yet.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { fill, submit, textsOf } from '../../../testing/forms';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { provideTexts } from '../../core/texts/provide-texts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { PaymentsService } from '../payments.service';
import { describeGiftCardFailure } from './gift-card-failure';

let app: HeadlessApp;
let payments: PaymentsService;
let heading: string;

/**
 * Puts eight random digits between '6006' and the ending, which stands for the balance in cents:
 * '2500' makes a card worth 25 and '0000' an empty one. The padding keeps the length when the
 * random number is short, so 0.5 gives '50000000'.
 */
const newCard = (cents: string) => `6006${String(Math.random()).padEnd(10, '0').slice(2, 10)}${cents}`;
const expectNotice = (text: string) => expect.poll(() => textsOf('.notice')).toEqual([text]);
/**
 * Ionic rejects when no dialog is open. Many tests have closed theirs by the time `afterEach`
 * runs, so that rejection is swallowed.
 */
const close = () =>
  TestBed.inject(ModalController)
    .dismiss()
    .catch(() => false);

async function enter(number: string, pin = '1234') {
  // The dialog opens asynchronously, and its fields can't be filled before it is there.
  await expect.poll(() => textsOf('h2')).toEqual([heading]);
  fill('gift-card-number', number);
  fill('gift-card-pin', pin);
  submit();
}

beforeEach(() => {
  app = new HeadlessApp([provideDialogs(), provideTexts()]);
  payments = TestBed.inject(PaymentsService);
});
afterEach(async () => {
  await close();
  app.close();
});

describe('checking a balance', () => {
  beforeEach(async () => {
    heading = 'Add Gift Card';
    const basket = await TestBed.inject(OloOrderingService).createBasket(allModes);
    TestBed.inject(RootStore).dispatch('SET_BASKET', basket);
  });

  it('stays open for a card that cannot pay, and closes with one that can', async () => {
    // The first card counts as paying for the basket already, the second is the one that gets
    // accepted in the end.
    const [entered, number] = [newCard('1000'), newCard('2500')];
    const closing = payments.giftCardModal(null, false, [entered]);
    // The number is right and only the PIN is wrong, so the same number can succeed further down
    // with the default PIN.
    await enter(number, '9');
    expect(textsOf('form p')[0]).toMatch(/^Your gift card pays for this order/);
    await expectNotice('Invalid card number and/or PIN code.');
    await enter(newCard('0000'));
    await expectNotice('Gift card has been fully redeemed.');
    // The blank is taken out before the numbers are compared, so this still counts as the card
    // entered before.
    await enter(entered.replace('6006', '6006 '));
    await expectNotice('Gift card has already been entered.');
    await enter(number);
    expect((await closing).data).toMatchObject({
      card_number: number,
      epin: '1234',
      last_fetched_amount: 25,
    });
  });

  // The two calls fail in different places: without billing schemes no gift card scheme is found,
  // while a lost balance request is caught as a failure. Both must lead to the same notice.
  it.each([/billingschemes$/, /retrievebalance/])('says so when %s gets no answer', async (call) => {
    app.backend.disconnect(call);
    void payments.giftCardModal();
    await enter(newCard('2500'));
    await expectNotice('Sorry something is wrong, please try again later.');
  });
});

describe('moving the money', () => {
  beforeEach(() => {
    heading = 'Fund with Gift Card';
    return app.signIn();
  });

  it('sends a double press once, and stays open when nobody knows whether the money has moved', async () => {
    await TestBed.inject(LocalAppStateActions).getPaymentMethods();
    app.backend.loseAnswers(/merge/);
    // With the wallet out of reach as well, nothing can tell whether the merge went through, so
    // the dialog must not close.
    app.backend.disconnect(/payment_methods/);
    const closing = payments.giftCardModal(null, true);
    await enter(newCard('2500'));
    // This press comes while the first merge is still running, and must not add a second one to
    // the count below.
    submit();
    await expectNotice('Sorry something is wrong, please try again later.');
    expect(app.backend.sent.filter((call) => call.includes('merge'))).toHaveLength(1);

    app.backend.recover();
    // The number and PIN are still in the form, so the guest can try again without typing.
    submit();
    expect((await closing).data).toMatchObject({ last_fetched_amount: 43.4 });
  });

  it('alerts of a refusal that arrives after the dialog was closed', async () => {
    const release = app.backend.hold(/merge/);
    void payments.giftCardModal(null, true);
    await enter(newCard('0000'));
    // The merge is still held here. Its refusal finds no dialog to appear in and has to become an
    // alert.
    await close();
    release();
    await expect
      .poll(() => app.state.alertContent?.description)
      .toEqual(['This gift card has no balance left.']);
  });

  it('hands the card of one guest to no other', async () => {
    const release = app.backend.hold(/merge/);
    const closing = payments.giftCardModal(null, true);
    await enter(newCard('2500'));
    // Another guest signs in while the merge waits. The answer belongs to the guest before, so the
    // dialog must close without a card.
    await app.signIn();
    release();
    expect((await closing).data).toBeUndefined();
  });
});

// The errors stand either at the top of the body or under `error`, and both shapes must be
// understood. Known texts turn into a key, another one such as 'Locked' is passed on word for
// word, and an empty body asks to try later.
it.each([
  [
    { errors: { base: ['Card no or epin is not valid.'] } },
    { key: expect.stringContaining('wrong_number_or_pin') },
  ],
  [
    { error: { errors: { base: ['Gift Card not found.'] } } },
    { key: expect.stringContaining('restart_app') },
  ],
  [{ errors: ['Locked'] }, { text: 'Locked' }],
  [{}, { key: expect.stringContaining('try_later') }],
])('describes the refusal %j, whatever its status text', (error, description) => {
  const failure = new HttpErrorResponse({ status: 422, statusText: 'Unknown Error', error });
  expect(describeGiftCardFailure(failure)).toEqual(description);
});
