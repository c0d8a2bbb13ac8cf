/*
 * Builds the providers that hand `ApplePayService` its settings and let the class and the token
 * resolve to one instance, through `useExisting`; a label or capabilities left out become an empty
 * text and an empty list.
 */
import type { Provider } from '@angular/core';
import { ApplePayServiceDIToken } from '../../core/providers/apple-pay';
import { MerchantCapabilities, SupportedNetworks, TotalPaymentLabel } from './apple-pay-config';
import { ApplePayService } from './apple-pay.service';

export interface ApplePayConfig {
  supportedNetworks: string[];
  totalPaymentLabel?: string;
  merchantCapabilities?: string[];
}

/** Gives a section its `ApplePayService`, also under `ApplePayServiceDIToken`. */
export const provideApplePay = ({
  supportedNetworks,
  totalPaymentLabel = '',
  merchantCapabilities = [],
}: ApplePayConfig): Provider[] => [
  ApplePayService,
  { provide: ApplePayServiceDIToken, useExisting: ApplePayService },
  { provide: SupportedNetworks, useValue: supportedNetworks },
  { provide: TotalPaymentLabel, useValue: totalPaymentLabel },
  { provide: MerchantCapabilities, useValue: merchantCapabilities },
];
