/*
 * Writes records into the page's data layer and makes sure that a tag manager container is there
 * to read them. The guest's id is pushed on construction, before any start. initProvider() then
 * runs start() once, which chooses the builder, lets init() look for containers and follows later
 * changes of the guest. Events arrive at logEvent(), which completes the record and pushes it;
 * errors of a push are caught, so they don't reach the caller.
 */
import { Injectable, type OnDestroy, inject } from '@angular/core';
import { Subscription, distinctUntilChanged, map, skip } from 'rxjs';
import { environment } from '../../core/settings/environment';
import { UtilService } from '../../core/util.service';
import { DeviceService } from '../../device/device.service';
import { appInfo } from '../../native/identity/app-info';
import { GA3EventBuilder } from '../builders/ga3-event-builder';
import { GA4v2EventBuilder } from '../builders/ga4v2-event-builder';
import { hasContainer, startContainers } from '../container-loader';
import { outgoingRecord } from '../outgoing-record';
import type { EventBuilder, EventRecord } from '../tracked-events';
import { AnalyticsProvider } from './analytics-provider';
import { logDelivery } from './provider-console';

/** By then the root view has started the containers. */
const containerCheckDelay = 500;

/**
 * Looked up anew for each push and created if absent, so records can queue up before a container
 * exists.
 */
const dataLayer = () => ((window as { dataLayer?: EventRecord[] }).dataLayer ??= []);

/** Pushes the events into the data layer, from which the tag manager's containers read them. */
@Injectable({ providedIn: 'root' })
export class ZenmurGtmService extends AnalyticsProvider<EventRecord> implements OnDestroy {
  private readonly utilService = inject(UtilService);
  private readonly deviceService = inject(DeviceService);
  private readonly subs = new Subscription();
  private starting?: Promise<void>;
  private loaded = false;

  constructor() {
    super();
    // The first record is the guest's id, so that it stands ahead of the events. start() relies on
    // this when it skips the current guest.
    this.pushUserId(this.moment.userId);
  }

  async initProvider(force = false, builder?: EventBuilder): Promise<boolean> {
    const isEnabled = environment.enableGTMTracking && Array.isArray(environment.tagManagerIds);
    // One start serves all calls; force and builder count just for the call that begins it. force
    // is handed on because init() checks the setting again.
    if (force || isEnabled) await (this.starting ??= this.start(force, builder));
    return this.hasInitialized();
  }

  hasInitialized(): boolean {
    return this.loaded;
  }

  /** Starts the containers, unless the page has done so. */
  async init(force: boolean): Promise<boolean> {
    // Looking at once could miss a container that is about to be added, and a second one would be
    // started beside it.
    await new Promise((resolve) => setTimeout(resolve, containerCheckDelay));
    if ((environment.enableGTMTracking || force) && !hasContainer()) startContainers({ defer: true });
    return true;
  }

  logEvent(event?: EventRecord): void {
    if (!event) return;
    const record = outgoingRecord(event);
    const name = record['event'];
    // Account events carry the id themselves, taken from the event's moment, so a login that is
    // delivered late still names the guest who logged in.
    if (typeof name === 'string' && /login|logout|sign_up/.test(name)) record['user_id'] = this.moment.userId;
    try {
      logDelivery(record, record);
      // The tag manager merges successive records, so items of an earlier event could linger in
      // "ecommerce". The null has to come directly before the new record.
      if (environment.supportsNullificationOfAnalyticsEcom && record['ecommerce']) {
        dataLayer().push({ ecommerce: null });
      }
      dataLayer().push(record);
    } catch {
      // A container replaces `push`, and runs its tags in it.
      console.error('Event', record, JSON.stringify(record));
    }
  }

  ngOnDestroy(): void {
    this.subs.unsubscribe();
  }

  private async start(force: boolean, builder?: EventBuilder): Promise<void> {
    // The builder is ready before the provider counts as loaded, because events may be delivered
    // from then on.
    this.eventBuilder = builder ?? (await this.createBuilder());
    this.loaded = await this.init(force);
    const laterIds = this.moment.authentication.pipe(
      skip(1),
      map((guest) => guest?.userguid),
      distinctUntilChanged(),
    );
    this.subs.add(laterIds.subscribe((userId) => this.pushUserId(userId)));
  }

  private async createBuilder(): Promise<EventBuilder> {
    // The tag manager's own setting wins over the general one, and version 3 is the fallback.
    // "4v2" anywhere in the text selects the newer builder.
    const version = String(environment.gtmGAVersion || environment.gaEventBuilder || '3');
    if (version.includes('4v2')) return new GA4v2EventBuilder(this.moment, 'gtm');
    // The events do without a version that can't be read.
    const app = environment.isMobileApp ? await appInfo.getInfo().catch(() => undefined) : undefined;
    return new GA3EventBuilder(
      this.utilService.getPlatform(),
      this.deviceService.device?.osVersion,
      app?.version,
    );
  }

  /**
   * Errors end here because the constructor calls this too: a throwing data layer would otherwise
   * keep the service from being created.
   */
  private pushUserId(userId?: string): void {
    try {
      dataLayer().push({ user_id: userId });
    } catch (failure) {
      console.error("The data layer refused the guest's id.", failure);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  push(event: EventRecord): void {
    this.logEvent(event);
  }
}
