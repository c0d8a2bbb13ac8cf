/*
 * Tests the hours functions on their own, then a Restaurant built from small records: its hours
 * texts, whether it takes orders, its links, handoff modes and menu. The evenings fixture is
 * shared by several tests of hours; since its ranges cross midnight, they show when last night
 * still counts as today. Tests that depend on the current moment set it with setNow before they
 * build the restaurant.
 */
import { DateTime } from '../../time/date-time';
import { readStoreTime } from '../../time/store-time';
import { Calendar } from './calendar';
import { hoursText, hoursToday } from './hours';
import { Menu } from '../menu/menu';
import { Restaurant } from './restaurant';

const range = (weekday: string, start: string, end: string) => ({ weekday, start, end });
const calendarOf = (type: string, ...ranges: object[]) => ({ calendar: [{ type, ranges }] });

/** Open from 18:00 to 02:00 on Friday 5 and Saturday 6 January 2024, five hours west of UTC. */
const evenings = {
  id: 12,
  utcoffset: -5,
  calendars: calendarOf(
    'business',
    range('Fri', '20240105 18:00', '20240106 02:00'),
    range('Sat', '20240106 18:00', '20240107 02:00'),
  ),
};

// Puts the real clock back, or a moment set by setNow would carry over into later tests.
afterEach(() => vi.useRealTimers());
const setNow = (time: string) => vi.useFakeTimers({ now: new Date(time) });

describe('hours text', () => {
  // Midnight reads differently by place: at both ends it means "24 hours", at the end alone
  // "midnight", and at the start alone "12:00 AM".
  it.each([
    ['20240105 00:00', '20240106 00:00', '24 hours'],
    ['20240105 06:00', '20240106 00:00', '6:00 AM to midnight'],
    ['20240105 00:00', '20240105 02:00', '12:00 AM to 2:00 AM'],
    ['20240105 10:30', '20240105 22:05', '10:30 AM to 10:05 PM'],
    [null, '20240105 22:00', 'Closed'],
  ])('%s to %s reads "%s"', (from, to, text) => {
    const [start, end] = [readStoreTime(from, -5), readStoreTime(to, -5)];
    expect(hoursText({ start, end }, -5)).toBe(text);
  });
});

describe('hours today', () => {
  const { ranges } = new Restaurant(evenings).getBusinessHours()!;

  // At 01:00 on Saturday Friday's range still runs, so the day is 5. At 02:00 it has ended and
  // Saturday's range counts, closed until the minute after 18:00. No range begins on Monday 8.
  it.each([
    ['2024-01-06T01:00', 5, true],
    ['2024-01-06T02:00', 6, false],
    ['2024-01-06T10:00', 6, false],
    ['2024-01-06T18:00', 6, false],
    ['2024-01-06T18:01', 6, true],
    ['2024-01-08T12:00', undefined, false],
  ])('at %s on the clock of the restaurant', (time, startDay, openNow) => {
    const today = hoursToday(ranges, DateTime.fromISO(`${time}:00-05:00`));
    expect([today.start?.day, today.openNow, today.hasHoursToday]).toEqual([
      startDay,
      openNow,
      startDay !== undefined,
    ]);
  });
});

describe('Restaurant', () => {
  it('shows its own hours to a guest in another time zone', () => {
    // 06:30 UTC is 01:30 on Saturday at the restaurant, half an hour before Friday's range ends.
    setNow('2024-01-06T06:30:00Z');
    const restaurant = new Restaurant(evenings);
    expect(restaurant.isOpen).toBe(true);
    expect(restaurant.hoursLabelToday).toBe('6:00 PM to 2:00 AM');
    expect(restaurant.carryoutHoursLabel).toEqual([
      { day: 'Sunday', hours: 'Closed' },
      { day: 'Monday', hours: 'Closed' },
      { day: 'Tuesday', hours: 'Closed' },
      { day: 'Wednesday', hours: 'Closed' },
      { day: 'Thursday', hours: 'Closed' },
      { day: 'Friday', hours: '6:00 PM to 2:00 AM' },
      { day: 'Saturday', hours: '6:00 PM to 2:00 AM' },
    ]);
    // Now it is 03:00 there: Friday's range is over and Saturday's hasn't begun. The same instance
    // is asked, so isOpenForBusiness can't rely on a result kept from when it was built.
    setNow('2024-01-06T08:00:00Z');
    expect(restaurant.isOpenForBusiness()).toBe(false);
  });

  it('has the same hours when it is built again, live or from storage', () => {
    setNow('2024-01-06T06:30:00Z');
    const restaurant = new Restaurant(evenings);
    const stored = JSON.parse(JSON.stringify(restaurant));
    // The live restaurant brings times that were read before, the stored one what JSON made of
    // them; both have to give the same hours.
    for (const again of [new Restaurant(restaurant), new Restaurant(stored)]) {
      expect(again.getBusinessHours()).toBeInstanceOf(Calendar);
      expect(JSON.parse(JSON.stringify(again))).toEqual(stored);
      expect(again.isOpenForBusiness()).toBe(true);
    }
  });

  it('has no hours texts without calendars, nor with those of another system', () => {
    const { hoursLabelToday, isOpen, carryoutHoursLabel } = new Restaurant({ id: 1 });
    expect([hoursLabelToday, isOpen, carryoutHoursLabel]).toEqual([null, null, null]);

    // Here the seven days are still listed, but with empty hours instead of "Closed".
    const elsewhere = new Restaurant({ ...evenings, zenmur: { calendars_source: 'other' } });
    expect(elsewhere.generateLabels('business').map(({ hours }) => hours)).toEqual(Array(7).fill(''));
  });

  it('takes the delivery hours from its own drivers, else from the couriers', () => {
    const { calendars } = evenings;
    const dispatch = { ...calendars.calendar[0], type: 'dispatch' };
    const record = { ...evenings, calendars: { calendar: [...calendars.calendar, dispatch] } };
    // The week starts on Sunday, so index 5 is Friday.
    const friday = (raw: object) => new Restaurant({ ...record, ...raw }).dispatchHoursLabel?.[5].hours;
    expect(friday({ supportsdispatch: true })).toBe('6:00 PM to 2:00 AM');
    // The record has business and dispatch hours on Friday but no delivery calendar; with
    // candeliver neither of the two stands in, so the day reads "Closed".
    expect(friday({ candeliver: true })).toBe('Closed');
  });

  it('takes no orders while it is unavailable', () => {
    // Without isavailable or a message in the record, nothing stands against an order.
    const open = { supportsonlineordering: true };
    expect(new Restaurant(open).canOrder()).toBe(true);
    expect(new Restaurant({ ...open, isavailable: false }).canOrder()).toBe(false);
    expect(new Restaurant({ ...open, availabilitymessage: 'Back soon' }).canOrder()).toBe(false);
  });

  it('rewords the availability messages that the settings know', () => {
    const known =
      'Online ordering is unavailable at this time. Please use the location finder to try another location nearby.';
    expect(new Restaurant({ availabilitymessage: known }).availabilitymessage).toContain(
      'call the restaurant',
    );
    expect(new Restaurant({ availabilitymessage: 'Back soon' }).availabilitymessage).toBe('Back soon');
  });

  it('links to directions when its place is known', () => {
    expect(new Restaurant({ latitude: 40.5, longitude: -73.25 }).directionsURL).toMatch(
      /\/maps\/dir\/\?api=1&destination=40\.5,-73\.25$/,
    );
    expect(new Restaurant({ latitude: 0, longitude: 10 }).directionsURL).toMatch(/\/maps\/dir\/\?api=1$/);
  });

  // Where both ways of delivering are supported, "delivery" goes before "dispatch". The third row
  // asks for no delivery among the modes and gets an empty list, yet getDeliveryMode still
  // answers.
  it.each([
    [{ canpickup: true, supportsdrivethru: true }, true, ['pickup', 'drivethru'], 'pickup'],
    [{ supportsdispatch: true, supportscurbside: true }, true, ['curbside', 'delivery'], 'dispatch'],
    [{ supportsdispatch: true, candeliver: true }, false, [], 'delivery'],
  ])('offers the handoff modes of %o', (raw, includeDelivery, modes, deliveryMode) => {
    const restaurant = new Restaurant(raw);
    expect(restaurant.getSupportedHandoffModes(includeDelivery)).toEqual(modes);
    expect(restaurant.getDeliveryMode()).toBe(deliveryMode);
  });

  it('builds its menu once, around itself', () => {
    const restaurant = new Restaurant({ menu: { categories: [{ name: 'Bowls' }] } });
    expect(restaurant.menu?.getProductsByCategorySlug('bowls')).toEqual([]);
    expect(restaurant.menu?.restaurant).toBe(restaurant);
    // A menu that is already a Menu is kept as the same instance, not built again.
    const menu = new Menu({ id: 1 });
    expect(new Restaurant({ menu }).menu).toBe(menu);
  });
});
