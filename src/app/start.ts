/*
 * Passes on the page's host name before Angular starts, and logs a failed start, whose promise
 * then resolves to undefined.
 */
import { bootstrapApplication } from '@angular/platform-browser';
import { appConfig } from './app.config';
import { RootComponent } from './shell/root.component';
import { setAppleReturnHost } from './shell/start/apple-return-address';

export function start() {
  setAppleReturnHost(location.hostname);
  return bootstrapApplication(RootComponent, appConfig()).catch((failure) => console.error(failure));
}
