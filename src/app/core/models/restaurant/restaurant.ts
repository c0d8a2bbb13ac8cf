import { environment } from '../../settings/environment';
import { atStore, getNow } from '../../time/store-time';
import { BaseModel, RawRecord, withParts } from '../base-model';
import { CustomFieldDefinition } from '../basket/basket-parts';
import { Calendar, CalendarRange } from './calendar';
import { DayHours, HoursToday, dayOf, hoursText, hoursToday, weekRanges } from './hours';
import { Menu } from '../menu/menu';

/** What the platform adds to a restaurant. */
interface RestaurantExtras {
  /** The system that the calendars come from; "olo" is the ordering backend's own. */
  calendars_source?: string;
  /** Address of an outside site: choosing the restaurant leads there. */
  redirect?: string;
  primary_pci_provider?: string;
}

/** A restaurant; its hours are worked out once, on its own clock, when it is built. */
export class Restaurant extends BaseModel {
  id: number | string | null = null;
  name: string | null = null;
  storename: string | null = null;
  slug: string | null = null;
  extref: string | null = null;
  streetaddress: string | null = null;
  crossstreet: string | null = null;
  city: string | null = null;
  state: string | null = null;
  zip: string | null = null;
  country: string | null = null;
  telephone: string | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  /** Miles from the place that the guest searched around. */
  distance: number | null = null;
  /** Hours east of UTC. */
  utcoffset: number | null = null;
  calendars: Calendar[] | null = null;

  canpickup: boolean | null = null;
  supportscurbside: boolean | null = null;
  supportsdrivethru: boolean | null = null;
  supportsdinein: boolean | null = null;
  /** Delivers with its own drivers. */
  candeliver: boolean | null = null;
  /** Delivers by courier. */
  supportsdispatch: boolean | null = null;
  supportsonlineordering: boolean | null = null;
  isavailable: boolean | null = null;
  /** Why nobody can order here at the moment. */
  availabilitymessage: string | null = null;

  /** "asap", "advance" and "manualfire". */
  supportedtimemodes: string[] = [];
  supportsmanualfire: boolean | null = null;
  allowhandoffchoiceatmanualfire: boolean | null = null;
  advanceonly: boolean | null = null;
  advanceorderdays: number | null = null;
  acceptsordersbeforeopening: boolean | null = null;
  acceptsordersuntilclosing: boolean | null = null;

  minimumdeliveryorder: number | null = null;
  maximumpayinstoreorder: number | null = null;
  deliveryfee: number | null = null;
  deliveryarea: string | null = null;
  'dispatch-distance': number | null = null;
  supportsbaskettransfers: boolean | null = null;
  supportssplitpayments: boolean | null = null;
  supportstip: boolean | null = null;
  supportscoupons: boolean | null = null;
  supportedcardtypes: string | null = null;
  supportsfeedback: boolean | null = null;
  supportsgrouporders: boolean | null = null;
  supportsguestordering: boolean | null = null;
  supportsloyalty: boolean | null = null;
  supportsnationalmenu: boolean | null = null;
  supportsproductrecipientnames: boolean | null = null;
  supportsspecialinstructions: boolean | null = null;
  specialinstructionsmaxlength: number | null = null;
  productrecipientnamelabel: string | null = null;
  requiresphonenumber: boolean | null = null;
  customfields: CustomFieldDefinition[] = [];

  brand: string | null = null;
  customerfacingmessage: string | null = null;
  hasolopass: boolean | null = null;
  header_image_url: string | null = null;
  is_coming_soon: boolean | null = null;
  metadata: any = null;
  mobileurl: string | null = null;
  url: string | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;
  menu: Menu | null = null;
  hideFromSearch = false;
  zenmur: RestaurantExtras | null = null;
  declare labels?: { key: string; value: string }[];

  carryoutHoursLabel: DayHours[] | null = null;
  dispatchHoursLabel: DayHours[] | null = null;
  hasHoursForToday: boolean | null = null;
  hoursLabelToday: string | null = null;
  /** Open when the record was built; ask `isOpenForBusiness` for the present. */
  isOpen: boolean | null = null;
  directionsURL: string;
  /** The guest's loyalty profile names it as a favourite. */
  externalFavorite = false;

  constructor(raw?: RawRecord | null) {
    super();
    this.directionsURL = directionsTo(raw);
    if (!raw) return;
    const record = withParts(raw, { customfields: [CustomFieldDefinition] });
    if (record.calendars) record.calendars = readCalendars(record);
    if (record.isavailable === false) record.supportsonlineordering = false;
    const message = record.availabilitymessage;
    if (message) record.availabilitymessage = environment.availabilityMessages[message] ?? message;
    this.initialize(record);
    this.initializeHours();
    // Last, because the menu reads the hours of its restaurant.
    if (this.menu && !(this.menu instanceof Menu)) {
      this.menu = new Menu({ ...(this.menu as RawRecord), restaurant: this });
    }
  }

  initializeHours(): void {
    if (!this.calendars) return;
    this.carryoutHoursLabel = this.generateLabels('business');
    this.dispatchHoursLabel = this.generateLabels(this.candeliver ? 'delivery' : 'dispatch');
    const today = this.getHoursForToday();
    this.hasHoursForToday = today.hasHoursToday;
    this.hoursLabelToday = this.getLabel(today);
    this.determineIfOpen();
  }

  /** The week's hours of one calendar, Sunday first. */
  generateLabels(type: string): DayHours[] {
    return weekRanges(this.getHours(type)?.ranges).map(({ day, range }) => this.getLabelObj(range ?? day));
  }

  canDeliver(): boolean {
    return Boolean(this.supportsdispatch || this.candeliver);
  }

  getDeliveryMode(): 'delivery' | 'dispatch' | 'pickup' {
    if (this.candeliver) return 'delivery';
    return this.supportsdispatch ? 'dispatch' : 'pickup';
  }

  determineIfOpen(): void {
    this.isOpen = this.isOpenForBusiness();
  }

  getHoursForToday(type = 'business'): HoursToday {
    return hoursToday(this.getHours(type)?.ranges, atStore(getNow(), this));
  }

  isOpenForBusiness(): boolean {
    return this.getHoursForToday().openNow;
  }

  getBusinessHours(): Calendar | undefined {
    return this.getHours('business');
  }

  getHours(type: string): Calendar | undefined {
    return Array.isArray(this.calendars)
      ? this.calendars.find((calendar) => calendar.type === type)
      : undefined;
  }

  /** Calendars of another system than the backend's can't be trusted to be the hours: no text is better. */
  getLabel(range?: Pick<HoursToday, 'start' | 'end'> | CalendarRange | null): string {
    const source = this.zenmur?.calendars_source;
    return source && source !== 'olo' ? '' : hoursText(range, this.utcoffset);
  }

  getLabelObj(range: CalendarRange | string): DayHours {
    if (typeof range === 'string') return { day: range, hours: this.getLabel() };
    return { day: dayOf(range, this.utcoffset), hours: this.getLabel(range) };
  }

  getSupportedHandoffModes(includeDelivery: boolean): string[] {
    return [
      this.canpickup && 'pickup',
      this.supportscurbside && 'curbside',
      this.supportsdrivethru && 'drivethru',
      this.supportsdinein && 'dinein',
      includeDelivery && this.canDeliver() && 'delivery',
    ].filter((mode) => typeof mode === 'string');
  }

  // The platform's interface: nothing in this app uses what follows.

  /** Names the restaurant's entry in lists, to scroll it into view. */
  getGenericID(): string {
    return `location${this.id}`;
  }

  setDistance(miles: number): void {
    this.distance = miles;
  }

  canOrder(): boolean {
    return Boolean(this.supportsonlineordering && !this.availabilitymessage);
  }

  canCarryout(): boolean {
    return this.canOrder();
  }

  getDeliveryHours(): Calendar | undefined {
    return this.getHours('delivery');
  }

  getDispatchHours(): Calendar | undefined {
    return this.getHours('dispatch');
  }

  getHoursFrom(type: string): Calendar | undefined {
    return this.getHours(type);
  }

  getHoursLabelFor(type: string, index: number): string | undefined {
    const calendar = this.getHours(type);
    return calendar && this.getLabel(calendar.ranges?.[index]);
  }

  supportsAsap(): boolean {
    return this.supportsTimeMode('asap');
  }

  supportsManualFire(): boolean {
    return this.supportsTimeMode('manualfire') && this.supportsmanualfire === true;
  }

  private supportsTimeMode(mode: string): boolean {
    return Boolean(this.supportedtimemodes?.includes(mode));
  }
}

function directionsTo(place?: RawRecord | null): string {
  const url = 'https://www.google.com/maps/dir/?api=1';
  const { latitude, longitude } = place ?? {};
  return Number(latitude) && Number(longitude)
    ? encodeURI(`${url}&destination=${latitude},${longitude}`)
    : url;
}

/** The backend wraps its calendars in a record; one that was built or kept before holds the bare list. */
function readCalendars({ calendars, utcoffset }: RawRecord): unknown {
  const list = calendars.calendar ?? calendars;
  if (!Array.isArray(list)) return calendars;
  return list.map((calendar) =>
    calendar instanceof Calendar ? calendar : new Calendar({ ...calendar, utcoffset }),
  );
}
