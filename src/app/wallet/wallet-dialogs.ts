/*
 * Maps a key for each wallet dialog to what is needed to show it: a loader for its component, a
 * CSS class and a sheet height. The import runs inside the loader, so listing a dialog here
 * doesn't pull its code in. The closing "satisfies" checks the entries' shape while keeping the
 * exact keys known to callers.
 */
import type { Type } from '@angular/core';
import { lazyView } from '../core/load-part';

export interface WalletDialog {
  /**
   * The string given to lazyView names the export to take from the imported module, so renaming a
   * component means changing it here too.
   */
  loadView: () => Promise<Type<unknown>>;
  cssClass: string;
  /** The part of a phone's screen that its sheet fills. */
  height: number;
}

/** The wallet's dialogs, each loaded on first use. */
export const walletDialogs = {
  giftCard: {
    loadView: lazyView(() => import('./gift-card/add-glimmets.component'), 'AddGlimmetsComponent'),
    cssClass: 'add-glimmets',
    height: 0.75,
  },
  addCard: {
    loadView: lazyView(
      () => import('./add-card/add-scan-credit-card.component'),
      'AddScanCreditCardComponent',
    ),
    cssClass: 'add-scan-credit-card',
    height: 1,
  },
  deleteCard: {
    loadView: lazyView(() => import('./dialogs/delete-payment-card.component'), 'DeletePaymentCardComponent'),
    cssClass: 'delete-payment-card',
    height: 0.4,
  },
  fundingMethod: {
    loadView: lazyView(
      () => import('./funding/add-scan-payment-method.component'),
      'AddScanPaymentMethodComponent',
    ),
    cssClass: 'add-scan-payment-method-card',
    height: 0.4,
  },
  selectPayment: {
    loadView: lazyView(() => import('./selection/select-payment.component'), 'SelectPaymentComponent'),
    cssClass: 'select-payment',
    height: 1,
  },
  fund: {
    loadView: lazyView(() => import('./funding/fund-glimmets.component'), 'FundGlimmetsComponent'),
    cssClass: 'fund-glimmets',
    height: 1,
  },
  autoReload: {
    loadView: lazyView(
      () => import('./funding/auto-reload-glimmets.component'),
      'AutoReloadGlimmetsComponent',
    ),
    cssClass: 'auto-reload-glimmets',
    height: 1,
  },
} satisfies Record<string, WalletDialog>;
