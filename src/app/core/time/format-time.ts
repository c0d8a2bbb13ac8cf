import { DateTime } from 'luxon';

const write = (format: string) => (time: DateTime) => time.toFormat(format, { locale: 'en-US' });

const pieces: Record<string, (time: DateTime) => string> = {
  YYYY: write('yyyy'),
  YY: write('yy'),
  MMMM: write('LLLL'),
  MMM: write('LLL'),
  MM: write('LL'),
  M: write('L'),
  Do: (time) => ordinal(time.day),
  DD: write('dd'),
  D: write('d'),
  dddd: write('cccc'),
  ddd: write('ccc'),
  HH: write('HH'),
  H: write('H'),
  hh: write('hh'),
  h: write('h'),
  mm: write('mm'),
  ss: write('ss'),
  A: write('a'),
  a: (time) => write('a')(time).toLowerCase(),
};
const pattern = new RegExp(`\\[([^\\]]*)\\]|${Object.keys(pieces).join('|')}`, 'g');

/** Writes a time on its own clock, in English: "dddd, MMMM Do [at] h:mmA" gives "Friday, January 5th at 6:30PM". */
export function formatTime(time: DateTime, format: string): string {
  return format.replace(pattern, (piece, text?: string) => text ?? pieces[piece](time));
}

/** 1st, 2nd, 3rd, 4th … 11th, 12th, 13th … 21st. */
export function ordinal(day: number): string {
  const teen = day % 100 > 10 && day % 100 < 14;
  return day + ((!teen && ['', 'st', 'nd', 'rd'][day % 10]) || 'th');
}
