import { EMPTY, catchError, filter, firstValueFrom, merge, switchMap, takeUntil, timer } from 'rxjs';
import { isOnline } from '../../native/network';

const looksAfterMs = [0, 1000, 3000];
const givesUpAfterMs = 5000;

/**
 * For a change that got no answer: the backend may have made it, or may do so in a moment. `look` reads what would show it,
 * and gives a result once it does. While the device is offline nobody waits.
 */
export async function findLateChange<T>(look: () => Promise<T | undefined>): Promise<T | undefined> {
  if (!(await isOnline())) return undefined;
  const looks = looksAfterMs.map((ms) =>
    timer(ms).pipe(
      switchMap(look),
      // The next look may get an answer.
      catchError(() => EMPTY),
    ),
  );
  const found = merge(...looks).pipe(
    filter((result) => result !== undefined),
    takeUntil(timer(givesUpAfterMs)),
  );
  return firstValueFrom(found, { defaultValue: undefined });
}
