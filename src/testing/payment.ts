import type { Basket } from '../app/core/models/basket/basket';
import { PaymentData, PaymentEntry } from '../app/core/models/payment/payment';

/** Pays a whole basket by card. */
export const paymentFor = ({ total: amount }: Pick<Basket, 'total'>) =>
  new PaymentData({
    firstname: 'Gil',
    lastname: 'Okafor',
    emailaddress: 'gil@vellani.example',
    contactnumber: '3125550188',
    billingaccounts: [new PaymentEntry({ cardnumber: '4111111111111111', amount })],
  });
