/*
 * Checks the payment models and the saved delivery address through plain records: which id wins,
 * which class each nested part gets, which defaults are filled in, and what the results look like
 * when sent or compared. No state is shared between the tests except the constant `home` record,
 * which they spread rather than change.
 */
import { BillingAccount, BillingScheme, PaymentData, PaymentEntry, SavedBillingAccount } from './payment';
import { BillingField, GiftCardBalance, SavedAccountBalance } from './payment-parts';
import { SavedDeliveryAddress } from '../account/saved-address';

describe('paying', () => {
  // The text form wins over the number because 12 has lost the leading zeros of "0012"; with
  // neither, the id is null.
  it.each([
    [{ accountid: 12, accountidstring: '0012' }, '0012'],
    [{ accountid: 12 }, 12],
    [{}, null],
  ])('names the account %o by %s', (raw, id) => {
    expect(new BillingAccount(raw).accountid).toBe(id);
    expect(new SavedBillingAccount(raw).accountid).toBe(id);
  });

  it('builds the parts of ways to pay', () => {
    // The same `balance` key becomes a different class by its owner: a gift card balance under a
    // scheme's account, a saved account balance further down.
    const scheme = new BillingScheme({ fields: [{ name: 'pin' }], accounts: [{ balance: { balance: 5 } }] });
    expect(scheme.fields[0]).toBeInstanceOf(BillingField);
    expect(scheme.accounts[0].balance).toBeInstanceOf(GiftCardBalance);
    expect(scheme.accounts[0].removable).toBe(true);
    expect(new SavedBillingAccount({ balance: {} }).balance).toBeInstanceOf(SavedAccountBalance);
  });

  it('sends an order with its keys in the order that the backend expects, added ones last', () => {
    const body = new PaymentData({ zenmur: 1, reference: 'r', billingaccounts: [{ amount: 5, token: 't' }] });
    expect(body.billingaccounts[0]).toBeInstanceOf(PaymentEntry);
    const sent = JSON.parse(JSON.stringify(body));
    // Joined names are compared because `toMatchObject` ignores key order. `zenmur` comes first in
    // the input, yet must end up last.
    expect(Object.keys(sent).join()).toBe(
      'firstname,lastname,emailaddress,contactnumber,reference,orderref,usertype,billingaccounts,saveonfile,' +
        'authtoken,guestoptin,token,billingmethod,billingschemeid,cardtype,cardlastfour,expiryyear,expirymonth,' +
        'zip,zenmur',
    );
    // Neither value was passed in, so both are defaults of the model, as is the entry's
    // `creditcard` below.
    expect(sent).toMatchObject({ usertype: 'guest', orderref: '' });
    expect(sent.billingaccounts[0]).toMatchObject({ billingmethod: 'creditcard', amount: 5, token: 't' });
  });
});

describe('saved addresses', () => {
  const home = {
    id: 3,
    streetaddress: '1 Main St',
    city: 'Austin',
    zipcode: '78701',
    latitude: 30,
    state: 'TX',
  };

  it('are the same door whatever state or phone number says', () => {
    const address = new SavedDeliveryAddress(home);
    // The building does count, as the next line shows.
    expect(address.equals(new SavedDeliveryAddress({ ...home, state: null, phonenumber: '1' }))).toBe(true);
    expect(address.equals(new SavedDeliveryAddress({ ...home, building: 'B' }))).toBe(false);
  });

  it('become a delivery address and a search text', () => {
    const address = new SavedDeliveryAddress(home);
    // The state is not carried over: "TX" in the saved address becomes null in the delivery
    // address.
    expect(address.toDeliveryAddress()).toMatchObject({ id: 3, city: 'Austin', latitude: 30, state: null });
    expect(address.toGeocodeQuery()).toBe('1 Main St, Austin, TX, 78701');
    // An empty state is left out together with its separator, so no double comma appears.
    expect(new SavedDeliveryAddress({ ...home, state: '' }).toGeocodeQuery()).toBe(
      '1 Main St, Austin, 78701',
    );
  });
});
