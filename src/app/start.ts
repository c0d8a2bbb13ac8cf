import { bootstrapApplication } from '@angular/platform-browser';
import type { PlatformConfig } from '@ionic/angular';
import { appConfig } from './app.config';
import { RootComponent } from './shell/root.component';
import { setAppleReturnHost } from './shell/start/apple-return-address';

/** Starts the app; a phone build tried out in a browser says here that it runs inside the native shell. */
export function start(platform?: PlatformConfig) {
  setAppleReturnHost(location.hostname);
  return bootstrapApplication(RootComponent, appConfig(platform)).catch((failure) => console.error(failure));
}
