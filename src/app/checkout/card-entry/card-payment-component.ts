/*
 * Exchanges a typed card for a payment token through `NoopPaymentProvider` and maps the reply to
 * the fields of the order's payment. `start` and `tokenize` are separate steps: `tokenize` neither
 * starts the provider nor waits for it.
 */
import { NoopPaymentProvider } from '../../core/providers/noop-payment';
import type { TypedCard } from '../../core/providers/payment-provider';
import { environment } from '../../core/settings/environment';
import {
  type CardFormValues,
  type CardPaymentFields,
  type CardProvider,
  requireValid,
} from './card-provider';

/** The card-payment component of the setting `olopay`, which exchanges a card for a payment token. */
export class CardPaymentComponent implements CardProvider {
  private started?: Promise<unknown>;

  start(): Promise<unknown> {
    // Every later call shares the first promise, whatever its outcome.
    return (this.started ??= NoopPaymentProvider.initialize({ env: environment.olopayEnv }));
  }

  async tokenize(form: CardFormValues): Promise<CardPaymentFields> {
    requireValid(form);
    const method = await NoopPaymentProvider.getPaymentMethod(typedCardOf(form));
    // Any other reply is thrown as it came, so callers catch the provider's own object.
    if (method.object !== 'payment_method') throw method;
    const { exp_year, exp_month, last4, brand } = method.card;
    return {
      billingmethod: 'creditcardtoken',
      token: method.id,
      expiryyear: exp_year,
      expirymonth: exp_month,
      cardlastfour: last4,
      cardtype: brand,
    };
  }
}

/** On the web the component's own fields hold the card. */
function typedCardOf({ cardNumber, cvv, expiration }: CardFormValues): TypedCard {
  if (!environment.isMobileApp) return { cardNumber: '', ccv: '', expiry: '' };
  // The slash goes in after two leading digits: "1227" becomes "12/27", while "1" stays as it is.
  return { cardNumber: cardNumber ?? '', ccv: cvv ?? '', expiry: (expiration ?? '').replace(/^\d\d/, '$&/') };
}
