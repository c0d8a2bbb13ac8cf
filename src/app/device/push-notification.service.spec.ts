import { TestBed } from '@angular/core/testing';
import type { PermissionState } from '@capacitor/core';
import { installFakePlugins } from '../../testing/fake-plugins';
import { DeviceService } from './device.service';
import { PushNotificationService } from './push-notification.service';

describe('requestPushPermissions', () => {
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
    const next = async () => ({ receive: states.shift() as PermissionState });
    installFakePlugins({ PushNotifications: { checkPermissions: next, requestPermissions: next } });
    const device = { askToGoToSettings: async () => row.opensSettings, waitForResume: async () => {} };
    TestBed.configureTestingModule({ providers: [{ provide: DeviceService, useValue: device }] });

    const push = TestBed.inject(PushNotificationService);
    expect(await push.requestPushPermissions(row.opensSettings !== undefined)).toBe(row.answer);
    expect(states).toEqual([]);
  });
});
