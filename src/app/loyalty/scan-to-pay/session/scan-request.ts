import { PaymentCard, ScanPaymentType } from '../../../core/models/payment/wallet';
import { PunchhReward } from '../../../core/models/loyalty/punchh-reward';
import { environment } from '../../../core/settings/environment';
import type { ScanRequest } from '../../../state/wallet/local-api-helper.service';
import type { WalletPayment } from '../../../wallet/payment-rules';
import type { ScanReward } from '../scan-rewards';

/** What the guest has chosen on the page. */
export interface ScanChoices {
  isPaying: boolean;
  payment: WalletPayment | null;
  /** Dollars, as text. */
  tip: string;
  reward: ScanReward | null;
}

/** The body of a token request. Payment and tip go only with paying on, and a tip never goes alone. */
export function getScanPaymentRequestBody({ isPaying, payment, tip, reward }: ScanChoices): ScanRequest {
  const body = { ...(isPaying && payment && paymentFields(payment)), ...(reward && rewardFields(reward)) };
  return isPaying && (payment || reward) ? { ...body, tip: tip || '0' } : body;
}

function paymentFields(payment: WalletPayment): ScanRequest {
  const client = environment.vendorName;
  return payment instanceof PaymentCard
    ? { client, payment_type: ScanPaymentType.CREDIT_CARD, transaction_token: payment.uuid }
    : { client, payment_type: ScanPaymentType.GIFT_CARD, gift_card_uuid: payment.uuid };
}

function rewardFields(reward: ScanReward): ScanRequest {
  return reward instanceof PunchhReward
    ? { reward_id: reward.reward_id }
    : { banked_reward_amount: reward.banked_currency };
}
