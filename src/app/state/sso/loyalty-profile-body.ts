import type { ProfileForm } from '../../core/models/account/profile-form';
import type { RawRecord } from '../../core/models/base-model';

/** An empty one of these would wipe what the loyalty service knows, or be refused. */
const onlyWithValue = [
  'birthday',
  'favourite_location_ids',
  'anniversary',
  'profile_field_answers',
  'sms_subscription',
];

/** A profile in the loyalty service's words. What the form lacks is undefined, so it isn't sent and stays as it is. */
export function loyaltyProfileBody(profile: ProfileForm): RawRecord {
  const form: RawRecord = profile;
  return {
    first_name: form['firstname'],
    last_name: form['lastname'],
    email: form['emailaddress'],
    phone: form['contactnumber'],
    marketing_email_subscription: form['marketing_email_subscription'],
    marketing_pn_subscription: form['marketing_pn_subscription'],
    terms_and_conditions: form['accepted_terms'],
    apn_token: form['apn_token'],
    gcm_token: form['gcm_token'],
    gcm_token_readability: form['gcm_token_readability'],
    ...Object.fromEntries(onlyWithValue.filter((name) => form[name]).map((name) => [name, form[name]])),
  };
}
