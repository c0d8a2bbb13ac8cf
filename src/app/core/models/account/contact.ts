import { BaseModel, RawRecord } from '../base-model';

/** The guest's phone number as the backend keeps it. */
export class ContactDetails extends BaseModel {
  contactdetails: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/** The guest's contact preferences as read. */
export class ContactOptions extends BaseModel {
  followups = true;
  upsell = true;
  emailreceipts: boolean | null = true;
  optin: boolean | null = null;
  declare sms_opt_in?: boolean;

  constructor(raw?: RawRecord | null) {
    super();
    const record = raw && { ...raw };
    for (const key of ['emailreceipts', 'optin']) {
      // The backend writes these flags as text; a record that was read before holds booleans.
      if (record?.[key] != null) record[key] = String(record[key]) === 'true';
    }
    this.initialize(record);
  }
}

/** Contact preferences to save. */
export class ContactOptionsUpdate extends BaseModel {
  followups = true;
  upsell = true;
  emailreceipts: boolean | null = true;
  optin: boolean | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}
