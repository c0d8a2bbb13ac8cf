/** The ordering backend's records, as far as the stand-in fills them. */

export interface Metadata {
  key: string;
  value: string;
}

export interface Image {
  groupname: string;
  filename: string;
}

export type CalendarType = 'business' | 'carryout' | 'curbsidepickup' | 'drivethru' | 'delivery' | 'dispatch';

/** `start` and `end` are "YYYYMMDD HH:mm" on the restaurant's clock; `end` may fall on the next day. */
export interface CalendarRange {
  start: string;
  end: string;
  weekday: string;
}

export interface CalendarRecord {
  type: CalendarType;
  label: null;
  ranges: CalendarRange[];
}

/** A question that a restaurant asks with an order, such as the colour of the guest's car. */
export interface CustomFieldRecord {
  id: number;
  label: string;
  required: boolean;
  validationregex: string | null;
  qualificationcriteria: string;
}

/** A delivery address. It keeps every further field that the app sent. */
export interface AddressRecord {
  streetaddress?: string;
  building?: string | null;
  city?: string;
  zipcode?: string;
  [other: string]: unknown;
}

/** Who placed an order. */
export interface ContactRecord {
  firstname?: string;
  lastname?: string;
  emailaddress?: string;
  contactnumber?: string;
}

export interface RestaurantRecord {
  id: number;
  name: string;
  storename: string;
  slug: string;
  extref: string;
  streetaddress: string;
  crossstreet: string;
  city: string;
  state: string;
  zip: string;
  country: string;
  telephone: string;
  latitude: number;
  longitude: number;
  /** Miles from the point of a near search, else 0. */
  distance: number;
  utcoffset: number;
  isavailable: boolean;
  supportsonlineordering: boolean;
  availabilitymessage: string | null;
  canpickup: boolean;
  supportscurbside: boolean;
  supportsdrivethru: boolean;
  /** Delivers with its own drivers. */
  candeliver: boolean;
  /** Delivers by courier. */
  supportsdispatch: boolean;
  minimumdeliveryorder: number;
  deliveryfee: number;
  supportedtimemodes: string[];
  advanceorderdays: number;
  calendars: { calendar: CalendarRecord[] };
  customfields: CustomFieldRecord[];
  hideFromSearch: boolean;
  zenmur: { calendars_source: string; redirect?: string; primary_pci_provider?: string };
  /** The rest is the same at every restaurant. */
  [other: string]: unknown;
}

export interface OptionRecord {
  id: number;
  chainoptionid: number;
  optiongroup_id: number;
  name: string;
  cost: number;
  isdefault: boolean;
  basecalories: number | null;
  maxcalories: number | null;
  metadata: Metadata[];
  modifiers: OptionGroupRecord[];
}

export interface OptionGroupRecord {
  id: number;
  description: string;
  explanationtext: string | null;
  mandatory: boolean;
  /** Null: no limit. */
  minselects: number | null;
  maxselects: number | null;
  supportschoicequantities: boolean;
  minchoicequantity: number | null;
  maxchoicequantity: number | null;
  minaggregatequantity: number | null;
  maxaggregatequantity: number | null;
  choicequantityincrement: number | null;
  /** The option that the group hangs on, for a nested group. */
  parentchoiceid: number | null;
  metadata: Metadata[];
  options: OptionRecord[];
}

export interface ProductRecord {
  id: number;
  /** The same product's number at every restaurant. */
  chainproductid: number;
  name: string;
  description: string;
  cost: number;
  basecalories: number | null;
  maxcalories: number | null;
  minimumquantity: number;
  maximumquantity: number;
  metadata: Metadata[];
  menuitemlabels: { code: string; name: string }[];
  unavailablehandoffmodes: string[];
  availability: { always: boolean; now: boolean; isdisabled: boolean };
  images: Image[];
}

export interface CategoryRecord {
  id: number;
  name: string;
  slug: string;
  description: string;
  metadata: Metadata[];
  images: Image[];
  products: ProductRecord[];
}

export interface MenuRecord {
  id: number;
  imagepath: string;
  categories: CategoryRecord[];
  singleusecategories: CategoryRecord[];
  restaurant?: RestaurantRecord;
}
