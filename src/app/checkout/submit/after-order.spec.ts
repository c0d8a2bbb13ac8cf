/*
 * Pins down what follows an order: the text of the receipt and the events about its payment. One
 * basket with a single line serves both, and its name holds an ampersand and a tag to test the
 * escaping.
 */
import { Basket } from '../../core/models/basket/basket';
import { PaymentData } from '../../core/models/payment/payment';
import { cardEvents, paymentSelectedEvent } from './checkout-events';
import { composeReceipt } from './receipt';

const basket = new Basket({
  products: [{ productId: 7, name: 'Mac & <b>Cheese', quantity: 1, totalcost: 4.5 }],
  subtotal: 4.5,
  salestax: 0.5,
  total: 5,
});

describe('The receipt', () => {
  it('escapes names, and has no line for a tip of nothing', () => {
    expect(composeReceipt(basket)).toBe(
      ' <h2> This is the receipt </h2><br><span>Mac &#38; &#60;b&#62;Cheese: 4.5</span><br>' +
        '<h4>SubTotal: 4.5 </h4><br><h4>Tax: 0.5 </h4><br><h4>Total: 5 </h4>',
    );
  });

  // Null, unlike an empty text with headings, lets the caller skip the printer.
  it('is not printed without lines', () => expect(composeReceipt(new Basket({ products: [] }))).toBeNull());
});

describe('The events of a payment', () => {
  // `oloPay` outranks the provider's name. The last row saves its account but is no credit card,
  // so it yields no event.
  it.each([
    [{ billingmethod: 'creditcard' }, { oloPay: false, currentPCI: 'OLO_CHECKOUT_JS' }, ['Payment-OLO']],
    [{ billingmethod: 'creditcard' }, { oloPay: true }, ['OloPay']],
    [{ saveonfile: true }, { oloPay: false, currentPCI: 'PCI_PROXY' }, ['Payment-PCI', 'save_payment_info']],
    [{ billingmethod: 'storedvalue', saveonfile: true }, undefined, []],
  ])('name the card of %j, entered through %j', (entry, newCard, names) => {
    const events = cardEvents(new PaymentData({ billingaccounts: [entry] }), { paymentType: '', newCard });
    // The save event has no label and is known by its event_name.
    expect(events.map(({ label, event_name }) => label ?? event_name)).toEqual(names);
  });

  it('say "undefined" for what is missing or nothing', () => {
    // A spread copies data but no prototype methods, so the copy is made a Basket again. Its total
    // of 0 is falsy and reported like a missing one.
    expect(paymentSelectedEvent(new Basket({ ...basket, total: 0 }), 'giftcard').params).toMatchObject({
      location_id: 'undefined',
      ecommerce: {
        value: 'undefined',
        coupon: 'undefined',
        payment_type: 'giftcard',
        items: [{ item_id: 7 }],
      },
    });
  });
});
