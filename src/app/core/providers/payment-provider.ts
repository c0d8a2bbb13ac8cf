import type { ElementRef } from '@angular/core';
import type { Basket } from '../models/basket/basket';
import type { WalletType } from '../models/enums';
import type { BillingScheme } from '../models/payment/payment';
import type { GuestContact } from '../models/payment/payment-parts';

/** A card as the guest typed it. On the web the values are empty, since the tokenizer's own fields hold them. */
export interface CardEntry {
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
  billingScheme?: BillingScheme | null;
}

/** Places the order with the wallet's token, which is opaque to the app. A rejection fails the wallet's sheet. */
export type PaymentSubmitHandler = (token: unknown, contact: GuestContact) => Promise<unknown>;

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
