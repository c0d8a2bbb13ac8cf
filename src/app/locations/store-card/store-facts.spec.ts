/*
 * Checks the facts a card shows, from restaurants built out of small records and a fixed Monday
 * time. The device's zone is an hour ahead of the restaurant's, so 06:10 there is 07:10 on the
 * device, and results hold only if hours are judged in restaurant time.
 */
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { DateTime } from '../../core/time/date-time';
import { storeFacts } from './store-facts';

const day = [['20260105 06:30', '20260105 14:00']];
/**
 * Two ranges that cross midnight: at 01:00 Sunday's is still running, while at 10:00 the next
 * opening is Monday's.
 */
const night = [
  ['20260104 18:00', '20260105 02:00'],
  ['20260105 18:00', '20260106 02:00'],
];
const always = [['20260105 00:00', '20260106 00:00']];

const storeWith = (ranges: string[][], record = {}) =>
  new Restaurant({
    supportsonlineordering: true,
    utcoffset: -6,
    calendars: { calendar: [{ type: 'business', ranges: ranges.map(([start, end]) => ({ start, end })) }] },
    ...record,
  });
/** A time on Monday at the restaurant, as a device in New York knows it. */
const monday = (time: string) => DateTime.fromISO(`2026-01-05T${time}-06:00`).setZone(-300);

// The stressed part is the opening until it has passed, then the closing, even at 14:00 sharp,
// when the restaurant already counts as closed. Labels without " to ", such as "24 hours", are
// stressed whole.
it.each([
  ['06:10', day, '', '6:30 AM', ' to 2:00 PM', 'Location.closed'],
  ['13:59', day, '6:30 AM to ', '2:00 PM', '', 'Common.Labels.Start_Order'],
  ['14:00', day, '6:30 AM to ', '2:00 PM', '', 'Location.closed'],
  ['01:00', night, '6:00 PM to ', '2:00 AM', '', 'Common.Labels.Start_Order'],
  ['10:00', night, '', '6:00 PM', ' to 2:00 AM', 'Location.closed'],
  ['23:30', always, '', '24 hours', '', 'Common.Labels.Start_Order'],
  ['12:00', [], '', 'Closed', '', 'Location.closed'],
])('says at %s of a restaurant with hours %j: %s[%s]%s, %s', (time, ranges, before, next, after, text) => {
  const facts = storeFacts(storeWith(ranges), monday(time));
  expect(facts).toMatchObject({ hoursParts: [before, next, after], startText: text });
  expect(facts.canStart).toBe(text === 'Common.Labels.Start_Order');
});

it('does without what the record lacks', () => {
  const bare = new Restaurant({ name: 'Vellani', city: 'Chicago', zip: '60614', distance: 0 });
  expect(storeFacts(bare, monday('12:00'))).toMatchObject({
    address: 'Chicago, 60614',
    hours: '',
    distance: '',
    modes: [],
    startText: 'Location.closed',
  });
});

it('has no hours from a calendar that is not the backend’s own, and yet knows when it is open', () => {
  // The label needs `calendars` on the restaurant, whereas `isOpen` comes from its business hours,
  // so one can be empty while the other is true.
  const store = storeWith(day, { zenmur: { calendars_source: 'other' }, isavailable: false });
  expect(storeFacts(store, monday('12:00'))).toMatchObject({
    hours: '',
    isOpen: true,
    startText: 'Common.Labels.Unavailable',
  });
});
