/*
 * Holds opening hours as calendars of ranges and turns their times from text into DateTime values.
 * A Calendar builds its ranges and hands each its own utcoffset, with which readStoreTime reads
 * start and end.
 */
import type { DateTime } from '../../time/date-time';
import { readStoreTime } from '../../time/store-time';
import { BaseModel, RawRecord } from '../base-model';

/** One opening range; it may end on the next day. */
export class CalendarRange extends BaseModel {
  calendar_id: number | null = null;
  created_at: string | null = null;
  end: DateTime | null = null;
  id: number | null = null;
  start: DateTime | null = null;
  updated_at: string | null = null;
  /** "Sun" to "Sat". */
  weekday: string | null = null;
  utcoffset: number | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    // A copy, so that the times written below don't end up in the caller's record.
    const record = { ...raw };
    for (const key of ['start', 'end']) {
      // Only text is read; a time that is already a DateTime, as when a live range is passed in
      // again, stays as it is.
      if (typeof record[key] === 'string') record[key] = readStoreTime(record[key], raw.utcoffset);
    }
    this.initialize(record);
  }
}

/** The opening hours of a restaurant for one purpose: "business", "delivery", "dispatch", "curbsidepickup" … */
export class Calendar extends BaseModel {
  created_at: string | null = null;
  id: number | null = null;
  label: string | null = null;
  store_id: number | null = null;
  type: string | null = null;
  updated_at: string | null = null;
  ranges: CalendarRange[] | null = null;
  utcoffset: number | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const { ranges, utcoffset } = raw;
    const isList = Array.isArray(ranges);
    this.initialize(
      isList ? { ...raw, ranges: ranges.map((range) => new CalendarRange({ ...range, utcoffset })) } : raw,
    );
  }
}
