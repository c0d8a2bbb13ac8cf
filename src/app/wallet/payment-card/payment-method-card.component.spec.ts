/*
 * Tests the payment card on its own and together with the real wallet dialogs. show() mounts it
 * and records its two outputs, walletOf() signs in a named test guest and reads that guest's
 * payments, and press() walks through the dialogs by the words on their controls. A test that
 * needs a guest's wallet must call walletOf() before show().
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideDialogs } from '../../../testing/dialogs';
import { textsOf } from '../../../testing/forms';
import { HeadlessApp } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { PaymentCard, PaymentCardDisplayMode } from '../../core/models/payment/wallet';
import { provideTexts } from '../../core/texts/provide-texts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import type { WalletPayment } from '../payment-rules';
import { PaymentsService } from '../payments.service';
import { PaymentMethodCardComponent } from './payment-method-card.component';

let app: HeadlessApp;

/**
 * Both spies subscribe before anything is pressed, so their call counts include every emission.
 */
function show(payment: WalletPayment, displayMode = PaymentCardDisplayMode.default) {
  const { componentRef, componentInstance } = TestBed.createComponent(PaymentMethodCardComponent);
  componentRef.setInput('payment', payment);
  componentRef.setInput('displayMode', displayMode);
  const [selected, funded] = [vi.fn(), vi.fn()];
  componentInstance.paymentSelected.subscribe(selected);
  componentInstance.glimmetsFunded.subscribe(funded);
  return { selected, funded };
}

/** Waits for a control whose text or label holds these words, and clicks it. */
async function press(words: string, within = 'dialog-frame:last-of-type') {
  // While no control matches, the click on undefined throws and waitFor tries again, with a tick
  // each time to render pending changes. An aria-label takes precedence over the text, and the
  // first match is clicked.
  await vi.waitFor(() => {
    TestBed.tick();
    const controls = [...document.querySelectorAll<HTMLElement>(`${within} :is(button, label)`)];
    controls
      .find((control) => (control.getAttribute('aria-label') ?? control.textContent).includes(words))!
      .click();
  });
}

async function walletOf(name: string) {
  // The random suffix gives each call its own sign-in name, so tests for the same guest don't
  // share one.
  await signInAs(`${name}+${crypto.randomUUID()}`);
  const { cards, giftCard } = (await TestBed.inject(LocalAppStateActions).getPaymentMethods())!;
  return { cards: cards!, giftCard: giftCard! };
}

beforeEach(() => {
  app = new HeadlessApp([provideDialogs(), provideTexts(), provideRouter([])]);
});
afterEach(() => app.close());

// The text pair shows that amounts are compared as numbers: 9 is below 10, though "9.00" sorts
// after "10.00". Equal amounts are not low. A null balance must not count as 0, which would be
// below 10.
it.each([
  [4.5, 10, true],
  ['9.00', '10.00', true],
  [10, 10, false],
  [4.5, undefined, false],
  [null, 10, false],
])('tells whether a balance of %j under a threshold of %j is low', (balance, threshold, isLow) => {
  show(new PunchhGiftCard({ last_fetched_amount: balance, gc_user_auto_reload_threshold_amount: threshold }));
  expect(textsOf('.payment-method-card__alert')).toHaveLength(isLow ? 1 : 0);
});

// "JCB Card" is a key of the name map; "JCB" is not, so its name is empty and only the masked
// digits remain.
it.each([
  ['JCB Card', 'JCB**** **** **** 1234'],
  ['JCB', '**** **** **** 1234'],
])('names a card of the type "%s"', (card_type, line) => {
  show(new PaymentCard({ card_details: { card_type, cc_4: '1234' } }));
  expect(textsOf('.choice__line:last-child')).toEqual([line]);
});

it('funds a low balance, shows the new one and tells its host', async () => {
  const { funded } = show((await walletOf('noah')).giftCard, PaymentCardDisplayMode.selection);
  await press('Add Funds', '.payment-method-card__alert');
  await press('Credit/Debit Card');
  await press('Visa');
  await press('$50');
  await press('Add Funds');
  // The $50 chosen above comes on top of a balance of $4.50.
  await expect.poll(() => textsOf('.glimmets-amount')).toEqual(['$54.50']);
  expect(funded).toHaveBeenCalledExactlyOnceWith(TestBed.inject(PaymentsService).glimmets());
  expect(textsOf('.payment-method-card__alert')).toEqual([]);
});

it('changes its payment only with "Continue", and never to stored value of "0.00"', async () => {
  const { cards, giftCard } = await walletOf('ann');
  const { selected } = show(cards[0], PaymentCardDisplayMode.modalControl);
  await press('Visa', 'body');
  await press('Mastercard');
  // Closing leaves no data, so the component neither changes what it shows nor emits. That is why
  // "Visa" can be pressed on the control again below.
  await press('Close dialog');

  // The list's own read would bring the money back.
  vi.spyOn(TestBed.inject(LocalAppStateActions), 'getPaymentMethods').mockResolvedValue(null);
  // The text "0.00" is truthy, so a plain check of the field would take it for money. Pressing
  // "Glimmets" below must leave Mastercard chosen.
  TestBed.inject(LocalAppStateActions).setGlimmetsInfo(
    new PunchhGiftCard({ ...giftCard, last_fetched_amount: '0.00' }),
  );
  await new Promise((settled) => setTimeout(settled));
  await press('Visa', 'body');
  await press('Mastercard');
  await press('Glimmets');
  await press('Continue');
  await expect.poll(() => textsOf('.modal-control').join()).toContain('Mastercard');
  // One call proves that the first, closed dialog emitted nothing. In modalControl mode the output
  // carries the whole closing, hence the data wrapper.
  expect(selected).toHaveBeenCalledExactlyOnceWith({
    data: expect.objectContaining({ uuid: cards[1].uuid }),
  });
});
