/*
 * Checks which tabs a restaurant gets and which hours each of them shows. Pickup and delivery
 * differ in their Monday hours, so that single row tells which week is on show. `show` renders the
 * shared record with a test's changes and hands back the buttons together with functions that read
 * the rows afresh.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { HeadlessApp } from '../../../testing/headless-app';
import { CustomBasicLocationHoursTabsComponent } from './custom-basic-location-hours-tabs.component';

/**
 * Only Monday has hours, the day that the tests look at; the other days have no range.
 */
const calendar = (type: string, start: string, end: string) => ({
  type,
  ranges: [{ start: `20260105 ${start}`, end: `20260105 ${end}`, weekday: 'Mon' }],
});
/**
 * Curbside is offered without a calendar of its own, so it has to show the business hours.
 * Drive-thru isn't mentioned and must get no tab.
 */
const record = {
  utcoffset: -6,
  canpickup: true,
  supportscurbside: true,
  candeliver: true,
  supportsonlineordering: true,
  calendars: { calendar: [calendar('business', '07:00', '22:00'), calendar('delivery', '11:00', '20:00')] },
};

describe('The hours behind tabs', () => {
  let app: HeadlessApp;

  beforeEach(() => (app = new HeadlessApp([provideTexts(), provideIonicAngular()])));
  afterEach(() => app.close());

  async function show(more = {}) {
    const panel = TestBed.createComponent(CustomBasicLocationHoursTabsComponent);
    // `more` is spread last, so a test can override any field of the record.
    panel.componentRef.setInput('location', new Restaurant({ ...record, ...more }));
    await panel.whenStable();
    const element: HTMLElement = panel.nativeElement;
    // Read once, as the buttons stay the same when another tab is chosen; the rows change and are
    // queried on each call.
    const tabs = [...element.querySelectorAll('button')];
    const days = () => [...element.querySelectorAll('dt')].map((day) => day.textContent);
    // The week begins with Sunday here, so Monday is the second row. Without rows the result is
    // undefined.
    const monday = () => element.querySelectorAll('dd')[1]?.textContent;
    const press = async (name: string) => {
      tabs.find((tab) => tab.textContent!.includes(name))!.click();
      await panel.whenStable();
      return monday();
    };
    return { tabs, days, monday, press };
  }

  it('are those of one way to get the food at a time', async () => {
    const { tabs, days, monday, press } = await show();
    expect(tabs.map((tab) => tab.textContent!.trim())).toEqual([
      'Pickup Hours',
      'Curbside Hours',
      'Delivery Hours',
    ]);
    expect(days()).toHaveLength(7);
    // The names come with the hours and are written out, unlike the short ones of the accordion.
    expect(days()[0]).toBe('Sunday:');
    expect(monday()).toBe('7:00 AM to 10:00 PM');
    expect(await press('Delivery')).toBe('11:00 AM to 8:00 PM');
    // A second press keeps the tab, since these buttons don't ask to toggle.
    expect(await press('Delivery')).toBe('11:00 AM to 8:00 PM');
    expect(await press('Curbside')).toBe('7:00 AM to 10:00 PM');
  });

  it('are only those of the delivery where nothing can be ordered online', async () => {
    // The record still says that online ordering is supported, so `isavailable: false` alone has
    // to take the other hours away.
    const { monday, press } = await show({ isavailable: false });
    // Pickup is the chosen tab from the start, yet no row is rendered for it.
    expect(monday()).toBeUndefined();
    expect(await press('Curbside')).toBeUndefined();
    expect(await press('Delivery')).toBe('11:00 AM to 8:00 PM');
  });
});
