import { Discount, DeliveryAddress, BasketChoice, BatchProduct, BatchChoice } from './basket/basket-parts';
import { SavedProduct, SavedProductChoice } from './menu/menu-parts';
import { toFixedNumber, toUSD } from './numbers';
import { CheckoutPaymentToken } from './payment/payment-parts';

describe('models', () => {
  it('keep their defaults without a record', () => {
    expect({ ...new Discount() }).toEqual({ description: null, amount: 0, type: null });
  });

  it('keep every key of the record, except those it tells them to ignore', () => {
    const raw = { amount: 5, campaign: 'summer' };
    expect({ ...new Discount(raw) }).toEqual({ description: null, type: null, ...raw });

    const discount = new Discount({ ...raw, ignore: ['campaign'] });
    expect(discount.amount).toBe(5);
    expect(Object.keys(discount)).toEqual(['description', 'amount', 'type']);
  });

  it('let a null of the backend replace a default', () => {
    expect(new DeliveryAddress({ isdefault: null }).isdefault).toBeNull();
  });

  it('convert nested records on a copy', () => {
    const raw = { productid: 1, choices: [{ choiceid: 2 }] };
    expect(new BatchProduct(raw).choices?.[0]).toBeInstanceOf(BatchChoice);
    expect(raw).toEqual({ productid: 1, choices: [{ choiceid: 2 }] });
  });

  it('convert choices of saved products at every level', () => {
    const choices = [{ name: 'a', choices: [{ name: 'b', choices: [{ name: 'c' }] }] }];
    const saved = new SavedProduct({ product: { choices } });
    const deepest = saved.product?.choices?.[0].choices?.[0].choices?.[0];
    expect(deepest).toBeInstanceOf(SavedProductChoice);
    expect(deepest?.name).toBe('c');
  });
});

it('a choice takes the id of its option, unless it has its own', () => {
  expect(new BasketChoice({ optionid: 7 }).choiceid).toBe(7);
  expect(new BasketChoice({ choiceid: 0, optionid: 7 }).choiceid).toBe(0);
});

it('a card token lasts just under two hours from its arrival', () => {
  vi.useFakeTimers({ now: new Date('2024-06-01T10:00:00Z') });
  const token = new CheckoutPaymentToken({ accesstoken: 'a', createdAt: '2020-01-01T00:00:00Z' });
  expect(token.isValid()).toBe(true);
  vi.setSystemTime(new Date('2024-06-01T11:59:59Z'));
  expect(token.isValid()).toBe(true);
  vi.setSystemTime(new Date('2024-06-01T12:00:00Z'));
  expect(token.isValid()).toBe(false);
  vi.useRealTimers();
});

describe('rounding', () => {
  it.each([
    [0.125, 0.13],
    [-0.125, -0.12],
    [2.675, 2.68],
    [1.005, 1],
    [10 / 3, 3.33],
  ])('%d is %d dollars', (amount, dollars) => expect(toUSD(amount)).toBe(dollars));

  it('counts digits in the given base, or in tens', () => {
    expect(toFixedNumber(2.6, 1, 2)).toBe(2.5);
    expect(toFixedNumber(2.66, 1, 0)).toBe(2.7);
  });
});
