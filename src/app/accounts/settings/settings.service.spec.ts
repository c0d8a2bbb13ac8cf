/*
 * Checks when `openEmail` uses the native mail composer and when it hands the link to the browser.
 * Each row combines the platform, the presence of a mail account and the composer's success, with
 * plugins and browser replaced by fakes.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { provideIonicAngular } from '@ionic/angular/provide';
import { installFakePlugins } from '../../../testing/fake-plugins';
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { DeviceService } from '../../device/device.service';
import { SettingsService } from './settings.service';

describe('A mail from the settings', () => {
  it.each([
    { isShell: true, hasAccount: true, opens: true, opensLink: false },
    { isShell: true, hasAccount: true, opens: false, opensLink: true },
    { isShell: true, hasAccount: false, opens: true, opensLink: true },
    { isShell: false, hasAccount: true, opens: true, opensLink: true },
  ])(
    'falls back to its link when the composer can’t be used: %o',
    async ({ isShell, hasAccount, opens, opensLink }) => {
      const app = new HeadlessApp([provideTexts(), provideIonicAngular()]);
      onTestFinished(() => app.close());
      // True in all the rows, which leaves the platform check to decide whether composing is
      // possible.
      environment.isMobileApp = true;
      const open = vi.fn(() => (opens ? Promise.resolve() : Promise.reject(new Error('No mail app'))));
      installFakePlugins({ EmailComposer: { hasAccount: async () => ({ hasAccount }), open } });
      const launchBrowser = vi.spyOn(TestBed.inject(DeviceService), 'launchBrowser').mockReturnValue();
      vi.spyOn(TestBed.inject(Platform), 'is').mockReturnValue(isShell);

      await TestBed.inject(SettingsService).openEmail('mailto:help@vellani.example');
      // Comparing the whole list of calls also rules out a second launch.
      expect(launchBrowser.mock.calls).toEqual(opensLink ? [['mailto:help@vellani.example']] : []);
      if (!opensLink)
        expect(open).toHaveBeenCalledWith(
          { to: ['help@vellani.example'], subject: 'Cancel Account', body: '' },
          undefined,
        );
    },
  );
});
