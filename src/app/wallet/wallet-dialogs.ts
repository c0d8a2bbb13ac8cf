import type { Type } from '@angular/core';
import { loadPart } from '../core/load-part';

export interface WalletDialog {
  loadView: () => Promise<Type<unknown>>;
  cssClass: string;
  /** The part of a phone's screen that its sheet fills. */
  height: number;
}

function viewIn<Name extends string>(load: () => Promise<Record<NoInfer<Name>, Type<unknown>>>, name: Name) {
  return async () => (await loadPart(load))[name];
}

/** The wallet's dialogs, each loaded on first use. */
export const walletDialogs = {
  giftCard: {
    loadView: viewIn(() => import('./gift-card/add-glimmets.component'), 'AddGlimmetsComponent'),
    cssClass: 'add-glimmets',
    height: 0.75,
  },
  addCard: {
    loadView: viewIn(() => import('./add-card/add-scan-credit-card.component'), 'AddScanCreditCardComponent'),
    cssClass: 'add-scan-credit-card',
    height: 1,
  },
  deleteCard: {
    loadView: viewIn(() => import('./dialogs/delete-payment-card.component'), 'DeletePaymentCardComponent'),
    cssClass: 'delete-payment-card',
    height: 0.4,
  },
  fundingMethod: {
    loadView: viewIn(
      () => import('./funding/add-scan-payment-method.component'),
      'AddScanPaymentMethodComponent',
    ),
    cssClass: 'add-scan-payment-method-card',
    height: 0.4,
  },
  selectPayment: {
    loadView: viewIn(() => import('./selection/select-payment.component'), 'SelectPaymentComponent'),
    cssClass: 'select-payment',
    height: 1,
  },
  fund: {
    loadView: viewIn(() => import('./funding/fund-glimmets.component'), 'FundGlimmetsComponent'),
    cssClass: 'fund-glimmets',
    height: 1,
  },
  autoReload: {
    loadView: viewIn(() => import('./funding/auto-reload-glimmets.component'), 'AutoReloadGlimmetsComponent'),
    cssClass: 'auto-reload-glimmets',
    height: 1,
  },
} satisfies Record<string, WalletDialog>;
