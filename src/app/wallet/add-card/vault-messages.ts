import { environment } from '../../core/settings/environment';

/** The card vault's answer to a card. All but `response_text` come with an approval only. */
export interface VaultAnswer {
  /** "APPROVAL" when the card is accepted. */
  response_text: string;
  one_time_token: string;
  card_holder_name: string;
  masked_card_num: string;
  /** Month and year, two digits each. */
  card_expiry_date: string;
  card_type: string;
  aurusTransactionId: string;
}

export type VaultMessage = { kind: 'answer'; answer: VaultAnswer } | { kind: 'form'; canSubmit: boolean };

/** Null for whatever the dialog doesn't act on, above all for a message that is not the vault's. */
export function readVaultMessage({
  origin,
  data,
}: Pick<MessageEvent<unknown>, 'origin' | 'data'>): VaultMessage | null {
  if (typeof data !== 'string' || !environment.cardVaultOrigins.includes(origin)) return null;
  const value = data.slice(data.indexOf('=') + 1);
  if (data.startsWith('enablePlaceOrder')) return { kind: 'form', canSubmit: value.includes('true') };
  const answer = data.startsWith('response') && parseJson(value);
  return answer && typeof answer === 'object' ? { kind: 'answer', answer: answer as VaultAnswer } : null;
}

/** Undefined for a text that is no JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
