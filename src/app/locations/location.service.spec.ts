/*
 * Runs `directionsClick` once as in a browser and once as in the phone app, and checks which way
 * out it takes and what it hands over.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { DeviceService } from '../device/device.service';
import { nativeCalls } from '../native/bridge/plugin-adapter';
import { LocationService } from './location.service';

/**
 * `directions` overwrites this setting on the shared `environment` object, so `afterEach` needs
 * the first value to put it back.
 */
const { isMobileApp } = environment;
const store = new Restaurant({
  name: 'Vellani Lakeview',
  streetaddress: '3140 N Broadway',
  city: 'Chicago',
  state: 'IL',
  latitude: 41.9387,
  longitude: -87.6426,
});

describe('Directions', () => {
  const launchBrowser = vi.fn();
  // The service asks for both the setting and the platform, so the two are switched together.
  const directions = (isPhone: boolean) => {
    environment.isMobileApp = isPhone;
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceService, useValue: { launchBrowser } },
        { provide: Platform, useValue: { is: () => isPhone } },
      ],
    });
    TestBed.inject(LocationService).directionsClick(store);
  };

  // Both tests share this mock; a call left from the browser test would break
  // `not.toHaveBeenCalled` in the phone test.
  beforeEach(() => launchBrowser.mockClear());
  afterEach(() => {
    environment.isMobileApp = isMobileApp;
    vi.restoreAllMocks();
  });

  it('open in the browser by position', () => {
    directions(false);
    // The store is given no `directionsURL`, so `Restaurant` has to derive it from latitude and
    // longitude.
    expect(launchBrowser).toHaveBeenCalledWith(expect.stringContaining('41.9387,-87.6426'));
  });

  it('open in an app of the phone by address', () => {
    vi.spyOn(window, 'open').mockReturnValue(null);
    directions(true);
    expect(launchBrowser).not.toHaveBeenCalled();
    expect(nativeCalls.at(-1)).toMatchObject({
      call: 'navigate',
      options: { destination: '3140 N Broadway Chicago, IL', destinationName: 'Vellani Lakeview' },
    });
  });
});
