/*
 * Starts the analytics providers and empties the event log into them. The settings choose the
 * built-in providers, and init() adds the caller's, waits for all to start and keeps those that
 * are active. From the first successful init() on, a subscription to the log delivers the backlog
 * and then whatever is added. Before each delivery the shared moment is set to that of the entry,
 * so providers see the basket and guest of that time.
 */
import { Injectable, type OnDestroy, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { Subscription, startWith, timer } from 'rxjs';
import { environment } from '../core/settings/environment';
import { EventLog, type LogEntry } from './event-log';
import { EventMoment } from './event-moment';
import { ZenmurFirebaseAnalyticsService } from './providers/zenmur-firebase-analytics.service';
import { ZenmurGtmService } from './providers/zenmur-gtm.service';
import type { EventHandlers, TrackingProvider } from './tracked-events';

/**
 * Milliseconds after the service is created. If init() has succeeded by then, the timer's call
 * just leads to the warning.
 */
const automaticStart = 2500;
const lists = new Set<LogEntry['name']>(['addedToBasket', 'removedFromBasket', 'productImpressions']);

/** Hands each event to every active provider: first those that were kept, then each as it is raised. */
@Injectable({ providedIn: 'root' })
export class TrackingEventService implements OnDestroy {
  private readonly platform = inject(Platform);
  private readonly log = inject(EventLog);
  private readonly moment = inject(EventMoment);
  private readonly subs = new Subscription();
  private analyticProviders: TrackingProvider[] = [];
  private initialized = false;

  constructor() {
    if (environment.enableGTMTracking) this.analyticProviders.push(inject(ZenmurGtmService));
    if (environment.enableFirebaseAnalytics) {
      this.analyticProviders.push(inject(ZenmurFirebaseAnalyticsService));
    }
    if (!environment.disableAnalyticsAutoInit) {
      this.subs.add(timer(automaticStart).subscribe(() => void this.init()));
    }
  }

  async init(extraProviders: TrackingProvider[] = []): Promise<void> {
    await this.platform.ready();
    // The set keeps a provider that is handed in twice from receiving each event twice.
    this.analyticProviders = [...new Set([...this.analyticProviders, ...extraProviders])];
    const asked = this.analyticProviders;
    // A start that rejects doesn't hold up the others; the filter below then removes that
    // provider.
    await Promise.allSettled(asked.map(async (provider) => provider.initProvider()));
    // A provider that another call has added meanwhile may still be starting.
    this.analyticProviders = this.analyticProviders.filter(
      (provider) => provider.hasInitialized() || !asked.includes(provider),
    );
    // The log keeps its entries in this case, and a later call with another provider can still
    // deliver them.
    if (!this.analyticProviders.length) return;
    if (this.initialized) return warnOfSecondInit();
    this.initialized = true;
    // The initial null triggers a delivery at once, without waiting for the next event.
    this.subs.add(this.log.added.pipe(startWith(null)).subscribe(() => this.deliverKeptEvents()));
  }

  ngOnDestroy(): void {
    this.subs.unsubscribe();
  }

  private deliverKeptEvents(): void {
    // The log is emptied before the loop, so an event raised during a delivery is picked up by its
    // own call and nothing is delivered twice.
    for (const entry of this.log.entries.splice(0)) {
      // Set even for entries without an operation: a kept change of the guest thus reaches the
      // providers that follow it, in its right place among the events.
      this.moment.next(entry.moment);
      const operation = operationFor(entry);
      if (!operation) continue;
      for (const provider of this.analyticProviders) {
        // Caught for each provider separately, so the remaining ones still get the event.
        try {
          provider[operation]?.(entry.payload as never);
        } catch (failure) {
          console.error(`The event ${operation} was lost for one provider.`, failure);
        }
      }
    }
  }
}

/** Undefined for an entry that no provider gets. */
function operationFor({ name, payload }: LogEntry): keyof EventHandlers | undefined {
  if (name === 'guest' || name === 'context' || name === 'confirmationPageViewed') return undefined;
  // An empty list counts as a payload, while other events need a truthy one: [] passes for
  // "addedToBasket", an empty label for a tab click doesn't.
  if (lists.has(name) ? !Array.isArray(payload) : !payload) return undefined;
  return name === 'checkout' ? 'checkoutConversion' : name;
}

function warnOfSecondInit(): void {
  if (environment.production) return;
  console.warn(
    '(this message will not be shown in production) TrackingEventService init was called more than once! If this was intentional, carry on',
  );
}
