import { Refusal } from './frame.ts';

/** Refuses a call as the ordering backend does: a message for the guest, and a number where the app reacts to one. */
export function refuse(message: string, num = 0, status = 400): never {
  throw new Refusal(status, num, message);
}

/** Refuses a call as the loyalty service does: with one text, or with a body of its own. */
export function refuseLoyalty(reason: string | Record<string, unknown>, status = 422): never {
  throw new Refusal(
    status,
    0,
    'Refused by the loyalty service',
    typeof reason === 'string' ? { errors: { base: [reason] } } : reason,
  );
}

/** Does something that may be refused; gives the refusal, if any. */
export function refusalOf(attempt: () => void): Refusal | undefined {
  try {
    attempt();
    return undefined;
  } catch (failure) {
    if (failure instanceof Refusal) return failure;
    throw failure;
  }
}
