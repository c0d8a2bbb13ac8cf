/*
 * Feeds the analytics plugin with flat records of a name and parameters, replacing the inherited
 * handling of accounts, page views and generic events. Most events are shaped by the builder that
 * `initProvider` passes on, while a few are written out here; both kinds leave through `logEvent`.
 * Who the guest is travels separately, as a user id and properties that follow
 * `moment.authentication`.
 */
import { Injectable } from '@angular/core';
import type { Subscription } from 'rxjs';
import type { AuthenticatedUser } from '../../core/models/account/user';
import type {
  AccountCreatedEvent,
  AccountLoginEvent,
  GenericTrackingEvent,
  PageViewedEvent,
} from '../../core/models/events/events';
import { environment } from '../../core/settings/environment';
import { webAnalytics } from '../../native/firebase-analytics';
import { GA4v2EventBuilder } from '../builders/ga4v2-event-builder';
import type { PluginEvent } from '../tracked-events';
import { optInParams } from './analytics-provider';
import { toBrandEvent } from './custom-generic-events';
import { ZenmurFirebaseAnalyticsService } from './zenmur-firebase-analytics.service';

/** Members that only some identity providers send. */
interface MarketingProfile {
  user_id?: string | number;
  sparkfly_member_loyalty_identifier?: string;
  pushNotificationOptIn?: boolean;
  emailMarketingOptIn?: boolean;
}

/**
 * The cast checks nothing, so any member may be missing at run time. An absent record becomes an
 * empty object, which lets callers read members without a guard.
 */
const asMarketingProfile = (record?: object | null) => (record ?? {}) as MarketingProfile;

/** The brand's provider for the analytics plugin: always on, with its own rules for accounts and generic events. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService extends ZenmurFirebaseAnalyticsService {
  protected override readonly enableFailureText = 'failed to enable() Firebase Analytics for: ';

  override initProvider(): Promise<boolean> {
    // The builder gets the `moment` holder itself and therefore sees each later event's basket and
    // address.
    return super.initProvider(true, new GA4v2EventBuilder(this.moment, 'firebase'));
  }

  navigationTabClick(label: string): void {
    this.logEvent({ name: 'navigation_click', params: { link_text: label } });
  }

  /** A guest opens one of the brand's pages in a social network. */
  share(method: string): void {
    this.logEvent({ name: 'share', params: { method } });
  }

  /** A sign-in with Apple or Facebook on the sign-up page is a sign-up. */
  override accountLogin(payload: AccountLoginEvent): void {
    // Any router address containing `signup` counts, whatever the type of sign-in. It is the
    // address from when the event was raised, so a guest who has moved on since is still counted
    // as signing up.
    if (this.moment.value.url.includes('signup')) this.accountCreated(payload as AccountCreatedEvent);
    else super.accountLogin(payload);
  }

  override accountCreated(payload: AccountCreatedEvent): void {
    const guest = this.moment.value.authentication;
    // Consents are read from the guest's record and not from the payload, so without a guest in
    // the moment not even the sign-up is reported.
    if (!payload.success || !guest) return;
    const profile = asMarketingProfile(guest.idpProfile);
    const params = optInParams('signup');
    this.logEvent(this.eventBuilder?.accountCreated(payload));
    // Logged directly, so these opt-ins bypass `toBrandEvent`; those that the inherited
    // `accountUpdated` raises pass through it. Loyalty is reported for each new account, with no
    // look at a loyalty id.
    this.logEvent({ name: 'optin_loyalty', params });
    if (profile.pushNotificationOptIn) this.logEvent({ name: 'optin_push', params });
    if (profile.emailMarketingOptIn) this.logEvent({ name: 'optin_email', params });
  }

  /** Unlike the builder's page view, this one has no default title. */
  override pageViewed(payload: PageViewedEvent): void {
    const title = payload.title || null;
    this.logEvent(
      environment.isMobileApp
        ? { name: 'screen_view', params: { screen_name: title } }
        : { name: 'page_view', params: { page_title: title, page_location: this.moment.value.href } },
    );
  }

  override genericTrackingEvent(payload: GenericTrackingEvent): void {
    const event = toBrandEvent(payload);
    // When `toBrandEvent` returns nothing, the event is dropped here.
    if (event) super.genericTrackingEvent(event);
  }

  override logEvent(event?: PluginEvent): void {
    if (!environment.production) {
      console.log('(this message will not be logged in production) analytics event: ', event);
    }
    super.logEvent(event);
  }

  protected override async initializeForWeb(): Promise<void> {
    await super.initializeForWeb();
    // Page views are reported by `pageViewed`, so automatic ones would count the same page twice.
    webAnalytics.initializeWithoutPageViews();
  }

  protected override watchGuest(): Subscription {
    // Runs at once for the current guest, since the subject replays its value, and again whenever
    // the record is replaced. After a sign-out it passes on an undefined id.
    return this.moment.authentication.subscribe((guest) => {
      this.identify(guest?.userguid);
      this.describe(guest);
    });
  }

  private identify(userId?: string): void {
    if (!environment.isMobileApp) return webAnalytics.setUserId(userId);
    this.plugin.setUserId({ userId }).catch((failure) => {
      this.logEvent({ name: 'error_setting_firebase_user', params: { error_msg: JSON.stringify(failure) } });
    });
  }

  private describe(guest?: AuthenticatedUser | null): void {
    const own = asMarketingProfile(guest);
    const loyaltyId = asMarketingProfile(guest?.idpProfile).sparkfly_member_loyalty_identifier;
    // The identity provider's loyalty id goes before the guest's own. Without a guest the values
    // are null and the text "false", which are still sent so that they replace those of the guest
    // before.
    const properties = {
      loyalty_id: loyaltyId || own.sparkfly_member_loyalty_identifier || null,
      loyalty_state: String(Boolean(guest?.userguid || own.user_id)),
    };
    for (const [name, value] of Object.entries(properties)) {
      // The events count without them too.
      this.plugin.setUserProperty({ name, value }).catch(() => {});
    }
  }
}
