/*
 * Checks how the loyalty models read raw records: which parts become models, how the two profile
 * forms are told apart, and how texts, points and times are cleaned. Several tests build a model
 * from another model, because a second pass must neither lose nor convert anything again. The
 * profile tests depend on a flag in the shared environment object.
 */
import { environment } from '../../settings/environment';
import { LoyaltyAccountBalance, PunchhBalance, PunchhUser } from './loyalty';
import { LoyaltyChallenge } from './loyalty-challenge';
import { LoyaltyHistoryEvent } from './loyalty-history';
import { PunchhRedemption, PunchhReward } from './punchh-reward';
import { PurchasableReward } from './purchasable-reward';
import { LoyaltyProfile, TieredLoyaltyUser } from './tiered-loyalty';

describe('loyalty records', () => {
  // The environment is one object for the whole spec. If the flag stayed set, later profiles with
  // a firstName would take the version 5 path.
  afterEach(() => delete environment.supportsAPIv5);

  it('turns the parts of a balance into models and leaves other shapes alone', () => {
    const balance = new PunchhBalance({ active_redemptions: [{}], rewards: 'none', account_balance: {} });
    expect(balance.active_redemptions?.[0]).toBeInstanceOf(PunchhRedemption);
    expect(balance.rewards).toBe('none');
    expect(balance.account_balance).toBeInstanceOf(LoyaltyAccountBalance);
    // A part that the record lacks must leave no key behind, not even one holding undefined.
    expect(new PunchhBalance({})).not.toHaveProperty('account_balance');
  });

  it('keeps the balance that a profile already has', () => {
    const guest = new PunchhUser({ balance: { rewards: [] } });
    expect(guest.balance).toBeInstanceOf(PunchhBalance);
    // Compares identity, not content: ownForm puts the existing balance back after withParts, so
    // screens that hold it keep the same object.
    expect(new PunchhUser(guest).balance).toBe(guest.balance);
  });

  it('reads a profile in the newer form and nothing beside it', () => {
    environment.supportsAPIv5 = true;
    // The empty id list has length 0, so the external references ['7'] take its place.
    const raw = { firstName: 'Ada', favouriteLocationIds: [], favouriteLocationExtrefs: ['7'], balance: {} };
    const guest = new PunchhUser({ ...raw, termsAndConditions: 'false' });
    expect(guest).toMatchObject({
      first_name: 'Ada',
      favourite_location_ids: ['7'],
      terms_and_conditions: true,
    });
    // The version 5 reader builds a fresh record from a fixed set of keys, and balance isn't one
    // of them.
    expect(guest).not.toHaveProperty('balance');
    // The finished guest has no firstName, so the second build takes the other path and keeps
    // first_name even with the flag on.
    expect(new PunchhUser(guest).first_name).toBe('Ada');
    expect(new PunchhUser({ first_name: 'Ada', sms_subscription: true }).sms_subscription).toBe(true);
  });

  it('reads a tiered profile in the newer form, also when built again', () => {
    environment.supportsAPIv5 = true;
    const guest = new TieredLoyaltyUser({ firstName: 'Ada', favoriteLocation1: 42, activated: true });
    // The second guest is built from the first, whose user_profile key keeps it from being
    // converted again.
    for (const same of [guest, new TieredLoyaltyUser(guest)]) {
      // The raw record says activated is true, but the conversion doesn't copy that key, so the
      // default false remains.
      expect(same).toMatchObject({ first_name: 'Ada', activated: false });
      expect(same.user_profile).toBeInstanceOf(LoyaltyProfile);
      expect(same.user_profile.favorite_location_1).toBe(42);
    }
  });

  it('finds what a redemption was bought as', () => {
    const redemption = new PunchhRedemption({ redeemable_id: 123, redeemed_value: 0 });
    // Both sides turn the number 123 into the text "123", which is what lets the two be matched.
    expect(redemption.getReference()).toBe(new PurchasableReward({ redeemable_id: 123 }).getPurchaseId());
    expect(redemption.getRedeemedValue()).toBeNull();
    expect(new PunchhReward({ redemption_tracking_code: '' }).getBarcode()).toBeNull();
    expect(new LoyaltyChallenge({ challenge_id: 9 }).getId()).toBe(9);
  });

  it('breaks the lines of a description, also of a missing one', () => {
    expect(new PunchhReward({ description: 'a\nb\nc' }).getDescriptionPretty()).toBe('a<br />b<br />c');
    expect(new PunchhReward({}).getDescriptionPretty()).toBe('');
  });

  // The column after the type is the raw value. "(250)" loses its brackets and gains a minus sign,
  // "(0)" is already emptied in the constructor, and "15 PUNCHES" keeps the space before the
  // removed word.
  it.each([
    ['Redemption', 250, '-250'],
    ['Redemption', '(250)', '-250'],
    ['Redemption', '0', ''],
    ['Redemption', '(0)', ''],
    ['Redemption', '(Item)', ''],
    ['Redemption', undefined, ''],
    ['Checkin', '15 PUNCHES', '15 '],
  ])('shows a %s of %s as "%s"', (event_type, event_value, shown) => {
    expect(new LoyaltyHistoryEvent({ event_type, event_value }).event_value_points).toBe(shown);
  });

  it('reads the times of a history entry', () => {
    const entry = new LoyaltyHistoryEvent({
      event_title: 'Earned Punches',
      date: '2024-03-05T10:00:00Z',
      event_expiry: '2024-04-05 10:00:00',
    });
    expect(entry.event_title).toBe('Earned ');
    // Date.UTC counts months from 0, so 2 is March. The instant is compared because the hour shown
    // depends on the device's zone.
    expect(entry.date?.valueOf()).toBe(Date.UTC(2024, 2, 5, 10));
    // This text names no zone, so the clock time is expected to stay 10:00 wherever the test runs.
    expect(entry.event_expiry?.toISO()).toContain('2024-04-05T10:00');
    // A time that is already a DateTime is passed on as the same object instead of being parsed
    // again.
    expect(new LoyaltyHistoryEvent(entry).date).toBe(entry.date);
    expect(new LoyaltyHistoryEvent({ date: 'soon' }).date).toBeUndefined();
  });
});
