import type { CardInfo } from '../../core/models/payment/payment-parts';

export interface ValidationReport {
  hasErrors: boolean;
  fields: Record<string, { valid: boolean }>;
}

export interface VaultSuccess {
  transactionId?: string;
  cardInfo?: Partial<CardInfo>;
}

/** The card vault's script, as far as the app uses it. */
export interface InlineVault {
  initTokenize(
    merchantId: string,
    fields: Record<string, { placeholderElementId: string; inputType: string }>,
  ): void;
  on(event: 'ready', handler: () => void): void;
  on(event: 'validate', handler: (report: ValidationReport) => void): void;
  on(event: 'success', handler: (success: VaultSuccess) => void): void;
  setStyle(target: string, css: string): void;
  setPlaceholder(field: string, text: string): void;
  submit(): void;
}

export interface FrameError {
  code?: number | string;
  description?: string;
}

export interface FrameOptions {
  brandAccessId: string;
  basketGuid?: string | null;
  styles: Record<string, string>;
  cardNumber: { placeholder: string };
  cvv: { placeholder: string };
}

/** The hosted checkout's frame, as far as the app uses it. */
export interface CheckoutFrame {
  initialize(options: FrameOptions): void;
  on(event: 'ready', handler: () => void): void;
  on(event: 'success', handler: (order: object) => void): void;
  on(event: 'error', handler: (errors: FrameError[] | FrameError) => void): void;
  submit(order: object): void;
}

/** What the two scripts install once they are loaded. */
export const outsideScripts = globalThis as {
  Inline?: InlineVault;
  Olo?: { CheckoutFrame: new (hosts: { cardElement: string; cvvElement: string }) => CheckoutFrame };
};
