/*
 * Wraps Firebase's web analytics in plain functions that work on the default app, so initializeApp
 * has to run before them.
 */
import * as analytics from '@firebase/analytics';
import { getApp } from '@firebase/app';

export { initializeApp } from '@firebase/app';

/**
 * Has to come before the other functions here: the first getAnalytics would otherwise start
 * analytics with its default settings, page views included.
 */
export function initializeWithoutPageViews(): void {
  analytics.initializeAnalytics(getApp(), { config: { send_page_view: false } });
}

export function enable(): void {
  analytics.setAnalyticsCollectionEnabled(analytics.getAnalytics(), true);
}

export function setUserId(userId?: string): void {
  analytics.setUserId(analytics.getAnalytics(), userId ?? null);
}

export function setUserProperty(name: string, value: string | null): void {
  analytics.setUserProperties(analytics.getAnalytics(), { [name]: value });
}

export function logEvent(name: string, params: object): void {
  analytics.logEvent(analytics.getAnalytics(), name, { ...params });
}
