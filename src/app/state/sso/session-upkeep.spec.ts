/*
 * Checks what happens to a session as time passes: how long a remembered e-mail address lasts, and
 * when a stored token leads to a refresh. A fake clock replaces waiting, and each test gets its
 * own HeadlessApp.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { OAuthToken } from '../../core/models/account/token';
import { AppStateActions } from '../app/app-state-actions';
import { RootStore } from '../root-state';
import { HandleRememberMeService } from './handle-remember-me.service';
import { OauthRefreshService } from './oauth-refresh.service';

describe('Between two sign-ins', () => {
  let app: HeadlessApp;

  beforeEach(() => {
    // One minute before January ends. The clock is replaced before the app is built, so the app
    // starts with the fake time.
    vi.useFakeTimers({ now: new Date(2024, 0, 31, 23, 59) });
    app = new HeadlessApp();
  });

  afterEach(() => {
    app.close();
    vi.useRealTimers();
  });

  it('the e-mail address is remembered until the month ends', () => {
    const remember = TestBed.inject(HandleRememberMeService);
    const signIn = (email: string, rememberMe: boolean) =>
      remember.rememberAndEncryptEmail({ value: { email, rememberMe } });

    expect(remember.getRememberMeEmailDecrypted()).toBeNull();
    signIn('ann@vellani.example', true);
    // Signing in without the tick must not overwrite or erase the address kept before.
    signIn('ben@vellani.example', false);
    expect(remember.getRememberMeEmailDecrypted()).toBe('ann@vellani.example');
    expect(app.state.riddleInTheDark).not.toContain('ann');

    // Moves the clock to exactly 00:00 on 1 February.
    vi.advanceTimersByTime(60_000);
    expect(remember.getRememberMeEmailDecrypted()).toBeNull();
    expect(app.state.riddleInTheDark).toBeNull();
  });

  it.each([
    { minutes: 60, refreshed: 1 },
    { minutes: 61, refreshed: 0 },
    { minutes: -5, refreshed: 1 },
  ])('a token that ends in $minutes minutes is refreshed $refreshed times', ({ minutes, refreshed }) => {
    const refresh = vi.spyOn(TestBed.inject(AppStateActions), 'refreshSessionMAuthentication');
    const store = TestBed.inject(RootStore);
    // Injected only to be created, so that it is there when the tokens arrive.
    TestBed.inject(OauthRefreshService);
    // A token without created_at or expires_in goes first, and six seconds pass before the real
    // one.
    store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken({ token: 'ageless' }));
    vi.advanceTimersByTime(6000);

    // The end is created_at plus expires_in: for 60 minutes that is 3603 seconds from now, for 61
    // it is 3663, and for -5 it lies 297 seconds back.
    const created_at = Date.now() / 1000 + 3 - 7200;
    const token = { token: 't1', created_at, expires_in: 7200 + minutes * 60 };
    store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(token));
    // Two hours outlast each of the tokens, so the count also shows that no refresh follows later
    // or repeats.
    vi.advanceTimersByTime(2 * 60 * 60_000);
    expect(refresh).toHaveBeenCalledTimes(refreshed);
  });
});
