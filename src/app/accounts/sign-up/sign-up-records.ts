import { LoyaltySignUp } from '../../core/models/account/account';
import { ProfileForm } from '../../core/models/account/profile-form';
import { UserBase } from '../../core/models/account/user';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { environment } from '../../core/settings/environment';
import { toStoredBirthday } from '../forms/birthday';
import { phoneDigits } from '../forms/phone-number';
import type { SignUpValues } from './sign-up-form';
import { fillerName, placeholderEmail } from './social-values';

/** Version 5 of the backend takes a `UserBase`. */
export type SignUpRecord = LoyaltySignUp | UserBase;

/** The record that creates the account. */
export function toSignUpRecord(values: SignUpValues): SignUpRecord {
  const { password, password_confirmation } = values;
  const user = { ...toProfileFields(values), password, password_confirmation };
  if (!environment.supportsAPIv5) return new LoyaltySignUp({ user });
  return Object.assign(new UserBase(new ProfileForm(new PunchhUser(user))), { password });
}

/** The update that follows the creation. After a social sign-up it is the only carrier of the guest's consents. */
export function toProfileUpdate(values: SignUpValues, { isSocial }: { isSocial: boolean }): ProfileForm {
  const update = new ProfileForm(new PunchhUser({ ...toProfileFields(values), zip_code: values.zip }));
  if (!values.email) delete update.emailaddress;
  if (values.email === placeholderEmail) update.emailaddress = null;
  if (isSocial) leaveOutUnknown(update);
  return update;
}

/** A social identity may belong to a returning guest, whose names and phone an empty value would wipe. */
function leaveOutUnknown(update: ProfileForm): void {
  for (const field of ['firstname', 'lastname', 'contactnumber'] as const) {
    if (!update[field] || update[field] === fillerName) delete update[field];
  }
}

function toProfileFields(values: SignUpValues) {
  return {
    email: values.email,
    first_name: values.first_name,
    last_name: values.last_name,
    phone: phoneDigits(values.phone),
    terms_and_conditions: values.terms_and_conditions,
    favourite_location_ids: values.favLocation ? String(values.favLocation) : null,
    marketing_email_subscription: values.email_promo,
    marketing_pn_subscription: values.push_notifications,
    anniversary: toStoredBirthday(values.anniversary),
    birthday: toStoredBirthday(values.birthday),
    send_compliance_sms: values.send_compliance_sms,
  };
}
