/*
 * Hands both analytics providers to the event service, using the caller's injector because
 * inject() has no context after a lazy import.
 */
import type { Injector } from '@angular/core';
import { AnalyticsService } from '../../analytics/providers/custom-analytics.service';
import { BrazeService } from '../../analytics/providers/custom-braze.service';
import { TrackingEventService } from '../../analytics/tracking-event.service';

export function startTracking(injector: Injector): void {
  void injector.get(TrackingEventService).init([injector.get(AnalyticsService), injector.get(BrazeService)]);
}
