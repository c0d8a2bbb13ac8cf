/*
 * Both helpers look up the production flag at the time of the call and print nothing when it is
 * set.
 */
import { environment } from '../../core/settings/environment';

/** Prints for the developer; guests' consoles stay quiet. */
export function tellDeveloper(message: string, ...details: unknown[]): void {
  if (environment.production) return;
  console.log(`(this message will not be shown in production) ${message}`, ...details);
}

export function logDelivery(subject: unknown, record: object): void {
  // Turned into text now, so later changes to the record don't show.
  if (!environment.production) console.debug('Event', subject, JSON.stringify(record));
}
