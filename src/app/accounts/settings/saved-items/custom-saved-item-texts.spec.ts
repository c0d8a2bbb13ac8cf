/*
 * Pins the exact markup that describes a billing account or an address before it is removed.
 */
import { SavedDeliveryAddress } from '../../../core/models/account/saved-address';
import { SavedBillingAccount } from '../../../core/models/payment/payment';
import { getAddressDescription, getBillingAccountDescription } from './custom-saved-item-texts';

describe('The question before a removal', () => {
  // Without a card type, the label passed as second argument stands in. The second line appears
  // only with an expiration or a balance.
  it.each([
    [{ cardtype: 'Visa', expiration: '2030-01' }, 'Visa XXXX-XXXX-4417<br>exp. 2030-01'],
    [{ cardtype: 'Visa' }, 'Visa XXXX-XXXX-4417'],
    [{ balance: { balance: 12.5 } }, 'Gift Card XXXX-XXXX-4417<br> Balance: $12.5'],
    [{}, 'Gift Card XXXX-XXXX-4417'],
  ])('describes the account %j', (fields, markup) => {
    const account = new SavedBillingAccount({ cardsuffix: '4417', ...fields });
    expect(getBillingAccountDescription(account, 'Gift Card')).toBe(markup);
  });

  it('shows an address as text, whatever it holds', () => {
    const address = new SavedDeliveryAddress({
      streetaddress: '1 Elm <rear>',
      city: 'Chicago',
      zipcode: '60657',
    });
    // The opening bracket from the data is escaped, so it can't start a tag; the line break is the
    // function's own.
    expect(getAddressDescription(address)).toBe('1 Elm &lt;rear><br>Chicago, 60657');
  });
});
