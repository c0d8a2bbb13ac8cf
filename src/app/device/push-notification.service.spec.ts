/*
 * Tests the push service in two parts, both on fake Capacitor plugins. The first feeds
 * `requestPushPermissions` a list of permission states and checks its answer. The second starts
 * the whole registration, keeps the listeners that the service adds, and plays the plugin's events
 * and the app's return through them.
 */
import { TestBed } from '@angular/core/testing';
import type { PermissionState } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';
import { Subject } from 'rxjs';
import { installFakePlugins } from '../../testing/fake-plugins';
import { HeadlessApp } from '../../testing/headless-app';
import { NoopPushProvider, ZenmurPushProviders } from '../core/providers/push-provider';
import { environment } from '../core/settings/environment';
import { AppStateActions } from '../state/app/app-state-actions';
import { DeviceService } from './device.service';
import { PushNotificationService } from './push-notification.service';

describe('requestPushPermissions', () => {
  // `states` holds what the plugin answers, in the order it is asked. `opensSettings` is the
  // guest's answer to the question about the settings; where it is left out, the service is called
  // without `askSettings`.
  it.each([
    { states: ['granted'], answer: 'granted' },
    { states: ['prompt', 'denied'], answer: 'denied' },
    { states: ['prompt-with-rationale', 'granted'], answer: 'granted' },
    { states: ['denied'], answer: 'denied' },
    { states: ['denied', 'granted'], opensSettings: true, answer: 'granted' },
    { states: ['denied'], opensSettings: false, answer: 'denied' },
    { states: ['limited'], answer: undefined },
  ])('answers $answer after $states (settings opened: $opensSettings)', async (row) => {
    vi.spyOn(console, 'log').mockReturnValue();
    const states = [...row.states];
    // Checking and requesting draw from the same list, so ['prompt', 'denied'] means a check that
    // finds "prompt" and a request that is then refused.
    const next = async () => ({ receive: states.shift() as PermissionState });
    installFakePlugins({ PushNotifications: { checkPermissions: next, requestPermissions: next } });
    const device = { askToGoToSettings: async () => row.opensSettings, waitForResume: async () => {} };
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceService, useValue: device },
        { provide: AppStateActions, useValue: {} },
      ],
    });

    const push = TestBed.inject(PushNotificationService);
    expect(await push.requestPushPermissions(row.opensSettings !== undefined)).toBe(row.answer);
    // An empty list proves that no expected question to the plugin was left out.
    expect(states).toEqual([]);
  });
});

describe('push registration', () => {
  let app: HeadlessApp;
  let listeners: Record<string, (event: unknown) => void>;
  const register = vi.fn();
  const removeAllDeliveredNotifications = vi.fn();
  const resume = new Subject<void>();

  async function start(providers: unknown[], device = 'ios') {
    listeners = {};
    // Listeners are kept by event name, so that a test can call one as the plugin would.
    const addListener = async (name: string, listener: never) => {
      listeners[name] = listener;
      return { remove: async () => {} };
    };
    const removeAllListeners = async () => {};
    installFakePlugins({
      PushNotifications: { addListener, register, removeAllListeners, removeAllDeliveredNotifications },
    });
    app = new HeadlessApp([
      { provide: DeviceService, useValue: {} },
      { provide: Platform, useValue: { is: (name: string) => name === device, resume } },
      { provide: ZenmurPushProviders, useValue: providers },
    ]);
    // The service's constructor reads this flag, so it has to be set before the injection on the
    // next line.
    environment.isMobileApp = true;
    TestBed.inject(PushNotificationService);
    // The constructor doesn't wait for `init`. A timer runs after the pending promise callbacks,
    // so by then the chain of resolved fakes is through.
    await new Promise((resolve) => setTimeout(resolve));
  }

  beforeEach(() => {
    register.mockReset();
    removeAllDeliveredNotifications.mockReset();
    vi.spyOn(console, 'log').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
  });

  afterEach(() => {
    app.close();
    vi.restoreAllMocks();
  });

  it.each([
    ['ios', { apnToken: 'secret', gcmToken: undefined, gcmTokenReadability: false }],
    ['android', { apnToken: undefined, gcmToken: 'secret', fcmToken: 'secret', gcmTokenReadability: true }],
  ])('on %s stores the token and hands it to the providers, but never logs it', async (device, expected) => {
    // The spy can come after the start, because the service looks the method up on the provider
    // only when a token arrives.
    await start([NoopPushProvider], device);
    const received = vi.spyOn(TestBed.inject(NoopPushProvider), 'onPushTokenReceived');
    listeners['registration']({ value: 'secret' });
    expect(app.state.pushTokens).toMatchObject(expected);
    expect(received).toHaveBeenCalledExactlyOnceWith({ value: 'secret' });
    expect(JSON.stringify(vi.mocked(console.log).mock.calls)).not.toContain('secret');
  });

  it('clears delivered notifications at the start and on every return, also when registering fails', async () => {
    // The rejection is caught inside `init`, which goes on to clear the notifications once and to
    // subscribe to `resume`; the `next` below makes it two.
    register.mockRejectedValue('no service');
    await start([NoopPushProvider]);
    resume.next();
    expect(removeAllDeliveredNotifications).toHaveBeenCalledTimes(2);
  });

  it('does not register without providers', async () => {
    await start([]);
    // Without providers `init` isn't run at all, so there are no listeners either.
    expect([register.mock.calls, listeners]).toEqual([[], {}]);
  });
});
