/*
 * Runs the guard in a headless app for a table of providers and users, and checks both its answer
 * and the navigation it starts itself, since it returns plain false and no UrlTree.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { HeadlessApp } from '../../testing/headless-app';
import { environment } from '../core/settings/environment';
import { RootStore } from '../state/root-state';
import { CompleteProfileGuard } from './complete-profile.guard';

const user_profile = { favorite_location_1: '12', accepted_terms: true };

describe('CompleteProfileGuard', () => {
  // An empty phone_numbers list passes because the guard asks only whether the value is truthy,
  // whereas a missing one fails.
  it.each([
    ['SESSIONM', { user_profile, phone_numbers: [] }, true],
    ['SESSIONM', null, true],
    ['SESSIONM', { user_profile }, false],
    ['SESSIONM', { user_profile: { ...user_profile, accepted_terms: false }, phone_numbers: [] }, false],
    ['PUNCHH', {}, true],
  ])('with %s lets %j pass: %s', (ssoProvider, user, passes) => {
    const app = new HeadlessApp();
    onTestFinished(() => app.close());
    Object.assign(environment, { ssoProvider, requireCompleteProfile: true });
    TestBed.inject(RootStore).dispatch('SESSIONM_USER', user);
    // The spy keeps the router still. The guard does not wait for the promise, but the call is
    // recorded before canActivate returns.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    expect(TestBed.inject(CompleteProfileGuard).canActivate()).toBe(passes);
    expect(navigate.mock.calls).toEqual(passes ? [] : [['/account/complete-profile']]);
  });
});
