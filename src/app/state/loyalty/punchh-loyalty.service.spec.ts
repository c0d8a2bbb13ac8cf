/*
 * Runs the loyalty service against a headless app with a simulated backend, and compares what its
 * methods return with what ends up in the app state. Each test signs in under a name of its own,
 * then cuts off, refuses or restores parts of the backend to see which state survives. Tests that
 * read twice clear or expire the HTTP cache in between, so that the second read depends on the
 * backend.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { signInAs } from '../../../testing/sign-in';
import { PunchhApi } from '../../core/clients/loyalty-client';
import { HttpCache } from '../../core/http/cache/http-cache';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { LoyaltyChallenge } from '../../core/models/loyalty/loyalty-challenge';
import { PunchhRedemption, PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { WalletRewardActivation } from '../../core/models/loyalty/purchasable-reward';
import { RootStore } from '../root-state';
import { PunchhLoyaltyService } from './punchh-loyalty.service';

describe('PunchhLoyaltyService', () => {
  let loyalty: PunchhLoyaltyService;
  let api: PunchhApi;
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp();
    loyalty = TestBed.inject(PunchhLoyaltyService);
    api = TestBed.inject(PunchhApi);
  });

  afterEach(() => {
    app.close();
    // Some tests silence `console.error` or replace an API method; neither may last into the next
    // test.
    vi.restoreAllMocks();
  });

  it('stores profile, points, wallet and catalogue', async () => {
    await signInAs('ann+rewards');
    const profile = await loyalty.getLoyaltyProfile();
    // The same object, not just an equal one: callers and state share the profile.
    expect(app.state.punchhUser).toBe(profile);
    expect(app.state.loyaltyPoints).toMatchObject({
      currentPoints: 1500,
      lifetimePoints: expect.any(Number),
    });

    const { payload } = await loyalty.getWalletRewards();
    expect(app.state.walletRewards).toBe(payload);
    expect(payload.map((reward) => reward.getName())).toEqual([
      'Free Soft Serve',
      '$3 Off Any Bowl',
      'Birthday Cupcake',
    ]);
    // Nothing here asks for the catalogue by itself; it is filled along with the reads above.
    expect(app.state.purchasableRewards?.map((reward) => reward.getPrice())).toEqual([1200, 1400, 2400]);
  });

  it('spends points on a reward that is in the wallet at once', async () => {
    await signInAs('ann+buys');
    await loyalty.getLoyaltyProfile();
    await loyalty.getWalletRewards();
    const [softServe] = app.state.purchasableRewards!;
    const bought = await loyalty.purchaseReward(softServe);
    expect(bought.getImageUri()).toBe(softServe.getImageUri());
    // 1500 points less the price of 1200 leave 300.
    expect(app.state.loyaltyPoints?.currentPoints).toBe(300);
    // The purchase may resolve before the wallet has been read again, so this polls instead of
    // looking once.
    await vi.waitFor(() =>
      expect(app.state.walletRewards?.map((reward) => reward.getId())).toContain(bought.getId()),
    );

    // The 300 points left don't cover another 1200. The rejection keeps the nested shape of the
    // backend's error, where the messages are found under `base`.
    const tooDear = loyalty.purchaseReward(softServe);
    await expect(tooDear).rejects.toMatchObject({ error: { errors: { base: [expect.any(String)] } } });
  });

  it('gives a reward of the wallet its code', async () => {
    await signInAs('ann+activates');
    await loyalty.getLoyaltyProfile();
    const { payload } = await loyalty.getWalletRewards();
    const reward = payload[0] as PunchhReward;
    // The activation is built from the wallet's own entry, with that entry's id as
    // `redeemable_id`.
    const activation = new WalletRewardActivation({ ...reward, redeemable_id: reward.getId() });
    const redemption = await loyalty.purchaseReward(activation);
    expect(redemption.getBarcode()).toBeTruthy();
    await vi.waitFor(() => expect(app.state.walletRewards?.[0]).toBeInstanceOf(PunchhRedemption));
    expect(app.state.walletRewards?.[0].getImageUri()).toBeTruthy();
    // Still three: the redemption takes the place of the reward instead of joining it.
    expect(app.state.walletRewards).toHaveLength(3);
    // Asks the API directly, to show that the backend holds the redemption as well and not just
    // the app state.
    const held = (await api.getPunchhUserOffers()).map((offer) => offer.redemption_details?.getId());
    expect(held).toContain(redemption.getId());
  });

  it('does not report a purchase as failed because the rewards could not be read again', async () => {
    await signInAs('ann+offline');
    // Read before the connection goes, since the pattern then cuts off reads while the purchase
    // itself still gets through.
    const [softServe] = await api.getPunchhRedeemables();
    app.backend.disconnect(/GET/);
    const logged = vi.spyOn(console, 'error').mockReturnValue();
    expect(await loyalty.purchaseReward(softServe)).toBeInstanceOf(PunchhRedemption);
    // The failed read afterwards is logged once and doesn't reject the purchase, which would
    // invite the guest to spend the points again.
    expect(logged).toHaveBeenCalledOnce();
  });

  it('gives the code that banked money bought although the wallet can not be read', async () => {
    await signInAs('ann+banked');
    await loyalty.getLoyaltyProfile();
    app.backend.refuse(/offers/);
    const bought = new PunchhRedemption({ redemption_tracking_code: 'c1' });
    // The redemption is supplied here, so the test depends only on what the service does when the
    // offers are refused afterwards.
    vi.spyOn(api, 'createRedemptionFromBankedCurrencyPunchh').mockResolvedValue(bought);
    expect(await loyalty.createPunchhRedemptionFromBankedCurrency(2)).toBe(bought);
  });

  it('keeps points, money and rewards while the balance is out of reach, and makes none up', async () => {
    await signInAs('ann+pointless');
    app.backend.disconnect(/balance/);
    const logged = vi.spyOn(console, 'error').mockReturnValue();
    await loyalty.getLoyaltyProfile();
    // An unknown balance stays undefined rather than becoming zero, which would look like a guest
    // without points.
    expect(app.state.punchhUser).toMatchObject({ first_name: 'Ann', balance: undefined });
    expect(app.state.loyaltyPoints).toBeFalsy();
    expect(logged).toHaveBeenCalledWith('unable to retrieve user balance in punchh');
    // Without any known balance the wallet read rejects instead of giving an empty list.
    await expect(loyalty.getWalletRewards()).rejects.toBeDefined();

    app.backend.recover();
    const known = await loyalty.getLoyaltyProfile();
    // Expired entries make the next profile read go to the backend, where the balance fails again.
    TestBed.inject(HttpCache).expireAll();
    app.backend.disconnect(/balance/);
    // The profile is a new object, but it carries over the balance object of the one before, so
    // the 1500 points remain.
    expect(await loyalty.getLoyaltyProfile()).not.toBe(known);
    expect(app.state.punchhUser?.balance).toBe(known.balance);
    expect(app.state.loyaltyPoints).toMatchObject({ currentPoints: 1500 });
  });

  it('stores nothing of a guest who left meanwhile', async () => {
    await signInAs('ann+leaves');
    await loyalty.getLoyaltyProfile();
    // All three reads start while the guest is signed in and are still open when the token goes.
    const answers = Promise.all([
      loyalty.getLoyaltyProfile(),
      loyalty.getWalletRewards(),
      loyalty.fetchPunchhChallenges(),
    ]);
    const store = TestBed.inject(RootStore);
    store.dispatch('AUTHENTICATE_OAUTH', null);
    store.dispatch('PUNCHH_USER', null);
    // A read may reject once its guest is gone; what counts here is the state.
    await answers.catch(() => {});
    expect(app.state).toMatchObject({ punchhUser: null, loyaltyChallenges: [] });
    // Undefined rather than null, as no answer was ever written to it.
    expect(app.state.walletRewards).toBeUndefined();
  });

  it('tells challenges with their details, or leaves them as they were', async () => {
    await signInAs('ann+challenges');
    const challenges = await loyalty.fetchPunchhChallenges();
    expect(challenges).toHaveLength(2);
    for (const challenge of challenges) {
      expect(challenge).toBeInstanceOf(LoyaltyChallenge);
      expect(challenge).toMatchObject({ description: expect.any(String), challenge_status: 'active' });
    }
    TestBed.inject(HttpCache).forgetGuest();
    // One refused detail is enough to reject the whole call, so no list with a gap replaces the
    // complete one.
    app.backend.refuse(/challenges.62/);
    await expect(loyalty.fetchPunchhChallenges()).rejects.toBeTruthy();
    expect(app.state.loyaltyChallenges).toBe(challenges);
  });

  it("takes another service's record as a profile", async () => {
    await signInAs('ann+record');
    // A plain object behind a cast: it has none of the class's methods until the service builds a
    // `PunchhUser` from it.
    const record = { first_name: 'Ann' } as PunchhUser;
    expect(await loyalty.getLoyaltyProfile(record)).toBeInstanceOf(PunchhUser);
    // The caller's record must come back unchanged, without fields added on the way.
    expect(record).toEqual({ first_name: 'Ann' });
  });
});
