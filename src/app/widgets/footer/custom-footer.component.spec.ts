/*
 * Checks on which settings the footer shows, and that a click on a social link is logged before
 * the browser opens. The device service is replaced by a stub that notes the address instead of
 * opening it. The stub and the log's listener both write to `order`, so its sequence shows which
 * came first.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { HeadlessApp } from '../../../testing/headless-app';
import { EventLog } from '../../analytics/event-log';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { DeviceService } from '../../device/device.service';
import { CustomFooterComponent } from './custom-footer.component';

describe('CustomFooterComponent', () => {
  let app: HeadlessApp;
  const order: string[] = [];

  beforeEach(() => {
    const launchBrowser = (url: string) => order.push(url);
    const device = { provide: DeviceService, useValue: { launchBrowser } };
    app = new HeadlessApp([provideTexts(), provideRouter([]), device]);
  });

  afterEach(() => app.close());

  async function create(): Promise<HTMLElement> {
    const fixture = TestBed.createComponent(CustomFooterComponent);
    await fixture.whenStable();
    return fixture.nativeElement;
  }

  it.each([
    { isMobileApp: false, showGlobalFooter: true, shown: true },
    { isMobileApp: true, showGlobalFooter: true, shown: false },
    { isMobileApp: false, showGlobalFooter: false, shown: false },
  ])('belongs to the web site: %o', async ({ shown, ...settings }) => {
    // The component reads both settings once, while it is constructed, so they have to be in place
    // before `create()`.
    Object.assign(environment, settings);
    expect(!!(await create()).querySelector('.footer')).toBe(shown);
  });

  it('reports a visit to a social network before it opens', async () => {
    environment.isMobileApp = false;
    const log = TestBed.inject(EventLog);
    // Only an entry whose payload is "instagram" counts; any other newest entry leaves `order` as
    // it is.
    log.added.subscribe(() => log.entries.at(-1)?.payload === 'instagram' && order.push('reported'));
    (await create()).querySelector<HTMLElement>('[aria-label^="Link to Instagram"]')!.click();
    expect(order).toEqual(['reported', expect.stringContaining('instagram')]);
  });
});
