/*
 * Checks the accordion against a clock that stands still at a moment when the restaurant's weekday
 * differs from that of UTC. The calendars have hours for two days only, which lets the tests tell
 * a day without hours from a mode without a calendar. `show` renders one restaurant and returns
 * helpers that query the page again on every call, so they stay right after a press.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { Clock } from '../../core/time/clock';
import { DateTime } from '../../core/time/date-time';
import { HeadlessApp } from '../../../testing/headless-app';
import { CustomBasicLocationHoursAccordionComponent } from './custom-basic-location-hours-accordion.component';

const sunday = { start: '20260104 08:00', end: '20260104 20:00', weekday: 'Sun' };
const monday = { start: '20260105 07:00', end: '20260105 22:00', weekday: 'Mon' };
/**
 * The drive-thru has a calendar but no Sunday in it, and curbside has no calendar at all.
 */
const calendar = [
  { type: 'business', ranges: [sunday, monday] },
  { type: 'drivethru', ranges: [monday] },
];

describe('The hours of a restaurant', () => {
  let app: HeadlessApp;

  beforeEach(() => {
    // Monday morning in London is Sunday evening in Los Angeles.
    const now = signal(DateTime.fromISO('2026-01-05T03:00Z'));
    // The component reads nothing but `now` from the clock, so an object with that one signal will
    // do.
    app = new HeadlessApp([provideTexts(), provideIonicAngular(), { provide: Clock, useValue: { now } }]);
  });

  afterEach(() => app.close());

  async function show(record: object) {
    const panel = TestBed.createComponent(CustomBasicLocationHoursAccordionComponent);
    // Eight hours behind UTC, Monday 03:00 is Sunday 19:00. The test's record is spread last and
    // could set another offset.
    panel.componentRef.setInput('location', new Restaurant({ utcoffset: -8, ...record }));
    await panel.whenStable();
    const all = (selector: string) => [...panel.nativeElement.querySelectorAll(selector)] as HTMLElement[];
    const texts = (selector: string) => all(selector).map((found) => found.textContent!.trim());
    // Counts the sections on display from 0, so the same number can mean another mode for another
    // restaurant.
    const press = async (section: number) => {
      all('summary')[section].click();
      await panel.whenStable();
    };
    return { all, texts, press };
  }

  it('begin on Monday and mark the day that it is there', async () => {
    const { texts } = await show({ canpickup: true, calendars: { calendar } });
    expect(texts('li span')).toEqual(['Mon', 'Tue', 'Wed', 'Thur', 'Fri', 'Sat', 'Sun']);
    // Sunday is the seventh row, index 6, although the hours arrive with Sunday first.
    expect(texts('[aria-current]')).toEqual(['Sun 8:00 AM to 8:00 PM']);
    expect(texts('.hours__today')).toEqual(['Today 8:00 AM to 8:00 PM']);
  });

  it('are the doors’ for cars that have none of their own', async () => {
    const record = { supportscurbside: true, supportsdrivethru: true, calendars: { calendar } };
    const { texts, all } = await show(record);
    expect(texts('summary')).toEqual(['Curbside Hours', 'Drive Thru Hours']);
    // Curbside borrows the business hours of Sunday. The drive-thru has a calendar of its own, so
    // its missing Sunday means closed and nothing is borrowed.
    expect(texts('.hours__today')).toEqual(['Today 8:00 AM to 8:00 PM', 'Today Closed']);
    // The accordion starts with pickup, which isn't offered here, so no section is open.
    expect(all('[open]')).toEqual([]);
  });

  it('unfold one at a time', async () => {
    const record = { canpickup: true, supportsdrivethru: true, calendars: { calendar } };
    const { texts, press } = await show(record);
    const open = () => texts('[open] summary');
    expect(open()).toEqual(['Pickup Hours']);
    // The first press moves from pickup to the drive-thru; the second, on the open section, closes
    // it and leaves none open.
    await press(1);
    expect(open()).toEqual(['Drive Thru Hours']);
    await press(1);
    expect(open()).toEqual([]);
  });
});
