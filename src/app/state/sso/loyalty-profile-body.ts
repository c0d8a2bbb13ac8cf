import type { ProfileForm } from '../../core/models/account/profile-form';

/** Sent only with a value: an empty one would wipe what the loyalty service knows, or be refused. */
const optionalFields = [
  'birthday',
  'favourite_location_ids',
  'anniversary',
  'profile_field_answers',
  'sms_subscription',
] as const;

/** A profile with the loyalty service's field names. A field that the form lacks is not sent and keeps its value. */
export function loyaltyProfileBody(form: ProfileForm) {
  return {
    first_name: form.firstname,
    last_name: form.lastname,
    email: form.emailaddress,
    phone: form.contactnumber,
    marketing_email_subscription: form.marketing_email_subscription,
    marketing_pn_subscription: form.marketing_pn_subscription,
    terms_and_conditions: form.accepted_terms,
    apn_token: form.apn_token,
    gcm_token: form.gcm_token,
    gcm_token_readability: form.gcm_token_readability,
    ...Object.fromEntries(optionalFields.filter((name) => form[name]).map((name) => [name, form[name]])),
  };
}
