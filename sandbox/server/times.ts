/** Sums with times as the backend writes them, "YYYYMMDD HH:mm"; as texts they also compare in order. */
import { clock } from '../catalogue/opening-hours.ts';

const minute = 60_000;

const parse = (time: string) => Date.parse(time.replace(/^(\d{4})(\d\d)(\d\d) (\d\d:\d\d)$/, '$1-$2-$3T$4Z'));

export const addMinutes = (time: string, minutes: number) => clock(0, parse(time) + minutes * minute);

/** Some days from now, as the loyalty service writes dates. */
export const daysAhead = (days: number) => new Date(Date.now() + days * 24 * 60 * minute).toISOString();
