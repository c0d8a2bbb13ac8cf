/*
 * Turns the table of cities and restaurants into the records that the app receives, and answers
 * what the menu, baskets and payments ask about one place. The table is flattened once on loading;
 * each question finds its place there by id, and recordOf builds a fresh record for every call.
 * Opening hours go through weekOf, which picks the week for a kind of order, and rangesOf, which
 * lays it over dates. The calendars shown and the check in openAt both use that path, so they
 * agree. Dates and times are text on the restaurant's own clock.
 */
import { cities, type Restaurant } from '../data/restaurants.ts';
import { addDays, clock, ranges, utcOffset, type Week } from './opening-hours.ts';
import { geocode, milesBetween } from '../outside/geocoder.ts';
import type { CalendarRecord, CalendarType, RestaurantRecord } from '../server/records.ts';

/**
 * Gives each restaurant the fields of its city; where both have one of the same name, the
 * restaurant's wins.
 */
const places = cities.flatMap(({ restaurants, ...city }) =>
  restaurants.map((place) => ({ ...city, ...place })),
);
/**
 * Ids come as numbers from records and as strings from addresses, so both sides are compared as
 * text.
 */
const placeOf = (id: unknown) => places.find((place) => String(place.id) === String(id));
/**
 * Each run of other characters becomes one hyphen, so "St. Paul's North" gives "st-paul-s-north".
 * The look-up by slug needs exactly this form.
 */
const slugOf = (name: string) => name.toLowerCase().replace(/[^a-z0-9]+/g, '-');

/** The days whose calendars are wanted, "YYYYMMDD". */
export interface Days {
  /**
   * Null, empty or missing means the default of calendarsOf, for each end separately.
   */
  from?: string | null;
  to?: string | null;
}

/** Asked of every curbside guest. */
const curbsideQuestions = [
  { id: 11, label: 'Vehicle Make & Model', required: true },
  { id: 12, label: 'Vehicle Color', required: true },
  { id: 13, label: 'Other Details', required: false },
].map((question) => ({
  ...question,
  validationregex: null,
  qualificationcriteria: 'curbsidepickupordersonly',
}));

function customFieldsOf({ curbside, question }: Restaurant) {
  const general = { id: 21, required: false, validationregex: null, qualificationcriteria: 'allorders' };
  // The restaurant's own question follows the curbside ones and has a fixed id apart from theirs,
  // as there is at most one.
  return [...(curbside ? curbsideQuestions : []), ...(question ? [{ ...general, label: question }] : [])];
}

/**
 * How orders are handed over where there is a drive-thru, which the app's own words don't know. Lists of restaurants come
 * without them.
 */
const labelsWithDriveThru = [
  { key: 'pickup_instructions', value: 'Upon arrival, visit the to-go counter to pick up your order.' },
  { key: 'curbside_pickup_instructions', value: 'Park in a curbside spot, and we’ll bring your food out.' },
  { key: 'drivethru_instructions', value: 'Pull up to the window to pick up your order.' },
  { key: 'delivery_dispatch_instructions', value: 'Delicious food is heading your way.' },
];

/**
 * Values common to all restaurants. recordOf spreads them first, so whatever it sets afterwards
 * takes precedence.
 */
const alike = {
  country: 'US',
  brand: 'Vellani',
  isavailable: true,
  canpickup: true,
  supportedtimemodes: ['asap', 'advance'],
  advanceonly: false,
  advanceorderdays: 6,
  supportsmanualfire: false,
  allowhandoffchoiceatmanualfire: false,
  supportssplitpayments: true,
  supportscoupons: true,
  supportsloyalty: true,
  supportsguestordering: true,
  supportsspecialinstructions: true,
  specialinstructionsmaxlength: 100,
  supportsproductrecipientnames: true,
  productrecipientnamelabel: 'Who is it for?',
  requiresphonenumber: true,
  maximumpayinstoreorder: 100,
  supportedcardtypes: 'Visa, Mastercard, American Express, Discover',
  customerfacingmessage: null,
  is_coming_soon: false,
  labels: [],
  metadata: [],
};

/**
 * Undefined means that the restaurant doesn't take this kind of order: calendarsOf then leaves the
 * calendar out, and openAt finds it closed.
 */
function weekOf(place: Restaurant, type: CalendarType): Week | undefined {
  // True stands for the restaurant's general hours, while a week of its own replaces them.
  const own = (hours: true | Week | undefined) => (hours === true ? place.hours : hours);
  switch (type) {
    case 'curbsidepickup':
      return own(place.curbside);
    case 'drivethru':
      return own(place.drivethru);
    case 'delivery':
      // Delivery is either by the restaurant's driver or by a courier, so a place has a delivery
      // or a dispatch calendar, not both.
      return place.delivery?.by === 'driver' ? place.hours : undefined;
    case 'dispatch':
      return place.delivery?.by === 'courier' ? place.hours : undefined;
    default:
      return place.hours;
  }
}

function rangesOf(place: (typeof places)[number], type: CalendarType, from: string, to: string) {
  // Today is taken from the restaurant's clock, as its date can differ from the machine's around
  // midnight.
  const today = clock(utcOffset(place.timeZone)).slice(0, 8);
  // Closing today removes the ranges that start today. One that began yesterday and runs past
  // midnight stays.
  return ranges(weekOf(place, type) ?? [], from, to).filter(
    (range) => !place.closedToday || !range.start.startsWith(today),
  );
}

function calendarsOf(place: (typeof places)[number], days: Days): CalendarRecord[] {
  const today = clock(utcOffset(place.timeZone)).slice(0, 8);
  const types = ['business', 'carryout', 'curbsidepickup', 'drivethru', 'delivery', 'dispatch'] as const;
  // Without given days a calendar runs from yesterday to a week ahead: on the 10th, from the 9th
  // to the 17th. Starting yesterday takes in a night that is still running.
  return types
    .filter((type) => weekOf(place, type))
    .map((type) => ({
      type,
      label: null,
      ranges: rangesOf(place, type, days.from || addDays(today, -1), days.to || addDays(today, 7)),
    }));
}

/**
 * The order of the spreads matters: the time modes begin with the common ones, gain 'manualfire'
 * where orders are held, and are replaced by 'asap' alone where only that is offered. The distance
 * stays 0 unless restaurantsNear has measured it.
 */
function recordOf(place: (typeof places)[number], days: Days = {}, distance = 0): RestaurantRecord {
  const { id, name, city, state, delivery } = place;
  return {
    ...alike,
    id,
    name,
    storename: name,
    slug: slugOf(name),
    extref: String(id - 2000),
    streetaddress: place.streetaddress,
    crossstreet: place.crossstreet,
    city,
    state,
    zip: place.zip,
    telephone: place.telephone,
    latitude: place.latitude,
    longitude: place.longitude,
    distance,
    utcoffset: utcOffset(place.timeZone),
    ...(place.holdsOrders && {
      supportsmanualfire: true,
      allowhandoffchoiceatmanualfire: true,
      supportedtimemodes: [...alike.supportedtimemodes, 'manualfire'],
    }),
    ...(place.asapOnly && { supportedtimemodes: ['asap'], advanceorderdays: 0 }),
    acceptsordersbeforeopening: Boolean(place.fromOpeningToClosing),
    acceptsordersuntilclosing: Boolean(place.fromOpeningToClosing),
    supportsdinein: Boolean(place.dineIn),
    supportstip: !place.noTips,
    supportsonlineordering: !place.notice,
    supportsbaskettransfers: !place.notice,
    availabilitymessage: place.notice ?? null,
    supportscurbside: Boolean(place.curbside),
    supportsdrivethru: Boolean(place.drivethru),
    candeliver: delivery?.by === 'driver',
    supportsdispatch: delivery?.by === 'courier',
    deliveryarea: delivery ? `Within ${delivery.miles} miles` : null,
    deliveryfee: delivery?.fee ?? 0,
    minimumdeliveryorder: delivery?.minimum ?? 0,
    customfields: customFieldsOf(place),
    calendars: { calendar: calendarsOf(place, days) },
    hideFromSearch: Boolean(place.hidden),
    zenmur: {
      calendars_source: 'olo',
      ...(place.redirect && { redirect: place.redirect }),
      ...(place.cardFields && { primary_pci_provider: place.cardFields }),
    },
  };
}

export const allRestaurants = (days?: Days) => places.map((place) => recordOf(place, days));

export function restaurantById(id: number | string, days?: Days): RestaurantRecord | undefined {
  const place = placeOf(id);
  // The labels come after the record, because they replace the empty list that it takes from the
  // common values.
  return place && { ...recordOf(place, days), ...(place.drivethru && { labels: labelsWithDriveThru }) };
}

/** The restaurants around a point, nearest first. */
export function restaurantsNear(latitude: number, longitude: number, radius: number, days?: Days) {
  // The exact distance decides on the radius and the order; it is rounded only for the record. A
  // restaurant 20.004 miles away is therefore outside a radius of 20, though it would be shown as
  // 20.
  return places
    .map((place) => ({ place, miles: milesBetween(place, { latitude, longitude }) }))
    .filter(({ miles }) => miles <= radius)
    .sort((a, b) => a.miles - b.miles)
    .map(({ place, miles }) => recordOf(place, days, Number(miles.toFixed(2))));
}

/** Now on the restaurant's clock, "YYYYMMDD HH:mm". */
export const nowAt = (restaurant: Pick<RestaurantRecord, 'utcoffset'>) => clock(restaurant.utcoffset);

/** Whether a time on the restaurant's clock ("YYYYMMDD HH:mm") lies in its opening hours for that kind of order. */
export function openAt(restaurant: Pick<RestaurantRecord, 'id'>, type: CalendarType, time: string): boolean {
  const place = placeOf(restaurant.id);
  // The day before is searched too, since hours may run past midnight: 01:30 lies in yesterday's
  // range of 18:00 to 02:00. Comparing text works because the form has a fixed width and goes from
  // year to minute. The closing minute itself still counts as open.
  const date = time.slice(0, 8);
  return (
    !!place &&
    rangesOf(place, type, addDays(date, -1), date).some(({ start, end }) => start <= time && time <= end)
  );
}

export const isOverloaded = (restaurant: Pick<RestaurantRecord, 'id'>) =>
  !!placeOf(restaurant.id)?.overloaded;

/** Whether the restaurant delivers to an address, of which at least street and city or zip code are known. */
export function deliversTo(
  restaurant: Pick<RestaurantRecord, 'id'>,
  address: { streetaddress?: string; city?: string; zipcode?: string },
): boolean {
  const place = placeOf(restaurant.id);
  const { streetaddress, city, zipcode } = address;
  // Looks the address up from the most exact form to the vaguest and takes the first result. A
  // form with a missing part is skipped, so without a zip code the search starts at street and
  // city, and the city alone is the last resort.
  const [found] = [[streetaddress, city, zipcode], [streetaddress, city], [zipcode], [city]].flatMap(
    (parts) => (parts.every(Boolean) ? geocode(parts.join(', '), { limit: 1 }) : []),
  );
  // False for an unknown restaurant, one that doesn't deliver, or an address that can't be found.
  // A distance equal to the limit is still delivered to.
  return !!place?.delivery && !!found && milesBetween(place, found) <= place.delivery.miles;
}

/** What the menu needs to know: the categories that are sold there, and the products that ran out. */
export function rangeOfGoods(id: number): Pick<Restaurant, 'sells' | 'soldOut'> {
  // An unknown id gives an empty object, which menuOf reads as no restriction. Otherwise this is
  // the table's own entry and not a copy, so callers must not change it.
  return placeOf(id) ?? {};
}

/** What the billing schemes need to know. */
export function paymentOptions(id: number): Pick<Restaurant, 'billingAddress' | 'prepaid'> {
  return placeOf(id) ?? {};
}
