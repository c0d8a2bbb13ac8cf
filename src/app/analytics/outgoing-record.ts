import { cleanAnalyticsPayload } from '../core/models/events/clean-analytics-payload';
import type { EventRecord } from './tracked-events';

/** With the first one anybody can redeem the guest's reward, with the second set a new password. */
const secretKeys = new Set(['redemption_tracking_code', 'verification_token']);

/** A plain copy of a record that may leave the app: without empty members and without secrets, at any depth. */
export function outgoingRecord(record: EventRecord): EventRecord {
  return cleanAnalyticsPayload(copyWithoutSecrets(record, []));
}

function copyWithoutSecrets(value: unknown, ancestors: object[]): unknown {
  if (typeof value === 'string') return withoutToken(value);
  if (typeof value === 'function') return undefined;
  if (typeof value !== 'object' || value === null) return value;
  // The store's records refer to each other in circles.
  if (ancestors.includes(value)) return undefined;
  if ('toJSON' in value && typeof value.toJSON === 'function') return value.toJSON();

  const copy = (member: unknown) => copyWithoutSecrets(member, [...ancestors, value]);
  if (Array.isArray(value)) return value.map(copy);
  const members = Object.entries(value).filter(([key]) => !secretKeys.has(key));
  return Object.fromEntries(members.map(([key, member]) => [key, copy(member)]));
}

/** Takes the parameter `verification_token` out of an address. */
function withoutToken(text: string): string {
  if (!text.includes('verification_token=')) return text;
  return text.replace(/([?&])(?:verification_token=[^&#]*&?)+/g, '$1').replace(/[?&](?=#|$)/, '');
}
