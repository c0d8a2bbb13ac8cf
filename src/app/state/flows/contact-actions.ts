/*
 * Reads and saves the contact details and options of the signed-in guest.
 * `environment.supportsAPIv5` picks the source in each method: fields of `guest` and `updateUser`,
 * or requests through `oloIDPService`. Both reads run inside `orEndSession`, which may close the
 * session when they fail, while the saves never do so themselves.
 */
import { ContactDetails, ContactOptions, type ContactOptionsUpdate } from '../../core/models/account/contact';
import type { ProfileForm } from '../../core/models/account/profile-form';
import type { RawRecord } from '../../core/models/base-model';
import { AccountUpdatedEvent } from '../../core/models/events/events';
import { UserBase } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import type { AppAction } from '../app/app-state-reducer';
import { sameGuest } from '../app/same-guest';
import { SessionActions } from './session-actions';

/** How the restaurant may reach the guest. The backend's newer form keeps this in the profile. */
export abstract class ContactActions extends SessionActions {
  abstract updateUser(update: ProfileForm | UserBase): Promise<void>;

  getContactDetails(): Promise<AppAction<'USER_CONTACT_DETAILS'>> {
    return this.orEndSession(() =>
      this.readForGuest('USER_CONTACT_DETAILS', async () =>
        environment.supportsAPIv5
          ? new ContactDetails({ contactdetails: this.guest.phone })
          : this.oloIDPService.contactDetails(this.guest),
      ),
    );
  }

  /**
   * With version 5 this makes no request of its own: `emailOptIn` becomes `emailreceipts` and
   * `smsOptin` becomes `sms_opt_in`.
   */
  async getContactOptions(): Promise<void> {
    await this.orEndSession(() =>
      this.readForGuest('USER_CONTACT_OPTIONS', async () =>
        environment.supportsAPIv5
          ? new ContactOptions({ emailreceipts: this.guest.emailOptIn, sms_opt_in: this.guest.smsOptin })
          : this.oloIDPService.contactOptions(this.guest),
      ),
    );
  }

  async updateContactDetails(details: ContactDetails): Promise<void> {
    await this.readForGuest('USER_CONTACT_DETAILS', async () => {
      const { contactdetails } = details;
      if (!environment.supportsAPIv5) return this.oloIDPService.updateContactDetails(this.guest, details);
      // `updateUser` resolves with nothing, so the payload is built from the number just sent, and
      // only once the save has succeeded.
      await this.updateUser(new UserBase({ phone: contactdetails }));
      return new ContactDetails({ contactdetails });
    });
  }

  /** Saves the preferences. Whoever shows them reads them again. */
  async updateContactOptions(options: ContactOptionsUpdate): Promise<void> {
    // Turns true only after the save has resolved, so a throw at any point leaves the event below
    // reporting a failure.
    let success = false;
    try {
      await this.recorded(async () => {
        const { guest } = this;
        if (environment.supportsAPIv5) await this.updateUser(profileWith(options, guest));
        else await this.oloIDPService.updateContactOptions(guest, options);
      });
      success = true;
    } finally {
      this.eventStateActions.accountUpdated(new AccountUpdatedEvent({ type: 'profile', success }));
    }
  }

  /** A session whose own contact data can't be read is over. */
  private async orEndSession<T>(read: () => Promise<T>): Promise<T> {
    // Taken before the read, since afterwards another guest may be signed in, whose session this
    // failure must not end.
    const isSameGuest = sameGuest(this.store);
    try {
      return await read();
    } catch (failure) {
      if (isSameGuest() && this.isSessionOver(failure)) this.endSession();
      throw failure;
    }
  }
}

/**
 * Email and phone come from the guest and not from the options, so a change of preferences sends
 * the present ones along.
 */
const profileWith = (options: RawRecord, { email, phone }: UserBase) =>
  new UserBase({
    smsOptin: options['sms_opt_in'],
    emailOptIn: options['marketing_email_subscription'],
    pushOptIn: options['marketing_pn_subscription'],
    email,
    phone,
  });
