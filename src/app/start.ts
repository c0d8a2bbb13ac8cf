import { bootstrapApplication } from '@angular/platform-browser';
import type { PlatformConfig } from '@ionic/angular';
import { appConfig } from './app.config';
import { AppComponent } from './shell/app.component';

/** Starts the app; a phone build tried out in a browser says here that it runs inside the native shell. */
export function start(platform?: PlatformConfig) {
  return bootstrapApplication(AppComponent, appConfig(platform)).catch((failure) => console.error(failure));
}
