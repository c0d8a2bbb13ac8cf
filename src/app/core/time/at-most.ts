import { firstValueFrom, race, timer } from 'rxjs';

/** Waits for work that also does without being waited for, but no longer than so many milliseconds. */
export const atMost = (ms: number, work: Promise<unknown>) => firstValueFrom(race(work, timer(ms)));
