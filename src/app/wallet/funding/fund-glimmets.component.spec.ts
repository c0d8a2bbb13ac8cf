/*
 * Opens the funding dialogs in a headless app, works them through the DOM and checks what they
 * close with, which alert appears and which requests the test backend has recorded. Each test gets
 * a new app that is closed afterwards. The first tests go through the payments service with a card
 * that has just been saved, the last one through the whole flow of a guest who has a stored-value
 * card.
 */
import { TestBed } from '@angular/core/testing';
import { provideDialogs } from '../../../testing/dialogs';
import { textsOf } from '../../../testing/forms';
import { HeadlessApp } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import { PaymentCard } from '../../core/models/payment/wallet';
import { provideTexts } from '../../core/texts/provide-texts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { PaymentsService } from '../payments.service';
import { FundingFlow } from './funding-flow';

let app: HeadlessApp;

/** Opens the dialog for a card that has just been saved, continues with that amount and gives the result. */
async function continueWith(amount: string | null) {
  const card = new PaymentCard({ uuid: 'new' });
  const closing = TestBed.inject(PaymentsService).fundGlimmetsWithCreditDebitModal(null, card);
  const amounts = ['Skip', '$15', '$25', '$50', '$75'];
  await expect.poll(() => textsOf('.pills label')).toEqual(amounts);
  // The inputs stand in the order of the labels, so '$25' at index 2 clicks the third one. With
  // null nothing is chosen before the button is pressed.
  if (amount) document.querySelectorAll('input')[amounts.indexOf(amount)].click();
  document.querySelector<HTMLElement>('footer button')!.click();
  return (await closing).data;
}

beforeEach(() => {
  app = new HeadlessApp([provideDialogs(), provideTexts()]);
});
afterEach(() => app.close());

it.each(['Skip', null])('charges nothing for the amount %s', async (amount) => {
  expect(await continueWith(amount)).toBeUndefined();
  expect(app.backend.sent).toEqual([]);
});

it('warns that the charge may have gone through when the server fails', async () => {
  app.backend.refuse(/purchase/, 'Bad gateway', 0, 502);
  TestBed.inject(PaymentsService).handleErrorResponse(await continueWith('$25'));
  expect(app.state.alertContent?.description).toEqual([expect.stringContaining('may have gone through')]);
});

it('reloads the stored-value card that the guest has, and buys no other', async () => {
  await signInAs(`ann+${crypto.randomUUID()}`);
  const wallet = await TestBed.inject(LocalAppStateActions).getPaymentMethods();
  const { uuid } = wallet!.giftCard!;
  const funding = TestBed.inject(FundingFlow).fundGlimmets(uuid);
  // Each step brings up what the next one needs, so every selector is polled until it matches
  // before its first match is clicked. The button counts only once it is enabled.
  for (const choice of ['.choice', '.payment-method-card', '.pills input', 'footer button:enabled']) {
    await expect.poll(() => textsOf(choice)).not.toEqual([]);
    document.querySelector<HTMLElement>(choice)!.click();
  }
  expect(await funding).toMatchObject({ uuid, last_fetched_amount: 33.4 });
  expect(app.backend.sent.at(-1)).toBe(`POST /punchhv2/gift_cards/${uuid}/reload`);
});
