import { InjectionToken } from '@angular/core';

/** The card networks that the sheet accepts. */
export const SupportedNetworks = new InjectionToken<string[]>('SupportedNetworks');
/** Whom the guest pays, as the sheet's total line says. */
export const TotalPaymentLabel = new InjectionToken<string>('TotalPaymentLabel');
/** The capabilities of the phone's request; the browser's are fixed. */
export const MerchantCapabilities = new InjectionToken<string[]>('MerchantCapabilities');
