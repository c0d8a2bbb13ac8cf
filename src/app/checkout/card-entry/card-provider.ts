import type { PaymentEntry } from '../../core/models/payment/payment';
import type { CardFieldLook } from './card-field-look';

export type ProviderName = 'PCI_PROXY' | 'OLO_CHECKOUT_JS';

/** The elements in which an outside script draws the card's number and CVV, and how these shall look. */
export interface CardFields {
  cardHostId: string;
  cvvHostId: string;
  look: CardFieldLook;
}

/** What the app's own fields hold of a new card. */
export interface CardFormValues {
  /** Whether expiry and address are complete. */
  isValid: boolean;
  cardNumber?: string | null;
  cvv?: string | null;
  /** Four digits: month, then year. */
  expiration?: string | null;
}

/** What stands for the card in the order's payment. */
export type CardPaymentFields = Partial<PaymentEntry>;

/** A way to take a card without the app seeing its number. */
export interface CardProvider {
  tokenize(form: CardFormValues): Promise<CardPaymentFields>;
}

/** The card vault refused what was typed into these fields. */
export class InvalidCardFields extends Error {
  constructor(readonly fields: string[]) {
    super();
  }
}

/** A check fails with `false` where the form's own fields say why. */
export function requireValid(form: CardFormValues): void {
  if (!form.isValid) throw false;
}
