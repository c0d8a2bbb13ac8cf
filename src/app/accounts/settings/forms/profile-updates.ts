import { SalesforceProfileExtras } from '../../../core/models/account/account';
import { ProfileForm } from '../../../core/models/account/profile-form';
import type { TieredLoyaltyUser } from '../../../core/models/loyalty/tiered-loyalty';
import { environment } from '../../../core/settings/environment';
import type { AppState } from '../../../state/app/app-state';
import type { ContactOptionsForm } from '../../../widgets/forms/contact-options-form';
import { toStoredBirthday } from '../../forms/birthday';
import { phoneDigits } from '../../forms/phone-number';
import type { SettingsForm } from './settings-form';

/** What a save is built from: the raw values of the two forms, and the state. */
export interface SaveInputs {
  settings: Partial<ReturnType<SettingsForm['getRawValue']>>;
  options: ContactOptionsForm['value'];
  state: Pick<AppState, 'authentication' | 'sessionmUser'>;
}

/** The profile as the settings form has it. Version 5 of the backend keeps the subscriptions in it too. */
export function buildEditedProfile({ settings, options, state }: SaveInputs): ProfileForm {
  return new ProfileForm({
    firstname: settings.firstname,
    lastname: settings.lastname,
    emailaddress: settings.emailaddress || state.authentication?.emailaddress,
    opted_in: settings.optin,
    contactnumber: phoneDigits(settings.contactdetails),
    ...(environment.supportsAPIv5 && {
      marketing_email_subscription: !!options.marketing_email_subscription,
      marketing_pn_subscription: !!options.marketing_pn_subscription,
      zip: settings.zip || null,
      birthday: toStoredBirthday(settings.birthday),
    }),
  });
}

/** The stored profile, for a save that is only about the contact options. */
export function buildStoredProfile({ settings, state }: SaveInputs, formattedPhone?: string): ProfileForm {
  const { authentication: guest } = state;
  const tieredUser = state.sessionmUser as TieredLoyaltyUser | null | undefined;
  return new ProfileForm({
    firstname: guest?.firstname,
    lastname: guest?.lastname,
    emailaddress: environment.ssoProvider === 'SESSIONM' ? tieredUser?.email : guest?.emailaddress,
    opted_in: settings.optin,
    contactnumber: formattedPhone ?? null,
  });
}

export function buildSalesforceExtras({ settings, options }: SaveInputs): SalesforceProfileExtras {
  return new SalesforceProfileExtras({
    emailOptIn: options.optin,
    smsOptIn: options.optin,
    dob: toStoredBirthday(settings.birthday),
    zipcode: settings.zip,
  });
}
