import { provideApplePay } from './provide-apple-pay';

/** Apple Pay as the brand takes it; belongs in the providers of the checkout's route. */
export const brandApplePay = provideApplePay({
  supportedNetworks: ['visa', 'masterCard', 'amex', 'discover'],
  totalPaymentLabel: 'Vellani',
  merchantCapabilities: ['3ds'],
});
