/*
 * Checks the card form's validity and the payment fields read from it, which are filled in even
 * when the form is invalid.
 */
import { cardFields, createCardForm } from './card-form';

describe("a new card's form", () => {
  it.each([
    ['60657', true, 'US'],
    ['K1A-0B1', true, 'CA'],
    ['k1a0b1', true, 'CA'],
    ['6065', false, 'US'],
    ['60657-1234', false, 'US'],
    ['', false, ''],
  ])('reads the postal code "%s"', (zip, isValid, country) => {
    const form = createCardForm({ expiry: true, fullAddress: false });
    // "0839" reads as month 8 and year 2000 + 39.
    form.patchValue({ zip, expiration: '0839' });

    expect(form.valid).toBe(isValid);
    // The country hangs on letters alone: "60657-1234" is refused yet still gives US.
    expect(cardFields(form)).toMatchObject({ country, expirymonth: 8, expiryyear: 2039 });
  });

  it('takes no markup in a billing address', () => {
    const form = createCardForm({ expiry: true, fullAddress: true });
    form.patchValue({
      zip: '60657',
      expiration: '0839',
      streetaddress: '1 Elm St',
      city: 'Chicago',
      state: 'IL',
    });
    expect(form.valid).toBe(true);

    form.patchValue({ city: '<b>' });
    expect(form.valid).toBe(false);
  });
});
