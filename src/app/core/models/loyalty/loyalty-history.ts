import { DateTime } from '../../time/date-time';
import { OpenRecord, RawRecord } from '../base-model';
import { LoyaltyHistoryType } from '../enums';

/** One entry of the guest's loyalty history. */
export class LoyaltyHistoryEvent extends OpenRecord {
  declare event_title?: string;
  /** Points, an amount or "Item". */
  declare event_value?: string;
  declare description?: string;
  /** On the device's clock. */
  declare date?: DateTime;
  declare event_expiry?: DateTime;
  declare event_type?: `${LoyaltyHistoryType}`;

  constructor(raw?: RawRecord | null) {
    super(raw && cleaned(raw));
  }

  // The platform's interface: nothing in this app uses what follows.

  get event_value_points(): string | undefined {
    return this.event_type === LoyaltyHistoryType.REDEMPTION
      ? this.formatRedemptionPoints()
      : this.event_value;
  }

  /** Spent points with a minus sign; empty when nothing was spent or a thing was given away. */
  formatRedemptionPoints(): string {
    const value = (this.event_value ?? '').replace(/[{}()]/g, '');
    return ['', '0', 'Item'].includes(value) ? '' : `-${value}`;
  }
}

/** The service counts in its own "punches", a word that this brand's guests never see. */
function cleaned(raw: RawRecord): RawRecord {
  const record = { ...raw };
  for (const key of ['event_title', 'event_value', 'description']) {
    if (record[key] != null) record[key] = String(record[key]).replace(/punches/i, '');
  }
  for (const key of ['date', 'event_expiry']) {
    if (record[key]) record[key] = readTime(record[key]);
  }
  if (record.event_value != null) record.event_value = record.event_value.replace('(0)', '');
  return record;
}

function readTime(time: string | DateTime): DateTime | undefined {
  const moment = time instanceof DateTime ? time : DateTime.fromISO(time).setZone(null);
  return moment.isValid ? moment : undefined;
}
