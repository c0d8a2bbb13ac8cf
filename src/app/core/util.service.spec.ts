/*
 * Checks UtilService against a faked Platform, which answers from `device`; a test can replace
 * that list at any time, because it is read at each question. `environment` is one object shared
 * with the service, so tests change it in place and `afterEach` writes the copy in `shipped` back.
 * The page's body and the real timers are restored there too, since the layout and scroll tests
 * alter both.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { environment } from './settings/environment';
import { UtilService } from './util.service';

describe('UtilService', () => {
  const shipped = { ...environment };
  let device: string[];
  let utility: UtilService;

  beforeEach(() => {
    device = [];
    const platform = { is: (name: string) => device.includes(name) };
    TestBed.configureTestingModule({ providers: [{ provide: Platform, useValue: platform }] });
    utility = TestBed.inject(UtilService);
  });
  afterEach(() => {
    Object.assign(environment, shipped);
    document.body.innerHTML = '';
    vi.useRealTimers();
  });

  it.each([
    [{ isMobileApp: true }, ['ios'], 'ios app', 'ios'],
    [{ isMobileApp: true, isKiosk: true }, ['android'], 'android app', 'android'],
    [{ isMobileApp: true, isKiosk: true }, [], 'web app', 'web'],
    [{ isMobileApp: false, isKiosk: true }, ['ios'], 'kiosk app', 'kiosk'],
    [{ isMobileApp: false }, ['ios'], 'web app', 'web'],
  ])('names the platform of %o on %s', (settings, names, platform, apple) => {
    Object.assign(environment, settings, { siwaRedirectURI: 'https://example.com/apple' });
    device = names;
    expect(utility.getPlatform()).toBe(platform);
    expect(utility.zenmurAppleState()).toBe(
      `{"platform":"${apple}","redirect_uri":"https://example.com/apple"}`,
    );
  });

  it('hands out promises to settle from outside', async () => {
    const busy = utility.fakePromise<string>();
    busy.resolve('done');
    await expect(busy).resolves.toBe('done');
    const failing = utility.fakePromise();
    failing.reject('no');
    await expect(failing).rejects.toBe('no');
  });

  it('follows the layout: while its mark is missing, once it is there, and after the window has changed', () => {
    vi.useFakeTimers();
    const told: boolean[] = [];
    utility.deviceIsMobile.subscribe((isMobile) => told.push(isMobile));

    expect(utility.isMobile('mark')).toBe(true);
    document.body.innerHTML = '<div id="mark"></div>';
    vi.advanceTimersByTime(500);
    // The first true is the subject's start value, the second the answer for the missing mark; the
    // false comes from the retry after 500 ms, which finds the mark visible.
    expect(told).toEqual([true, true, false]);

    // Asking again tells false once more and replaces the earlier resize listener, so the three
    // resize events below share one 250 ms timer and add a single true.
    utility.isMobile('mark');
    document.getElementById('mark')!.style.display = 'none';
    for (let i = 0; i < 3; i++) window.dispatchEvent(new Event('resize'));
    vi.advanceTimersByTime(250);
    // However often it was asked, one change of the window is told once.
    expect(told).toEqual([true, true, false, false, true]);
  });

  it('scrolls an element to the top of its container, if both are there by then', () => {
    vi.useFakeTimers();
    const content = { scrollToPoint: vi.fn() };
    const place = (id: string, top: number) => {
      const element = document.body.appendChild(Object.assign(document.createElement('p'), { id }));
      element.getBoundingClientRect = () => ({ top }) as DOMRect;
    };
    // All three calls come before the elements exist, so the lookup has to happen later. The
    // distance is 250 - (-50) = 300; without the last argument the target is 5 less, and 'gone'
    // never scrolls.
    utility.scrollElementIntoView(content, 'line', 'page');
    utility.scrollElementIntoView(content, 'line', 'page', true);
    utility.scrollElementIntoView(content, 'gone', 'page');
    place('line', 250);
    place('page', -50);
    vi.advanceTimersByTime(300);
    expect(content.scrollToPoint.mock.calls).toEqual([
      [0, 295, 1000],
      [0, 300, 1000],
    ]);
  });
});
