/*
 * Puts the guards through one table of state, settings and expected answer, and findDetour through
 * another. The guards run with a real router that has no routes, while the store and the platform
 * are stubs that answer just what is needed. Settings live in one shared environment object, so
 * each row writes its overlay there and the original values are put back afterwards.
 */
import { type ProviderToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import {
  type ActivatedRouteSnapshot,
  type CanActivate,
  type RouterStateSnapshot,
  provideRouter,
} from '@angular/router';
import { Platform } from '@ionic/angular/platform';
import { environment, type Environment } from '../core/settings/environment';
import type { AppState } from '../state/app/app-state';
import { RootStore } from '../state/root-state';
import { findDetour } from './app-transition.guard';
import { AuthenticatedGuard } from './authenticated.guard';
import { BasketGuard } from './basket.guard';
import { LastSessionOrderGuard } from './last-session-order.guard';
import { MenuRedirectGuard } from './menu-redirect.guard';
import { MobileAppGuard } from './mobile-app.guard';
import { OnboardingGuard } from './onboarding.guard';
import { ProductDeepLinkGuard } from './product-deep-link.guard';

/**
 * Stands for the answer true, so that the last column can hold strings alone.
 */
const pass = 'pass';
const phone = { isMobileApp: true };
/**
 * An empty authentication object is enough, because isMember asks only whether there is one.
 */
const guest = { authentication: {} };
const store = { selectedLocation: { slug: 'abc' } };

describe('guards', () => {
  // A copy, since the rows change the environment object itself and the guards read that same
  // object.
  const settings = { ...environment };
  afterEach(() => Object.assign(environment, settings));

  // Some rows lean on the settings as they come: the first OnboardingGuard row needs
  // requireOnBoarding to be on already, and the first AuthenticatedGuard row needs guestOnly to be
  // off. A selectedLocation without a slug has to count as no choice at all.
  it.each<[ProviderToken<CanActivate>, object, Partial<Environment>, string]>([
    [AuthenticatedGuard, guest, {}, pass],
    [AuthenticatedGuard, guest, { guestOnly: true }, '/'],
    [AuthenticatedGuard, {}, {}, '/'],
    [MobileAppGuard, {}, phone, pass],
    [MobileAppGuard, {}, { isMobileApp: false }, '/'],
    [LastSessionOrderGuard, { lastSessionOrder: { orderResponse: {} } }, {}, pass],
    [LastSessionOrderGuard, { lastSessionOrder: {} }, {}, '/order/recents'],
    [LastSessionOrderGuard, {}, {}, '/order/recents'],
    [BasketGuard, { basket: {}, redirect: '/rewards' }, {}, pass],
    [BasketGuard, { redirect: '/rewards' }, {}, '/rewards'],
    [BasketGuard, { redirect: '/order/my-bag' }, {}, '/order'],
    [BasketGuard, {}, {}, '/order'],
    [MenuRedirectGuard, store, {}, '/location/abc/menu'],
    [MenuRedirectGuard, {}, {}, '/location'],
    [MenuRedirectGuard, { selectedLocation: {} }, {}, '/location'],
    [ProductDeepLinkGuard, store, {}, '/location/abc/menu/bowls/green%20bowl'],
    [ProductDeepLinkGuard, {}, {}, pass],
    [ProductDeepLinkGuard, { selectedLocation: {} }, {}, pass],
    [OnboardingGuard, {}, phone, '/order/app-home'],
    [OnboardingGuard, { mobileAppSettings: { onboardingComplete: true } }, phone, pass],
    [OnboardingGuard, {}, { ...phone, requireOnBoarding: false }, pass],
    [OnboardingGuard, {}, { isMobileApp: false }, pass],
  ])('%o with %j and %j: %s', (guard, appState, overlay, expected) => {
    Object.assign(environment, overlay);
    // The platform is 'hybrid' in every row, so what turns MobileAppGuard and OnboardingGuard
    // around is isMobileApp.
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        { provide: RootStore, useValue: { getValue: () => ({ appState: appState as AppState }) } },
        { provide: Platform, useValue: { is: (name: string) => name === 'hybrid' } },
      ],
    });
    // ProductDeepLinkGuard reads these; the space in the product shows that the address gets
    // encoded, as 'green%20bowl'.
    const route = {
      params: { category: 'bowls', product: 'green bowl' },
    } as unknown as ActivatedRouteSnapshot;
    const answer = TestBed.inject(guard).canActivate(route, {} as RouterStateSnapshot);
    // A UrlTree turns into its address as a string, so redirects compare as plain text.
    expect(answer === true ? pass : String(answer)).toBe(expected);
  });
});

// The last two columns are the detour, and undefined there means that the navigation goes on as it
// was. A replay stops the detour to '/order/my-bag', yet '/order/favorites?tab=2' still becomes
// '/home/favorites?tab=2' with its query kept.
it.each([
  ['/location/abc/menu', '/order/abc/menu', false, 'forward', '/order/abc/menu'],
  ['/location/abc/menu', '/order/abc/menu', true, undefined, undefined],
  ['/location/abc/menu', '/home', false, undefined, undefined],
  ['/order/my-bag', '/order/abc/menu', false, 'forward', '/order/my-bag'],
  ['/order/my-bag', '/order/abc/menu', true, undefined, undefined],
  ['/order/recents', '/home', false, 'root', '/home/recents'],
  ['/order/favorites?tab=2', '/home', true, 'root', '/home/favorites?tab=2'],
  ['/order/recent/order-details/5', '/home', false, undefined, undefined],
  ['/order/abc/menu/fan-favorites', '/home', false, undefined, undefined],
])(
  'the phone app on the way to %s from %s (replay: %s) goes %s to %s',
  (target, current, replay, direction, url) => {
    expect(findDetour(target, current, replay)).toEqual(url && { url, direction });
  },
);
