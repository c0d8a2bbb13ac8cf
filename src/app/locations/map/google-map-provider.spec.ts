/*
 * Checks that `initMap` loads the Google Maps script through the provider and passes on whether it
 * loaded, with the script loader replaced by a mock.
 */
import { TestBed } from '@angular/core/testing';
import { ZenmurMapProvider } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';
import { GoogleMapProvider } from './google-map-provider';
import { MapProviderService } from './map-provider.service';

const { gmapKey } = environment;
afterEach(() => void (environment.gmapKey = gmapKey));

it.each([true, false])('loads the library with the key of the deployment (there: %s)', async (loaded) => {
  // The ampersand shows that the key gets encoded: left as it is, it would end the `key` parameter
  // after `a`.
  environment.gmapKey = 'a&b';
  const loadScript = vi.fn().mockResolvedValue({ loaded });
  TestBed.configureTestingModule({
    providers: [
      { provide: ZenmurMapProvider, useExisting: GoogleMapProvider },
      { provide: TemplateService, useValue: { loadScript } },
    ],
  });
  expect(await TestBed.inject(MapProviderService).initMap()).toBe(loaded);
  expect(loadScript).toHaveBeenCalledWith('https://maps.googleapis.com/maps/api/js?key=a%26b');
});
