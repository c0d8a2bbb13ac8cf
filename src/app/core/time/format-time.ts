/*
 * Turns a time into text by replacing the tokens of a format with parts of that time. One regular
 * expression, built from the keys of `pieces`, finds both tokens and bracketed text; `formatTime`
 * looks up the former and copies the latter without its brackets.
 */
import type { DateTime } from './date-time';
import { weekdayOf } from './weekdays';

const months = [
  ...['January', 'February', 'March', 'April', 'May', 'June'],
  ...['July', 'August', 'September', 'October', 'November', 'December'],
];

export const twoDigits = (value: number | string) => String(value).padStart(2, '0');
/**
 * Hours 0 and 12 both give 12, and 18 gives 6.
 */
const hourOfHalf = (time: DateTime) => time.hour % 12 || 12;
const half = (time: DateTime) => (time.hour < 12 ? 'AM' : 'PM');

/**
 * The order of the keys matters: the expression takes the first alternative that fits, so a longer
 * token has to stand before its own beginning. With MM before MMMM, January would come out as
 * "0101".
 */
const pieces: Record<string, (time: DateTime) => string | number> = {
  YYYY: (time) => time.year,
  YY: (time) => twoDigits(time.year % 100),
  MMMM: (time) => months[time.month - 1],
  MMM: (time) => months[time.month - 1].slice(0, 3),
  MM: (time) => twoDigits(time.month),
  M: (time) => time.month,
  Do: (time) => ordinal(time.day),
  DD: (time) => twoDigits(time.day),
  D: (time) => time.day,
  dddd: weekdayOf,
  ddd: (time) => weekdayOf(time).slice(0, 3),
  HH: (time) => twoDigits(time.hour),
  H: (time) => time.hour,
  hh: (time) => twoDigits(hourOfHalf(time)),
  h: hourOfHalf,
  mm: (time) => twoDigits(time.minute),
  ss: (time) => twoDigits(time.second),
  A: half,
  a: (time) => half(time).toLowerCase(),
};
const pattern = new RegExp(`\\[([^\\]]*)\\]|${Object.keys(pieces).join('|')}`, 'g');

/** Writes a time on its own clock, in English: "dddd, MMMM Do [at] h:mmA" gives "Friday, January 5th at 6:30PM". */
export function formatTime(time: DateTime, format: string): string {
  // `text` is undefined for a token, but an empty string for "[]", which `??` keeps instead of
  // looking it up as a piece.
  return format.replace(pattern, (piece, text?: string) => text ?? String(pieces[piece](time)));
}

/** 1st, 2nd, 3rd, 4th … 11th, 12th, 13th … 21st. */
function ordinal(day: number): string {
  const teen = day % 100 > 10 && day % 100 < 14;
  // Day 21 takes "st" from index 1; 30 finds the empty string and 4 finds nothing, so both end in
  // "th".
  return day + ((!teen && ['', 'st', 'nd', 'rd'][day % 10]) || 'th');
}
