import { BaseModel, RawRecord } from '../base-model';

/** The ready time that the guest asks for, as wall-clock time at the restaurant. */
export class TimeWanted extends BaseModel {
  day: number | null = null;
  hour: number | null = null;
  minute: number | null = null;
  /** 1 to 12. */
  month: number | null = null;
  year: number | null = null;
  /** The restaurant holds the order until the guest says so. */
  ismanualfire = false;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }

  /** The instant at which clocks so many hours from UTC show this time. */
  getDateObject(offset = 0): Date {
    const { year, month, day, hour, minute } = this;
    const utc = Date.UTC(Number(year), Number(month) - 1, Number(day), Number(hour), Number(minute));
    return new Date(utc - offset * 3_600_000);
  }
}
