import { Injectable, inject } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';
import { MapProviderBase } from './map-provider-base';

/** Makes the Google Maps library available to the page, and draws no map of its own. */
@Injectable({ providedIn: 'root' })
export class GoogleMapProvider extends MapProviderBase {
  private readonly scripts = inject(TemplateService);

  override async initMap(): Promise<true> {
    const key = encodeURIComponent(environment.gmapKey);
    const { loaded } = await this.scripts.loadScript(`https://maps.googleapis.com/maps/api/js?key=${key}`);
    if (!loaded) throw new Error('Google Maps could not be loaded.');
    return true;
  }
}
