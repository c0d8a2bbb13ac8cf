/*
 * Renders one restaurant card in a headless app and checks what its main button says and how its
 * heart behaves. A writable signal serves as the clock's `now`, so a test moves time by setting
 * it. Tests that press the heart sign in first and start the change without awaiting it, which
 * leaves room to answer the question or look at the card midway. The app's state then shows the
 * alert, and its backend the requests that were sent.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { Clock } from '../../core/time/clock';
import { DateTime } from '../../core/time/date-time';
import { HeadlessApp } from '../../../testing/headless-app';
import { CustomLocationCardComponent } from './custom-location-card.component';

const utc = (time: string) => DateTime.fromISO(`2026-01-05T${time}Z`);
/**
 * With an offset of 0 the restaurant's wall clock is UTC: closed at 06:00, where each test starts,
 * and open from 06:30 to 14:00.
 */
const record = {
  id: 2104,
  name: 'Vellani Bucktown',
  supportsonlineordering: true,
  utcoffset: 0,
  calendars: {
    calendar: [{ type: 'business', ranges: [{ start: '20260105 06:30', end: '20260105 14:00' }] }],
  },
};

describe('The card of a restaurant', () => {
  const now = signal(utc('06:00'));
  let app: HeadlessApp;

  beforeEach(() => {
    now.set(utc('06:00'));
    app = new HeadlessApp([provideTexts(), { provide: Clock, useValue: { now } }]);
  });

  afterEach(() => app.close());

  async function show(layout: string, more = {}, saved = false) {
    const card = TestBed.createComponent(CustomLocationCardComponent);
    card.componentRef.setInput('location', new Restaurant({ ...record, ...more }));
    card.componentRef.setInput('layout', layout);
    card.componentRef.setInput('saved', saved);
    await card.whenStable();
    const element: HTMLElement = card.nativeElement;
    // The assertion only quiets the type: a selector without a match still gives null, which the
    // test for signed-in guests relies on.
    const find = (selector: string) => element.querySelector<HTMLButtonElement>(selector)!;
    const button = () => `${find('.btn--primary').textContent?.trim()}${find(':disabled') ? ' (off)' : ''}`;
    return { card, element, find, button };
  }

  // At 06:00 the restaurant is closed in each row, so `canStart` is false throughout and the
  // layout makes the difference. The default one still offers an order, and switches its button
  // off when online ordering is missing.
  it.each([
    ['locationPageLayout', {}, 'Closed (off)'],
    ['locationPageLayout', { supportsonlineordering: false }, 'Closed (off)'],
    ['defaultTemplate', {}, 'Start Order'],
    ['defaultTemplate', { supportsonlineordering: false }, 'Start Order (off)'],
    ['finder-select', { supportsonlineordering: false }, 'Select Location'],
  ])('in %s offers a closed restaurant with %o as "%s"', async (layout, more, text) => {
    expect((await show(layout, more)).button()).toBe(text);
  });

  it('opens together with its restaurant', async () => {
    const { card, button } = await show('locationPageLayout');
    // No input changes here: `facts` is computed from the clock, so passing 06:30 is enough to
    // redraw the button.
    now.set(utc('06:31'));
    await card.whenStable();
    expect(button()).toBe('Start Order');
  });

  describe('has a heart that', () => {
    const answer = (isYes: boolean) => app.state.alertContent!.callback!(isYes);
    const changes = () => app.backend.sent.filter((call) => /^(POST|PUT|DELETE) .*fave/.test(call));

    async function press(saved: boolean) {
      await app.signIn();
      const { card, find } = await show('locationPageLayout', {}, saved);
      const settled = card.componentInstance.toggleFavorite(card.componentInstance.location()!);
      // The promise travels inside an object because an async function that returned it directly
      // would wait for it. With `press(false)` that wait would last until an answer the test has
      // had no chance to give.
      return { settled, card, heart: find('.btn--favorite') };
    }

    it('is there for signed-in guests only', async () => {
      expect((await show('locationPageLayout')).find('.btn--favorite')).toBeNull();
    });

    it.each([true, false])('asks before it adds a favourite; answered %s', async (isYes) => {
      const { settled, card, heart } = await press(false);
      expect(app.state.alertContent?.description).toEqual([
        'Do you want to update your favorite store to Vellani Bucktown?',
      ]);
      answer(isYes);
      await settled;
      await card.whenStable();
      expect(heart.getAttribute('aria-current')).toBe(isYes ? 'true' : null);
      expect(changes()).toHaveLength(isYes ? 1 : 0);
    });

    it('stays as it is when the backend refuses, and says so', async () => {
      // This has to precede the press, since a removal asks no question and goes straight to the
      // backend.
      app.backend.refuse(/fave/, 'Not now');
      const { settled, card, heart } = await press(true);
      await settled;
      await card.whenStable();
      expect(heart.getAttribute('aria-current')).toBe('true');
      expect(app.state.alertContent?.description).toEqual(['Not now']);
    });

    it('explains a failure that has no message of its own', async () => {
      app.backend.disconnect(/fave/);
      const { settled } = await press(true);
      await settled;
      expect(app.state.alertContent?.description).toEqual(['Sorry, something went wrong. Please try again.']);
    });

    it('removes once, however often it is pressed', async () => {
      // Adding asks for confirmation only under this setting, so the question test above depends
      // on it too. Removing never asks.
      expect(environment.singleFavoriteOnly).toBe(true);
      const { settled, card } = await press(true);
      // The first press has entered the id in the shared map of pending changes, so this one
      // returns at once and leaves `saved` alone.
      await card.componentInstance.toggleFavorite(card.componentInstance.location()!);
      await settled;
      expect(changes()).toHaveLength(1);
      expect(card.componentInstance.saved()).toBe(false);
    });

    it('means the restaurant that was pressed, though another one is shown by then', async () => {
      const { settled, card, heart } = await press(true);
      // A tick renders without waiting for the backend, so the heart is seen while the change is
      // still pending.
      TestBed.tick();
      expect(heart.getAttribute('aria-busy')).toBe('true');
      card.componentRef.setInput('location', new Restaurant({ ...record, id: 2101 }));
      TestBed.tick();
      expect(heart.getAttribute('aria-busy')).toBeNull();
      await settled;
      // The removal of 2104 succeeded, but the card now shows 2101, so the ids differ and `saved`
      // keeps its value.
      expect(card.componentInstance.saved()).toBe(true);
    });
  });
});
