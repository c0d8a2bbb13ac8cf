/** Minutes east of UTC, or null for the clock of the device. */
type Zone = number | null;

const minute = 60_000;
const sizes = { second: 1000, minute, hour: 60 * minute, day: 24 * 60 * minute };
const iso = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d)(:\d\d)?(\.\d{1,3})?\d*)? ?(?:(Z)|([+-])(\d\d):?(\d\d))?$/;

/**
 * A moment, and the clock on which it is read. It knows two kinds of clocks, which is all that the app meets: one at a
 * fixed distance from UTC, as restaurants have it, and the device's with its summer time. A library, which knows all
 * the others too, would add 25 KB to the first page.
 */
export class DateTime {
  private constructor(
    private readonly moment: number,
    readonly zone: Zone,
  ) {}

  /** The present, on the device's clock. */
  static now(): DateTime {
    return new DateTime(Date.now(), null);
  }

  static fromJSDate(date: Date): DateTime {
    return new DateTime(date.getTime(), null);
  }

  /** Stays on the clock that the text names, else it is on the device's; not valid when the text is no time. */
  static fromISO(text: string): DateTime {
    const [, date, time = '00:00', seconds = ':00', fraction = '', utc, sign, hours, minutes] =
      iso.exec(text) ?? [];
    const written = `${date}T${time}${seconds}`;
    const wall = Date.parse(`${written}${fraction}Z`);
    // A day that the month doesn't have would count on into the next one.
    const exists = !isNaN(wall) && new Date(wall).toISOString().startsWith(written);
    const distance = Number(hours) * 60 + Number(minutes);
    const zone = utc ? 0 : sign ? (sign === '-' ? -distance : distance) : null;
    return new DateTime(0, zone).showing(exists ? wall : NaN);
  }

  get isValid(): boolean {
    return !isNaN(this.moment);
  }

  /** Minutes east of UTC. */
  get offset(): number {
    return this.zone ?? -new Date(this.moment).getTimezoneOffset();
  }

  get year(): number {
    return this.wall.getUTCFullYear();
  }

  /** 1 is January. */
  get month(): number {
    return this.wall.getUTCMonth() + 1;
  }

  get day(): number {
    return this.wall.getUTCDate();
  }

  /** 1 is Monday, 7 is Sunday. */
  get weekday(): number {
    return this.wall.getUTCDay() || 7;
  }

  get hour(): number {
    return this.wall.getUTCHours();
  }

  get minute(): number {
    return this.wall.getUTCMinutes();
  }

  get second(): number {
    return this.wall.getUTCSeconds();
  }

  /** The same moment on another clock. */
  setZone(zone: Zone): DateTime {
    return new DateTime(this.moment, zone);
  }

  /** The same day at another time. */
  set({ hour = this.hour, minute = this.minute }: { hour?: number; minute?: number }): DateTime {
    return this.showing(this.wall.setUTCHours(hour, minute));
  }

  startOf(unit: keyof typeof sizes): DateTime {
    return this.showing(Math.floor(this.wall.getTime() / sizes[unit]) * sizes[unit]);
  }

  /** Years and days later it is as late on the clock; hours and minutes are time that passes. */
  plus({ years = 0, days = 0, hours = 0, minutes = 0 }): DateTime {
    const later = years || days ? this.plusDates(years, days) : this;
    return new DateTime(later.moment + hours * sizes.hour + minutes * minute, this.zone);
  }

  minus({ days = 0, hours = 0, minutes = 0 }): DateTime {
    return this.plus({ days: -days, hours: -hours, minutes: -minutes });
  }

  /** How much later this is than `other`, with fractions; days are counted on the clock. */
  diff(other: DateTime, unit: keyof typeof sizes): number {
    const passed =
      unit === 'day'
        ? this.wall.getTime() - other.setZone(this.zone).wall.getTime()
        : this.moment - other.moment;
    return passed / sizes[unit];
  }

  /** Whether both fall on one date of this clock. */
  isSameDay(other: DateTime): boolean {
    return this.startOf('day').moment === other.setZone(this.zone).startOf('day').moment;
  }

  /** Milliseconds since 1970, by which times are compared. */
  valueOf(): number {
    return this.moment;
  }

  /** "2024-01-05T10:30:00.000-05:00"; null when this is no valid time. */
  toISO(): string | null {
    if (!this.isValid) return null;
    const { offset } = this;
    const wall = this.wall.toISOString();
    const distance = new Date(Math.abs(offset) * minute).toISOString().slice(11, 16);
    return offset ? wall.slice(0, -1) + (offset > 0 ? '+' : '-') + distance : wall;
  }

  toJSON(): string | null {
    return this.toISO();
  }

  toString(): string {
    return this.toISO() ?? 'Invalid DateTime';
  }

  private plusDates(years: number, days: number): DateTime {
    const { wall } = this;
    const month = wall.getUTCMonth();
    wall.setUTCFullYear(wall.getUTCFullYear() + years);
    // A year after 29 February is the 28th.
    if (wall.getUTCMonth() !== month) wall.setUTCDate(0);
    return this.showing(wall.getTime() + days * sizes.day);
  }

  /** What the clock shows, as if it were UTC. */
  private get wall(): Date {
    if (this.zone !== null) return new Date(this.moment + this.zone * minute);
    // Read off the device: a century ago many places were seconds apart from UTC, which its offset leaves out.
    const clock = new Date(this.moment);
    const wall = new Date(0);
    wall.setUTCFullYear(clock.getFullYear(), clock.getMonth(), clock.getDate());
    wall.setUTCHours(clock.getHours(), clock.getMinutes(), clock.getSeconds(), clock.getMilliseconds());
    return wall;
  }

  /** The moment at which this clock shows that time; in the hour that comes twice in autumn, without leaving it. */
  private showing(wall: number): DateTime {
    const time = new DateTime(wall - this.offset * minute, this.zone);
    if (this.zone !== null || !time.isValid || time.wall.getTime() === wall) return time;
    // A text that names no zone is read on the device's clock.
    return new DateTime(Date.parse(new Date(wall).toISOString().slice(0, -1)), null);
  }
}
