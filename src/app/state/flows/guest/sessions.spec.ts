/*
 * Takes the headless app through signing in, resuming and losing a session while its backend
 * refuses, delays or drops chosen calls. Nearly everything is judged by the state, the events and
 * the list of calls that were sent. A bag is filled before each test of the first suite, so that
 * many of them can also check that it outlives the change of guest. The second suite checks how
 * credentials are converted for each provider.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { answerAlert, openAlert } from '../../../../testing/alerts';
import { HeadlessApp, allModes, newRegular } from '../../../../testing/headless-app';
import {
  AppleSignInRequest,
  CognitoCredentials,
  Login,
  LoyaltySignUp,
  PunchhCredentials,
  SessionmCredentials,
  SocialAuthRequest,
} from '../../../core/models/account/account';
import { extractErrorMessage } from '../../../core/http/failures';
import type { OloReward } from '../../../core/models/loyalty/olo-reward';
import { environment } from '../../../core/settings/environment';
import { OvertakenSignIn } from '../../app/sign-in-attempts';
import { StoreConfigLoader } from '../../persistence/store-config-loader';
import { RootStore } from '../../root-state';
import { LocalApiHelperService } from '../../wallet/local-api-helper.service';
import { credentialsFor } from './credentials';

describe('Signing in and out', () => {
  // The lines that beforeEach adds, written as app.bag gives them: quantity, then name.
  const bag = ['2 Apple Juice Box', '1 One Very Good Cookie'];
  let app: HeadlessApp;
  // Looks the store up at each call, because each test builds a new app.
  const events = () => TestBed.inject(RootStore).getValue().eventState;
  // Counts by the start of the line, so "DELETE /users" includes every path below it.
  const sent = (call: string) => app.backend.sent.filter((line) => line.startsWith(call)).length;

  // The bag is begun without a guest, so each log-in that follows has to take over a basket that
  // belonged to nobody.
  beforeEach(async () => {
    app = new HeadlessApp();
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 2), app.line('One Very Good Cookie')]);
  });

  afterEach(() => app.close());

  it.each([
    { what: 'the password', call: /punchhv2.login/ },
    { what: 'the ordering account', call: /getorcreate/ },
    { what: "the account's record", call: /GET .users/ },
  ])('nobody is half signed in when the backend refuses $what', async ({ call }) => {
    app.backend.refuse(call, 'Not now');
    await expect(app.signIn()).rejects.toMatchObject({ error: { message: 'Not now' } });
    const { authentication, authenticationOauth, punchhUser, errors } = app.state;
    // Null and undefined both pass: what matters is that no part of a sign-in is left behind.
    expect([authentication, authenticationOauth, punchhUser].some(Boolean)).toBe(false);
    expect(errors).toMatchObject({ error: { message: 'Not now' } });
    expect(events().accountLogin).toMatchObject({ type: 'email', success: false });
    expect(app.bag).toEqual(bag);
  });

  // These calls only follow up on a log-in whose guest is already known, so their failure must not
  // undo it.
  it.each([
    { what: 'the points', call: /balance/ },
    { what: 'a new basket', call: /baskets.create/ },
    { what: 'the lines', call: /products.batch/ },
  ])('a guest is signed in and keeps the bag although the backend refuses $what', async ({ call }) => {
    app.backend.refuse(call);
    await app.signIn();
    expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
    expect(events().accountLogin).toMatchObject({ type: 'email', success: true });
    expect(app.bag).toEqual(bag);
  });

  // Signs in with an outside account, to show that this way in can be overtaken as well.
  const eli = new AppleSignInRequest({ user: { first_name: 'Eli', external_source_id: 'apple-8' } });

  // Each row stops a log-in at another request, because a newer log-in must win at whichever of
  // them the older one is waiting. The call getorcreate appears twice since both ways of signing
  // in use it.
  it.each([
    { call: 'POST /punchhv2/login', begin: () => app.signIn() },
    { call: 'POST /users/getorcreate', begin: () => app.signIn() },
    { call: 'GET /punchhv2/balance', begin: () => app.signIn() },
    { call: 'POST /users/getorcreate', begin: () => app.actions.getOrCreateFromSocial(eli) },
  ])('a log-in that waits for $call leaves alone who has logged in since', async ({ call, begin }) => {
    // Only the first matching request is held; without once, Dana's own log-in would hang on the
    // same call.
    const release = app.backend.hold(new RegExp(call), { once: true });
    const overtaken = begin();
    // The first log-in must really be under way before the second begins, or nothing would be
    // overtaken.
    await vi.waitFor(() => expect(sent(call)).toBe(1));
    await app.signIn(newRegular('dana'));
    const { state } = app;
    expect([state.authentication!.firstname, state.punchhUser!.first_name]).toEqual(['Dana', 'Dana']);
    release();
    await expect(overtaken).rejects.toBeInstanceOf(OvertakenSignIn);
    // Compares the state object itself, not its contents: after the release the older log-in has
    // stored nothing at all.
    expect(app.state).toBe(state);
  });

  it('a log-in that fails late takes nothing from the next one', async () => {
    app.backend.refuse(/getorcreate/);
    // Combined with the refusal, this keeps the first log-in waiting for an answer that will be a
    // failure.
    const fail = app.backend.hold(/getorcreate/, { once: true });
    const overtaken = app.signIn();
    await vi.waitFor(() => expect(sent('POST /users/getorcreate')).toBe(1));
    // Lifts the refusal for Dana, whose log-in uses the same call.
    app.backend.recover();
    // Stops Dana halfway, with her token stored but her log-in unfinished. That is when a late
    // clean-up by the first log-in would do harm.
    const release = app.backend.hold(/balance/, { once: true });
    const signedIn = app.signIn(newRegular('dana'));
    await vi.waitFor(() => expect(app.state.authenticationOauth).toBeTruthy());
    fail();
    await expect(overtaken).rejects.toBeInstanceOf(OvertakenSignIn);
    release();
    await signedIn;
    // The token is checked along with the guest, since the failing log-in could have cleared
    // either of them.
    expect(app.state).toMatchObject({
      authentication: { firstname: 'Dana' },
      authenticationOauth: { access_token: expect.any(String) },
    });
    expect(app.state.errors).toBeUndefined();
  });

  it('a bag that could not be created for the member becomes theirs before its next change', async () => {
    // The log-in succeeds, but no basket can be created for the member, so the bag stays the one
    // from before.
    app.backend.disconnect(/baskets.create/);
    await app.signIn();
    app.restart();
    await TestBed.inject(StoreConfigLoader).load();
    await app.actions.getRewards();
    await app.actions.applyReward(app.state.rewards![0] as OloReward);
    // The applied reward shows that the basket now belongs to the member, and the bag shows that
    // its lines came along.
    expect(app.state.basket!.appliedrewards).toHaveLength(1);
    expect(app.bag).toEqual(bag);
  });

  it('a bag that is begun while its guest logs in takes their rewards', async () => {
    // Drops the bag from beforeEach, so that the next line added has to create a basket.
    app.actions.clearBasket();
    const release = app.backend.hold(/baskets.create/);
    const added = app.actions.addToBasket([app.line('Apple Juice Box', 2)]);
    // The first creation was for the bag of beforeEach; the second is the one being held.
    await vi.waitFor(() => expect(sent('POST /baskets/create')).toBe(2));
    const signedIn = app.signIn();
    // The guest is known while the basket is still being created without one. Releasing it earlier
    // would miss the overlap.
    await vi.waitFor(() => expect(app.state.authentication).toBeTruthy());
    release();
    await Promise.all([added, signedIn]);
    await app.actions.getRewards();
    await app.actions.applyReward(app.state.rewards![0] as OloReward);
    expect(app.state.basket!.appliedrewards).toHaveLength(1);
  });

  it('a session that the backend has ended is left once, however many calls hear of it', async () => {
    await app.signIn();
    const { id } = app.state.basket!;
    // Empties the record of calls, so that the counts below leave out the log-in.
    app.backend.sent.length = 0;
    // The pattern covers all of the guest's calls below, so that five of them hear of the ended
    // session at about the same time.
    app.backend.refuse(/users/, 'Your session has ended.', 101, 401);
    const { actions } = app;
    const calls = [
      actions.getRecentOrders(true),
      actions.getFavoriteOrders(true),
      actions.getUserAddresses(true),
      actions.getContactDetails(),
      actions.refreshZenmurUser(),
    ];
    // All five are expected to fail. Promise.all would stop at the first and leave the others
    // unobserved.
    const answers = await Promise.allSettled(calls);
    expect(answers.map(({ status }) => status)).toEqual(calls.map(() => 'rejected'));
    // The sign-out isn't awaited by the calls that set it off, so the test has to wait for its
    // last trace.
    await vi.waitFor(() => expect(events().genericTrackingEvent).toMatchObject({ event: 'logout' }));
    // Five refusals, yet one sign-out and one new basket.
    expect([sent('DELETE /users'), sent('POST /baskets/create')]).toEqual([1, 1]);
    expect(app.state.authentication).toBeNull();
    // A different basket with the same lines: the bag moves out of the member's basket into a new
    // one.
    expect(app.state.basket!.id).not.toBe(id);
    expect(app.bag).toEqual(bag);
    expect((await answerAlert('primary')).description).toEqual([expect.stringContaining('sign in again')]);
    // With the one notice answered no other is open, so the remaining calls have not queued their
    // own.
    expect(app.state.openAlert).toBe(false);
  });

  it('a session that the loyalty service refuses is over', async () => {
    await app.signIn();
    app.backend.refuse(/punchhv2/, 'Invalid token', 0, 401);
    // The rejection is beside the point here; the test is about what it does to the session.
    await app.actions.getLoyaltyRewards().catch(() => {});
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    expect((await answerAlert('primary')).description).toEqual([expect.stringContaining('sign in again')]);
  });

  // Such a page comes from something in between, not from the backend, so even a 403 is no word on
  // the session.
  it.each([200, 403])("a gateway's page with status %i ends no session", async (status) => {
    await app.signIn();
    app.backend.showPage(/punchhv2.user/, status);
    await app.actions.refreshAuthentication();
    expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
  });

  // Status 200 makes the call look successful although it names no guest. Storing that would
  // replace Ann with nobody.
  it.each([/punchhv2.user/, /GET .users.[^/]+$/])('an empty answer to %s changes no guest', async (call) => {
    await app.signIn();
    app.backend.refuse(call, 'Not now', 0, 200);
    await app.actions.refreshAuthentication();
    // Unlike refreshAuthentication, this one passes its failure on, hence the catch.
    await app.actions.refreshZenmurUser().catch(() => {});
    expect(app.state).toMatchObject({
      authentication: { firstname: 'Ann' },
      punchhUser: { email_verified: true },
    });
  });

  it('a change that is refused for an ended session says what the notice says', async () => {
    await app.signIn();
    app.backend.refuse(/tip/, 'Invalid token', 101, 401);
    // Turns the rejection into a value, so that its message can be compared with the alert's.
    const failure = await app.actions.applyTip(1, 2).catch((reason: unknown) => reason);
    // Only then is the notice left out once the guest has closed the other alert.
    expect((await openAlert()).description).toEqual([extractErrorMessage(failure)]);
  });

  it('a guest who comes back within the session is taken up again, or signed out', async () => {
    // With nobody signed in there is nothing to resume, and the state is left undefined rather
    // than set to null.
    await app.actions.refreshAuthentication();
    expect(app.state.authentication).toBeUndefined();

    await app.signIn();
    const { idpProfile } = app.state.authentication!;
    await app.actions.refreshAuthentication();
    // The very same object: the profile is carried over from before and not read again.
    expect(app.state.authentication!.idpProfile).toBe(idpProfile);
    expect(app.state.contactDetails).toMatchObject({ contactdetails: '7735550110' });

    // The contact details are read as part of resuming, so refusing them is enough to end the
    // session.
    app.backend.refuse(/contactdetails/);
    await app.actions.refreshAuthentication();
    expect(app.state.authentication).toBeNull();
    expect(app.bag).toEqual(bag);
  });

  it('a guest comes in with an outside account, and none of its codes is logged', async () => {
    // Records what is logged and keeps it out of the test's output.
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    // The authorization code is the part that must not turn up in a log when the log-in fails.
    const user = { first_name: 'Eli', external_source_id: 'apple-7', authorization_code: 'one-time' };
    app.backend.refuse(/getorcreate/);
    const request = new AppleSignInRequest({ user });
    await expect(app.actions.getOrCreateFromSocial(request)).rejects.toMatchObject({ status: 400 });
    expect(log).not.toHaveBeenCalled();
    // The failure reaches the caller but is not kept in the state.
    expect(app.state.errors).toBeUndefined();

    app.backend.recover();
    // The same request object is used again, so the failed attempt must not have spoiled it.
    await app.actions.getOrCreateFromSocial(request);
    expect(events().accountLogin).toMatchObject({ type: 'apple', success: true });
    expect(app.state.authentication).toMatchObject({
      firstname: 'Eli',
      loyaltyProfile: { first_name: 'Eli' },
    });
    expect(app.bag).toEqual(bag);
    log.mockRestore();
  });

  it.each(['authenticateWithSocial', 'siteTransferAuth'] as const)(
    '%s takes over a session that began elsewhere',
    async (takeOver) => {
      // A token that the backend doesn't know is rejected, and what was stored for it is cleared
      // to null.
      await expect(app.actions[takeOver]({ access_token: 'unknown' })).rejects.toBeTruthy();
      expect(app.state.authenticationOauth).toBeNull();

      // Logs in past the app's own actions, so the backend has a session of which the app knows
      // nothing yet.
      const elsewhere = TestBed.inject(LocalApiHelperService).loginUser(newRegular());
      const { access_token } = await firstValueFrom(elsewhere);
      await app.actions[takeOver]({ access_token: access_token.token });
      expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
      expect(app.bag).toEqual(bag);
      // Reading the orders shows that the token taken over also works for later calls.
      await app.actions.getRecentOrders();
      expect(app.state.recent).not.toHaveLength(0);
    },
  );

  it('tokens are exchanged, or the session is over here', async () => {
    await app.signIn();
    const { authentication } = app.state;
    app.backend.sent.length = 0;
    // An empty list is answered without a call, as the empty record below confirms.
    expect(await app.actions.tokenSwap([])).toBe(true);
    expect(app.backend.sent).toEqual([]);
    // A busy backend has not refused the tokens, so the guest stays the very same object.
    app.backend.refuse(/exchange/, 'Busy', 0, 503);
    expect(await app.actions.tokenSwap(['t1'])).toBe(true);
    expect(app.state.authentication).toBe(authentication);
    app.backend.recover();
    // Now the exchange brings no new token, which ends the sign-in; the answer is true all the
    // same.
    expect(await app.actions.tokenSwap(['t1'])).toBe(true);
    expect(app.state.authentication).toBeNull();
  });
});

describe('Credentials', () => {
  const login = new Login({ login: 'ann@vellani.example', password: 'Welcome1!' });
  const signUp = new LoyaltySignUp({ user: { email: 'ann@vellani.example', password: 'Welcome1!' } });
  const social = new SocialAuthRequest({ provider: 'google', providertoken: 'g-1' });

  // Covers each provider for a plain log-in, which stays a Login at OLO, then a sign-up that is
  // reduced for PUNCHH and a social request that passes through.
  it.each([
    { given: login, at: 'PUNCHH', become: PunchhCredentials },
    { given: login, at: 'SESSIONM', become: SessionmCredentials },
    { given: login, at: 'COGNITO', become: CognitoCredentials },
    { given: login, at: 'OLO', become: Login },
    { given: signUp, at: 'PUNCHH', become: PunchhCredentials },
    { given: social, at: 'PUNCHH', become: SocialAuthRequest },
  ] as const)('take the form that $at reads', ({ given, at, become }) => {
    // The response is given in every row, though only the form for COGNITO takes it.
    const credentials = credentialsFor(at, given, 'human');
    expect(credentials).toBeInstanceOf(become);
    // The two classes that come back unchanged are left out, since Login keeps the address under
    // login rather than email.
    if (become !== Login && become !== SocialAuthRequest) {
      expect(credentials).toMatchObject({ email: 'ann@vellani.example', password: 'Welcome1!' });
    }
  });

  // At OLO credentialsFor hands the sign-up back as it is, and authenticate then rejects it by
  // name.
  it('of a new account are refused by any other service', async () => {
    const app = new HeadlessApp();
    environment.ssoProvider = 'OLO';
    await expect(app.actions.authenticate(signUp)).rejects.toThrow('punchh_signup');
    expect(app.state.errors).toBeUndefined();
    // This suite has no afterEach, so the test closes its own app.
    app.close();
  });
});
