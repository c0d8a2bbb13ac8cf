/*
 * Runs DeviceService against fake plugins, a fake Platform and the real root store. Tests set
 * `platforms`, `plugins` and `environment` first and then call `start`, because the service's
 * constructor already reads them. Alerts aren't rendered: `alert` reads them from the store and
 * `answer` plays the guest by calling their callback. The subjects `pause` and `resume` stand for
 * the app leaving and returning, while `nativeCalls` and `opened` record what reached the phone
 * and the browser window.
 */
import { TestBed } from '@angular/core/testing';
import type { PermissionState } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';
import { Subject } from 'rxjs';
import { type FakePlugins, installFakePlugins } from '../../testing/fake-plugins';
import { MobileAppSettings } from '../core/models/mobile-app-settings';
import { AlertContent } from '../core/models/screen';
import { environment } from '../core/settings/environment';
import { provideTexts } from '../core/texts/provide-texts';
import { nativeCalls } from '../native/bridge/plugin-adapter';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore, provideRootState } from '../state/root-state';
import { DeviceService } from './device.service';

describe('DeviceService', () => {
  const settings = { ...environment };
  let platforms: string[];
  let plugins: FakePlugins;
  let pause: Subject<void>;
  let resume: Subject<void>;
  let opened: ReturnType<typeof vi.spyOn>;
  let store: RootStore;

  beforeEach(() => {
    // Must happen before the service is created: without `isMobileApp` its constructor returns
    // before it asks for the device info, and `start` would wait in vain.
    Object.assign(environment, {
      isMobileApp: true,
      iosAppLink: 'https://ios',
      androidAppLink: 'https://android',
    });
    platforms = ['hybrid', 'ios'];
    plugins = {
      Device: {
        getInfo: async () => ({
          platform: 'ios',
          operatingSystem: 'ios',
          osVersion: '17',
          model: 'iPhone12,8',
          manufacturer: 'Apple',
          isVirtual: false,
          webViewVersion: '17',
        }),
      },
    };
    installFakePlugins(plugins);
    [pause, resume] = [new Subject(), new Subject()];
    opened = vi.spyOn(window, 'open').mockReturnValue(null);
    // The record is one array shared by all tests, so it is emptied in place.
    nativeCalls.length = 0;
    TestBed.configureTestingModule({
      providers: [
        provideRootState(),
        provideTexts(),
        { provide: Platform, useValue: { is: (name: string) => platforms.includes(name), pause, resume } },
        {
          provide: AppStateActions,
          // These functions read `store` only when they are called, so it may be assigned after
          // the module is configured.
          useFactory: () => ({
            setMobileAppSettings: (kept: MobileAppSettings) => store.dispatch('MOBILE_APP_SETTINGS', kept),
            setDeclinedToOpenApp: (flag: boolean) => store.dispatch('DECLINED_TO_OPEN_APP', flag),
          }),
        },
      ],
    });
    store = TestBed.inject(RootStore);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    Object.assign(environment, settings);
  });

  // Creates the service and waits for the device info, which arrives after the constructor has
  // returned. The keyboard's scrolling depends on it.
  const start = async () => {
    const device = TestBed.inject(DeviceService);
    await vi.waitFor(() => expect(device.device).toBeDefined());
    return device;
  };
  // The content counts only while `openAlert` is set, so a closed alert reads as null.
  const alert = () => {
    const { openAlert, alertContent } = store.getValue().appState;
    return openAlert ? alertContent : null;
  };
  // `expect.fail` throws while no alert is open, which makes `waitFor` try again. The alert is
  // closed before its callback runs, so an alert that the answer brings up isn't closed by
  // mistake.
  const answer = async (isYes: boolean) => {
    const content = await vi.waitFor(() => alert() ?? expect.fail('no alert'));
    store.dispatch('CLOSE_ALERT_MODAL');
    content.callback!(isYes);
  };
  // Checking and requesting take from the same queue, so the states are used up in the order of
  // the calls. With 'prompt', 'granted' the check finds 'prompt' and the request then gets
  // 'granted'.
  const locationIs = (...states: PermissionState[]) => {
    const next = vi.fn(async () => {
      const location = states.shift()!;
      return { location, coarseLocation: location };
    });
    plugins.Geolocation = { checkPermissions: next, requestPermissions: next };
    return next;
  };

  it.each<{ states: PermissionState[]; noPrompt?: boolean; granted: boolean }>([
    { states: ['granted'], granted: true },
    { states: ['prompt', 'granted'], granted: true },
    { states: ['prompt-with-rationale', 'denied'], granted: false },
    { states: ['prompt'], noPrompt: true, granted: false },
    { states: ['denied'], granted: false },
  ])('reads the location permission $states as $granted', async ({ states, noPrompt, granted }) => {
    const asked = states.length;
    const next = locationIs(...states);
    expect(await (await start()).requestLocationPermission(false, noPrompt)).toBe(granted);
    // There is one plugin call for each listed state: a prompt leads to a second call that asks
    // the guest, while a grant, a denial or `noPrompt` ends it after the first.
    expect(next).toHaveBeenCalledTimes(asked);
    expect(alert()).toBeNull();
  });

  it('offers the system settings after a denial and looks again when the guest is back', async () => {
    locationIs('denied', 'granted');
    const openIOS = vi.fn(async () => ({ status: true }));
    plugins.NativeSettings = { openIOS };
    const request = (await start()).requestLocationPermission(true);
    await answer(true);
    await vi.waitFor(() => expect(openIOS).toHaveBeenCalledWith({ option: 'app' }, undefined));
    // A Subject doesn't repeat past events, so a return sent before the service listens would be
    // lost and `request` would stay open.
    await vi.waitFor(() => expect(resume.observed).toBe(true));
    resume.next();
    expect(await request).toBe(true);
  });

  it('takes no for an answer', async () => {
    locationIs('denied');
    const request = (await start()).requestLocationPermission(true);
    await answer(false);
    expect(await request).toBe(false);
  });

  it('follows the soft keyboard and keeps the field being typed into in view', async () => {
    const device = await start();
    const field = document.body.appendChild(document.createElement('input'));
    const scrolled = (field.scrollIntoView = vi.fn());
    // The service looks for the focused element when its timer fires, so the field needs the focus
    // by then.
    field.focus();
    // The fake clock has to be in place before the event, or the handler's 800 ms timer would run
    // on the real one and `advanceTimersByTime` would not reach it.
    vi.useFakeTimers();

    window.dispatchEvent(new Event('keyboardWillShow'));
    expect(device.keyboardOpen.value).toBe(true);
    vi.advanceTimersByTime(800);
    expect(scrolled).toHaveBeenCalledWith(expect.objectContaining({ block: 'center' }));

    window.dispatchEvent(new Event('keyboardWillHide'));
    expect(device.keyboardOpen.value).toBe(false);
    field.remove();
  });

  it('leaves the phone as the guest had it, until the app ends', async () => {
    const device = await start();
    // The brightness is read on its own, apart from the device info, so `start` alone doesn't
    // guarantee it. A pause before it is known would restore nothing.
    await vi.waitFor(() => expect(device.userDefaultScreenBrightness).toBe(1));
    device.subscribeToPause();
    // Drops whatever was recorded during start-up, so that the comparison below sees the pause
    // alone.
    nativeCalls.length = 0;
    pause.next();
    expect(nativeCalls).toEqual([
      { plugin: 'ScreenBrightness', call: 'setBrightness', options: { brightness: 1 } },
      { plugin: 'Keyboard', call: 'hide' },
    ]);
    device.killSubs();
    pause.next();
    // Still the two calls of the first pause: after `killSubs` the second one reaches nobody.
    expect(nativeCalls).toHaveLength(2);
  });

  it('asks for a needed update on every return, and leads to the app store', async () => {
    const device = await start();
    device.subscribeToPause();
    resume.next();
    // A return alone brings no alert while `updateRequired` is false.
    expect(alert()).toBeNull();

    device.updateRequired = true;
    resume.next();
    expect(alert()).toMatchObject({ title: 'App Update Required', button: 'Update', backdropDismiss: false });
    // Declining opens nothing and doesn't switch the notice off: the next `resume` brings it back,
    // and only then does the yes lead to the store.
    await answer(false);
    expect(opened).not.toHaveBeenCalled();
    resume.next();
    await answer(true);
    await vi.waitFor(() => expect(opened.mock.calls[0][0]).toBe('https://ios'));
  });

  it('opens the installed app, and its page in the store for whoever lacks it', async () => {
    const device = await start();
    // Not awaited here, because the promise stays open until the alert is answered.
    const declined = device.askAboutApp();
    await answer(false);
    await declined;
    expect(store.getValue().appState.declinedToOpenApp).toBe(true);

    void device.askAboutApp();
    await answer(true);
    // The second window is opened by a 50 ms timer after the first, so the test waits for both
    // calls before it compares their order.
    await vi.waitFor(() => expect(opened).toHaveBeenCalledTimes(2));
    expect(opened.mock.calls).toEqual([
      ['vellani://', '_self'],
      ['https://ios', '_blank'],
    ]);
  });

  it.each([
    { on: 'hybrid', options: ['_system'] },
    { on: 'hybrid', force: true, options: ['_blank', 'location=no'] },
    { on: 'hybrid', supportsInAppBrowser: true, options: ['_blank', 'location=no'] },
    { on: 'desktop', force: true, options: null },
  ])('opens a page on $on with $options', async ({ on, force, options, supportsInAppBrowser = false }) => {
    platforms = [on];
    environment.supportsInAppBrowser = supportsInAppBrowser;
    const page = { show: vi.fn(), close: vi.fn(), addEventListener: vi.fn() };
    // Stands in for the plugin's window and records the options it is opened with. The desktop row
    // expects no call here, even with `force`, but a plain `window.open`.
    const open = vi.fn<InAppBrowser['open']>(() => page as unknown as InAppBrowser);
    vi.stubGlobal('cordova', { InAppBrowser: { open } });
    (await start()).launchBrowser('https://menu', force);

    expect(open.mock.calls).toEqual(options ? [['https://menu', ...options]] : []);
    expect(opened.mock.calls).toEqual(options ? [] : [['https://menu', '_blank', 'noopener, noreferrer']]);
    // Two options mean the in-app window, which has to be shown by a call of its own; '_system'
    // alone shows nothing through this object.
    expect(page.show).toHaveBeenCalledTimes(options?.length === 2 ? 1 : 0);
  });

  it('keeps what the loyalty provider knows this phone by, beside the other preferences', async () => {
    vi.spyOn(console, 'log').mockReturnValue();
    store.dispatch('MOBILE_APP_SETTINGS', new MobileAppSettings({ onboardingComplete: true }));
    // The plugin holds this very object, so replacing its methods further down changes what the
    // second run reads.
    const values = {
      getDeviceId: async () => ({ value: 'd1' }),
      getUserAgent: async () => ({ value: 'ua' }),
    };
    plugins.PunchhHelper = values;
    const device = await start();
    const kept = () => store.getValue().appState.mobileAppSettings;
    device.initializePunchhHeaders();
    const expected = { onboardingComplete: true, punchhDeviceId: 'd1', punchhUserAgent: 'ua' };
    await vi.waitFor(() => expect(kept()).toMatchObject(expected));

    // An empty id must not overwrite the one already kept: 'd1' stays, while the user agent
    // changes from 'ua' to 'ua2'.
    values.getDeviceId = async () => ({ value: '' });
    values.getUserAgent = async () => ({ value: 'ua2' });
    device.initializePunchhHeaders();
    await vi.waitFor(() => expect(kept()).toMatchObject({ ...expected, punchhUserAgent: 'ua2' }));
  });

  it("gives nothing for an alert whose dialog didn't arrive", async () => {
    const device = await start();
    // Replaces the loader of the alert's code with one that fails, as a dynamic import does
    // without a connection. The member is private, hence the cast.
    vi.spyOn(device as unknown as { kitAlert(): Promise<unknown> }, 'kitAlert').mockRejectedValue(
      new Error('offline'),
    );
    expect(await device.constructKitAlert(new AlertContent())).toBeNull();
  });
});
