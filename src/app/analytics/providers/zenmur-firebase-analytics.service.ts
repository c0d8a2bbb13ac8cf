/*
 * Enables the analytics plugin, then passes it the events and the guest's id. initProvider()
 * decides by the settings whether to start. start() waits for the platform, has init() enable the
 * plugin and, after a success, sets the event builder and follows the guest. Until then
 * hasInitialized() is false, by which the tracking service leaves this provider out. Failed
 * deliveries end in the console and are not repeated.
 */
import { Injectable, type OnDestroy, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { Subscription, distinctUntilChanged, map } from 'rxjs';
import { environment } from '../../core/settings/environment';
import { createAnalyticsPlugin } from '../../native/firebase-analytics';
import { GA4EventBuilder } from '../builders/ga4-event-builder';
import { GA4v2EventBuilder } from '../builders/ga4v2-event-builder';
import { outgoingRecord } from '../outgoing-record';
import type { EventBuilder, PluginEvent } from '../tracked-events';
import { AnalyticsProvider } from './analytics-provider';
import { logDelivery, tellDeveloper } from './provider-console';

/** Sends the events to the analytics plugin, and tells it who the guest is. */
@Injectable({ providedIn: 'root' })
export class ZenmurFirebaseAnalyticsService extends AnalyticsProvider<PluginEvent> implements OnDestroy {
  private readonly platform = inject(Platform);
  protected readonly plugin = createAnalyticsPlugin({
    hasWebProject: !!environment.firebaseInitOptions?.appId,
  });
  protected readonly enableFailureText: string = 'failed to enable() Firebase Analytics for web: ';
  private readonly subs = new Subscription();
  /**
   * Shared by concurrent and later calls of initProvider(), so the plugin starts once. A builder
   * given to a later call has no effect, and a failed start is not tried again.
   */
  private starting?: Promise<void>;
  private loaded = false;

  async initProvider(force = false, builder?: EventBuilder<PluginEvent>): Promise<boolean> {
    const { enableFirebaseAnalytics, isMobileApp, firebaseInitOptions } = environment;
    const isEnabled = enableFirebaseAnalytics && (isMobileApp || !!firebaseInitOptions);
    // With force the start happens whatever the settings say. Without it, the web also needs the
    // Firebase options.
    if (force || isEnabled) await (this.starting ??= this.start(builder));
    return this.hasInitialized();
  }

  hasInitialized(): boolean {
    return this.loaded;
  }

  /** Resolves with whether the plugin could be enabled. On the web it has to be initialized first. */
  async init(): Promise<boolean> {
    if (await this.enable(this.enableFailureText)) return true;
    // Initializing by options is the web's way; in the phone app the first refusal is final.
    if (environment.isMobileApp) return false;
    try {
      await this.initializeForWeb();
    } catch (failure) {
      tellDeveloper('failed to init Firebase Analytics for web: ', failure);
      return false;
    }
    tellDeveloper('success re-trying to initialize Firebase Analtics for web - will re-try to enable()');
    const isEnabled = await this.enable('failed again to enable() Firebase Analytics for web: ');
    if (isEnabled) tellDeveloper('enabled Firebase Analytics for web');
    return isEnabled;
  }

  logEvent(event?: PluginEvent): void {
    // A line that no list shows, such as cutlery, gives an empty event.
    if (!event?.name) return;
    const { name } = event;
    // The id goes to the plugin ahead of the event, so that a login already counts for its guest.
    // It comes from the event's moment, which for a kept event can differ from the guest of now.
    if (/logout|sign_out|login|sign_up/.test(name)) this.setUserId(this.moment.userId);
    const record = { name, params: outgoingRecord(event.params ?? {}) };
    logDelivery(name, record);
    // Nobody waits for this promise, so its rejection has to be handled here.
    this.plugin.logEvent(record).catch((failure) => {
      console.error('Error logging event', name, JSON.stringify(record));
      if (environment.envName.includes('prod')) return;
      console.log(
        `(this message will not be shown in production)... error logging ${name} to firebase: `,
        failure,
      );
    });
  }

  ngOnDestroy(): void {
    this.subs.unsubscribe();
  }

  protected async initializeForWeb(): Promise<void> {
    await this.plugin.initializeFirebase(environment.firebaseInitOptions);
  }

  protected watchGuest(): Subscription {
    return this.moment.authentication
      .pipe(
        map((guest) => guest?.userguid),
        distinctUntilChanged(),
      )
      .subscribe((userId) => this.setUserId(userId));
  }

  private async start(builder?: EventBuilder<PluginEvent>): Promise<void> {
    await this.platform.ready();
    this.loaded = await this.init();
    // Without the plugin there is neither a builder nor a subscription, and initProvider()
    // resolves with false.
    if (!this.loaded) return;
    this.eventBuilder = builder ?? this.createBuilder();
    this.subs.add(this.watchGuest());
  }

  private createBuilder(): EventBuilder<PluginEvent> {
    // An unset value becomes the text "undefined", which lacks "4v2" and so leads to the older
    // builder.
    const isCurrent = String(environment.gaEventBuilder).includes('4v2');
    return isCurrent ? new GA4v2EventBuilder(this.moment, 'firebase') : new GA4EventBuilder();
  }

  /**
   * Turns a rejection into false, so that init() can choose the next step without a try block for
   * each attempt.
   */
  private async enable(failureText: string): Promise<boolean> {
    try {
      await this.plugin.enable();
      return true;
    } catch (failure) {
      tellDeveloper(failureText, failure);
      return false;
    }
  }

  private setUserId(userId?: string): void {
    // The events count without an id too.
    this.plugin.setUserId({ userId }).catch(() => {});
  }
}
