import { SurveyQuestion } from './account';
import { ContactOptions } from './contact';
import { IdpProfile, ProfileForm } from './profile-form';
import { PunchhUser } from '../loyalty/loyalty';
import { TieredLoyaltyUser } from '../loyalty/tiered-loyalty';

describe('account records', () => {
  it.each([
    [
      { emailreceipts: 'false', optin: 'true' },
      { emailreceipts: false, optin: true },
    ],
    [{}, { followups: true, upsell: true, emailreceipts: true, optin: null }],
    [{ emailreceipts: null }, { emailreceipts: null }],
  ])('reads the contact preferences %o, once or twice', (raw, expected) => {
    expect(new ContactOptions(raw)).toMatchObject(expected);
    expect(new ContactOptions(new ContactOptions(raw))).toMatchObject(expected);
  });

  it("strips an identity provider's prefixes", () => {
    const raw = { 'custom:vip': 'true', vip: 'old', 'custom:zipcode': '10001', phone_number: '+12345678901' };
    const profile = new IdpProfile(raw);
    expect({ ...profile }).toEqual({ vip: true, zipcode: '10001', phone_number: '2345678901' });
    expect(raw).toHaveProperty('custom:vip');
  });

  it('splits the answers of a survey question', () => {
    const question = new SurveyQuestion({ answer_options: 'Red|Green|Blue' });
    expect(question.answer_options).toEqual(['Red', 'Green', 'Blue']);
    expect(new SurveyQuestion(question).answer_options).toEqual(['Red', 'Green', 'Blue']);
    expect(new SurveyQuestion({ answer_options: 'Red' }).answer_options).toEqual(['Red']);
  });

  it('reads a loyalty profile into the form and leaves out what it lacks', () => {
    const form = new ProfileForm(new PunchhUser({ first_name: 'Ada', zip_code: '10001', balance: {} }));
    expect(form).toMatchObject({ firstname: 'Ada', zip: '10001' });
    expect(JSON.parse(JSON.stringify(form))).toEqual({
      favorite_location_1: null,
      firstname: 'Ada',
      zip: '10001',
    });
  });

  it('reads a tiered profile with its first phone number, or none', () => {
    const guest = { first_name: 'Ada', user_profile: { birthday: '1990-01-02' } };
    expect(new ProfileForm(new TieredLoyaltyUser(guest))).toMatchObject({
      firstname: 'Ada',
      birthday: '1990-01-02',
      contactnumber: null,
    });
    const reachable = new TieredLoyaltyUser({
      ...guest,
      phone_numbers: [{ phone_number: '1' }, { phone_number: '2' }],
    });
    expect(new ProfileForm(reachable).contactnumber).toBe('1');
  });

  it('reads phone and postal code from the names that other records use', () => {
    expect(new ProfileForm({ contactdetails: '234', contactnumber: null }).contactnumber).toBe('234');
    expect(new ProfileForm(new IdpProfile({ zipcode: '10001' })).zip).toBe('10001');
  });
});
