/*
 * Checks that a vault card turns into a checkout account: type code in capitals, month and year
 * joined to "0527", empty balance filled with defaults.
 */
import { PaymentCard } from './wallet';

it('a saved card is a billing account of the checkout', () => {
  const card_details = { card_type: 'vic', cc_4: '1234', expiry_month: '05', expiry_year: '27' };
  const account = new PaymentCard({ uuid: 'u1', card_details }).convertToBillingSchemeAccount();
  expect(account).toMatchObject({
    accountid: 'u1',
    description: 'Credit Card VIC x-1234',
    expiration: '0527',
    isdefault: false,
    removable: false,
    balance: { success: false, balance: 0, message: '' },
  });
});
