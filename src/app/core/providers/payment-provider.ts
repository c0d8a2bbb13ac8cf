import type { ElementRef } from '@angular/core';
import type { Basket } from '../models/basket/basket';
import type { WalletType } from '../models/enums';

/** A card as the guest typed it. On the web the values are empty, since the tokenizer's own fields hold them. */
export interface TypedCard {
  cardNumber?: string;
  ccv?: string;
  /** "MM/YY". */
  expiry?: string;
}

/** A tokenized card. */
export interface CardPaymentMethod {
  /** "payment_method" when the card was accepted. */
  object: string;
  /** The token that pays the order. */
  id: string;
  card: { exp_year: number; exp_month: number; last4: string; brand: string };
}

/** What a wallet service needs of the checkout component that started the payment. */
export interface PaymentComponent {
  /** `amount` is the wallet's share of the total, in dollars. */
  paymentForm: { value: { amount?: number | string | null } };
}

/** The payer's contact data, as the guest entered it in the wallet. */
export interface WalletContact {
  firstname?: string;
  lastname?: string;
  emailaddress?: string;
  contactnumber?: string;
  zip?: string;
}

/** A payment that the guest has authorised in the wallet. The app passes it on to the backend. */
export interface WalletToken {
  /** Base64 text from the phone's wallet, a record from the browser's. */
  paymentData: string | object;
}

/** Places the order with the wallet's token. A rejection fails the wallet's sheet. */
export type PaymentSubmitHandler = (token: WalletToken, contact: WalletContact) => Promise<unknown>;

/** The elements in which a wallet draws its button. */
export type ButtonHolders = Iterable<ElementRef<HTMLElement>>;

/** A wallet that charges the guest before the order is placed. */
export interface WalletPaymentService {
  initialize(page: object): Promise<void>;
  setPaymentComponent(component: PaymentComponent): void;
  triggerPrepaid(wallet: WalletType): void;
  isAvailable(basket?: Basket): boolean;
  checkout(basket: Basket, component: PaymentComponent, submit: PaymentSubmitHandler): Promise<void>;
}

export interface GooglePayService {
  setUpGooglePay(holders: ButtonHolders, onClick: () => void, options?: object): void;
  checkout(basket: Basket, component: PaymentComponent, submit: PaymentSubmitHandler): Promise<void>;
}
