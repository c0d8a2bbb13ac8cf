/*
 * Renders the ready-time component for pairs of handoff mode and time mode, and matches its whole
 * visible text. A fixed clock makes words such as "Today" and "Tomorrow" repeatable.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Order } from '../../core/models/order/order';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { Clock } from '../../core/time/clock';
import { DateTime } from '../../core/time/date-time';
import { CustomReadyTimeComponent } from './custom-ready-time.component';

/** July 4 at the restaurant, July 5 on the device. */
const now = signal(DateTime.fromISO('2026-07-05T09:00+09:00'));

// The "asap" rows expect the range made from the lead of 10, "10 - 15", and ignore the ready time
// in the text. The others expect a day: its name in the week once it is neither today nor
// tomorrow.
it.each([
  ['pickup', 'asap', '20260704 19:25', /cold in: 10 - 15 minutes\s*Upon arrival, visit the to-go counter/],
  ['dispatch', 'asap', '20260704 19:40', /Delivered In: 10 - 15 minutes$/],
  ['dispatch', 'advance', '20260705 17:05', /Delivered: Tomorrow, July 5 at 5:05pm$/],
  ['delivery', 'advance', '20260704 21:00', /Delivered: Today, July 4 at 9:00pm$/],
  [
    'curbside',
    'later',
    '20260804 08:15',
    /cold: Tuesday, August 4 at 8:15am\s*We’ve got a parking spot just for you/,
  ],
])('The time of a %s order, %s, ready at %s', async (deliverymode, timemode, readytime, text) => {
  TestBed.configureTestingModule({ providers: [provideTexts(), { provide: Clock, useValue: { now } }] });
  const fixture = TestBed.createComponent(CustomReadyTimeComponent);
  fixture.componentRef.setInput('order', new Order({ deliverymode, timemode, readytime }));
  // 09:00 at +09:00 is midnight UTC, so five hours behind it is 19:00 on July 4, and July 5 is
  // "Tomorrow".
  fixture.componentRef.setInput('location', new Restaurant({ utcoffset: -5 }));
  fixture.componentRef.setInput('leadMinutes', 10);
  await fixture.whenStable();
  // With the white space collapsed and trimmed, a `$` in the pattern also proves that no
  // instructions follow a delivery's time.
  expect(fixture.nativeElement.textContent.replace(/\s+/g, ' ').trim()).toMatch(text);
});
