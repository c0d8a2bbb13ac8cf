/*
 * Runs `Clock` on fake timers and a page whose visibility the tests set. It has to move on at full
 * minutes, hold no timer while hidden, and let go of its timer and listener when the injector is
 * destroyed.
 */
import { TestBed } from '@angular/core/testing';
import { Clock } from './clock';
import { formatTime } from './format-time';

describe('Clock', () => {
  let hidden = false;
  const show = (isShown: boolean) => {
    hidden = !isShown;
    document.dispatchEvent(new Event('visibilitychange'));
  };
  const seconds = (clock: Clock) => formatTime(clock.now(), 'mm:ss');

  beforeEach(() => {
    hidden = false;
    vi.spyOn(document, 'hidden', 'get').mockImplementation(() => hidden);
    vi.useFakeTimers({ now: new Date('2024-01-05T10:30:40') });
  });
  afterEach(() => vi.useRealTimers());

  it('moves on with each full minute', () => {
    const clock = TestBed.inject(Clock);
    // At 10:30:40 the next full minute is 60,000 - 40,000 = 20,000 ms away, so one millisecond
    // less must change nothing.
    vi.advanceTimersByTime(19_999);
    expect(seconds(clock)).toBe('30:40');
    vi.advanceTimersByTime(1);
    expect(seconds(clock)).toBe('31:00');
    vi.advanceTimersByTime(60_000);
    expect(seconds(clock)).toBe('32:00');
  });

  it('rests while the page is hidden and is right again when it comes back', () => {
    const clock = TestBed.inject(Clock);
    show(false);
    expect(vi.getTimerCount()).toBe(0);
    vi.setSystemTime(new Date('2024-01-05T10:45:10'));
    show(true);
    expect(seconds(clock)).toBe('45:10');
  });

  it('ends with the app', () => {
    TestBed.inject(Clock);
    TestBed.resetTestingModule();
    // If the listener were still attached, this event would start a new timer.
    show(true);
    expect(vi.getTimerCount()).toBe(0);
  });
});
