import { inject } from '@angular/core';
import { startContainers } from '../../analytics/container-loader';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';

/** Loads the defence against bots, which reads the app's id from a variable of the page. */
export function setPerimeterX(): void {
  if (!environment.pxEnabled) return;
  Object.assign(window, { _pxAppId: environment.pxAppId });
  void inject(TemplateService).loadScript(environment.pxScriptUrl);
}

/** Starts the tag manager's containers. */
export function initGTM(): void {
  if (environment.enableGTMTracking) startContainers();
}
