/*
 * Lists the restaurants by city, each with its address, hours and the ways it hands over food. An
 * entry starts from the required fields and adds optional ones only where it departs from the
 * ordinary, so an absent field means the plain case. City, state and time zone are stated once on
 * the city and hold for every restaurant inside it. Two helpers spell out a week of opening hours
 * from one text or three. Visits and favourites in regulars.ts refer to these entries by id.
 */
import type { Week } from '../catalogue/opening-hours.ts';

/**
 * The switches are typed true and not boolean, so false doesn't compile: a trait is turned off by
 * removing its line. They are independent of each other and can be combined, as with asapOnly and
 * noTips at 2312.
 */
export interface Restaurant {
  /**
   * Unique across all cities, not just within one. regulars.ts repeats these numbers as plain
   * literals, so a changed id has to be changed there by hand.
   */
  id: number;
  /**
   * For display, not for lookups: the store names in regulars.ts are separate texts and may be
   * shorter, as 'Vellani Wicker Park' is for 2105.
   */
  name: string;
  /**
   * House number and street only; the rest of the address comes from zip and from the city that
   * holds the entry.
   */
  streetaddress: string;
  /**
   * Free text. It often names two streets, but 'Main Concourse' shows that it can't be split at
   * 'and'.
   */
  crossstreet: string;
  /**
   * Text, so that a leading zero would survive. The guest's addresses in regulars.ts call the same
   * thing zipcode.
   */
  zip: string;
  /**
   * Ten digits without punctuation, the same form as phonenumber in regulars.ts. Any formatting is
   * left to whoever shows it.
   */
  telephone: string;
  /**
   * Decimal degrees, positive to the north.
   */
  latitude: number;
  /**
   * Decimal degrees, negative to the west. Without the minus sign a Chicago restaurant would land
   * in Asia.
   */
  longitude: number;
  /**
   * Seven texts from Sunday to Saturday, each 'HH:MM-HH:MM' on a 24-hour clock. An end that is
   * earlier than the start belongs to the next day: '18:00-02:00' opens in the evening and closes
   * two hours after midnight. Likewise '06:00-00:00' runs until midnight.
   */
  hours: Week;
  /** Ways to get the food besides pickup, with their own hours where they differ from the restaurant's. */
  curbside?: true | Week;
  /**
   * Unlike curbside, this can't carry hours of its own. It doesn't depend on curbside either: 2103
   * has both, 2104 only this.
   */
  drivethru?: true;
  /** Who delivers, how far in miles, and from which subtotal on. */
  delivery?: { by: 'driver' | 'courier'; miles: number; minimum: number; fee: number };
  /**
   * Not tied to a date, so it holds on whatever day the data is read. The regular hours stay
   * filled in, as at 2108, and taken alone they would show the restaurant as open.
   */
  closedToday?: true;
  /** Makes an order only once the guest says so. */
  holdsOrders?: true;
  /** Has so many orders that it refuses every one for now. */
  overloaded?: true;
  /** Takes no orders for later. */
  asapOnly?: true;
  /**
   * Like drivethru, a plain switch without separate hours. Only 2313 sets it.
   */
  dineIn?: true;
  /**
   * Phrased as a negative so that leaving it out keeps tips on, which is the case everywhere but
   * at 2312.
   */
  noTips?: true;
  /** Hands over from the minute of opening to the minute of closing. */
  fromOpeningToClosing?: true;
  /** Asked of every guest, however the order comes. */
  question?: string;
  /** Takes cards in these fields, unless the app takes them in the vault's dialog. */
  cardFields?: 'PCI_PROXY' | 'OLO_CHECKOUT_JS';
  /** Asks for a new card's whole billing address. */
  billingAddress?: true;
  /** Also takes orders that a wallet has paid beforehand. */
  prepaid?: true;
  /** Why nothing can be ordered here. */
  notice?: string;
  /**
   * The entry stays in cities with complete data, as 2110 does, so code that lists restaurants has
   * to look at this field itself.
   */
  hidden?: true;
  /** The outside site that takes the orders. */
  redirect?: string;
  /** The only categories that are sold here. */
  sells?: string[];
  /** Products that ran out. */
  soldOut?: string[];
}

/**
 * Holds what its restaurants have in common. The type isn't exported; another module can still
 * name it as (typeof cities)[number].
 */
interface City {
  city: string;
  /**
   * The two-letter postal form, as in the guest's addresses in regulars.ts.
   */
  state: string;
  /**
   * An IANA name and not a fixed offset, so daylight saving is accounted for by the zone itself.
   * The hours carry no zone of their own: '07:00' in Los Angeles comes three hours after '07:00'
   * in New York.
   */
  timeZone: string;
  /**
   * A restaurant has no link back to its city, so code that passes one around on its own must
   * bring the city along to know its state or local time. Moving an entry to another city changes
   * its clock as well.
   */
  restaurants: Restaurant[];
}

/**
 * Array(7) alone has only empty slots, which map and forEach would skip; fill makes seven real
 * entries. The type argument makes it an array of strings. weekly reaches the same length in
 * pieces, 1 + 4 + 2 = 7: for Lakeview, index 0 is '07:00-21:00', 1 to 4 are '06:00-22:00', and 5
 * and 6 are '06:00-00:00'.
 */
const daily = (hours: string): Week => Array<string>(7).fill(hours);
/** Sunday, Monday to Thursday, Friday and Saturday. */
const weekly = (sunday: string, week: string, weekend: string): Week => [
  sunday,
  ...Array<string>(4).fill(week),
  weekend,
  weekend,
];

/**
 * Entries differ on purpose in what they allow, so a change to one can remove the only example of
 * a case: 2107 is the one with a notice, 2109 the one with a redirect, 2203 the one that limits
 * its categories, and 2106 the one that closes in the small hours. Ids start with 21 in Chicago,
 * 22 in New York and 23 in Los Angeles, and those in Los Angeles have gaps, so an id can't be
 * worked out from a position in the list. Visits in regulars.ts need 2101, 2102, 2103 and 2105 to
 * stay.
 */
export const cities: City[] = [
  {
    city: 'Chicago',
    state: 'IL',
    timeZone: 'America/Chicago',
    restaurants: [
      {
        id: 2101,
        name: 'Vellani Lakeview',
        streetaddress: '3140 N Broadway',
        crossstreet: 'Broadway and Briar',
        zip: '60657',
        telephone: '7735550142',
        latitude: 41.9387,
        longitude: -87.6426,
        hours: weekly('07:00-21:00', '06:00-22:00', '06:00-00:00'),
        curbside: true,
        delivery: { by: 'driver', miles: 3, minimum: 15, fee: 2.99 },
      },
      {
        id: 2102,
        name: 'Vellani Lincoln Park',
        streetaddress: '2462 N Lincoln Ave',
        crossstreet: 'Lincoln and Fullerton',
        zip: '60614',
        telephone: '7735550118',
        latitude: 41.9265,
        longitude: -87.6489,
        hours: daily('05:30-13:00'),
        delivery: { by: 'courier', miles: 2.5, minimum: 10, fee: 4.49 },
        soldOut: ['Soup of the Day'],
      },
      {
        id: 2103,
        name: 'Vellani Clybourn',
        streetaddress: '1732 N Clybourn Ave',
        crossstreet: 'Clybourn and Willow',
        zip: '60614',
        telephone: '3125550167',
        latitude: 41.9132,
        longitude: -87.6505,
        hours: daily('00:00-00:00'),
        curbside: true,
        drivethru: true,
        delivery: { by: 'driver', miles: 5, minimum: 20, fee: 3.99 },
      },
      {
        id: 2104,
        name: 'Vellani Bucktown',
        streetaddress: '2349 N Western Ave',
        crossstreet: 'Western and Fullerton',
        zip: '60647',
        telephone: '7735550193',
        latitude: 41.9244,
        longitude: -87.6863,
        hours: daily('06:30-14:00'),
        drivethru: true,
      },
      {
        id: 2105,
        name: 'Vellani Wicker Park at Milwaukee and Damen',
        streetaddress: '1511 N Milwaukee Ave',
        crossstreet: 'Milwaukee and Damen',
        zip: '60622',
        telephone: '7735550126',
        latitude: 41.9092,
        longitude: -87.6743,
        hours: daily('06:00-00:00'),
        curbside: daily('11:00-20:00'),
        delivery: { by: 'courier', miles: 4, minimum: 12, fee: 4.99 },
      },
      {
        id: 2106,
        name: 'Vellani Logan Square After Dark',
        streetaddress: '2539 N Kedzie Blvd',
        crossstreet: 'Kedzie and Logan',
        zip: '60647',
        telephone: '7735550174',
        latitude: 41.9278,
        longitude: -87.7056,
        hours: daily('18:00-02:00'),
      },
      {
        id: 2107,
        name: 'Vellani River North',
        streetaddress: '435 N Clark St',
        crossstreet: 'Clark and Hubbard',
        zip: '60654',
        telephone: '3125550135',
        latitude: 41.8898,
        longitude: -87.631,
        hours: weekly('08:00-20:00', '07:00-22:00', '07:00-23:00'),
        notice:
          'Online ordering is unavailable at this time. Please use the location finder to try another location nearby.',
      },
      {
        id: 2108,
        name: 'Vellani West Loop',
        streetaddress: '820 W Randolph St',
        crossstreet: 'Randolph and Green',
        zip: '60607',
        telephone: '3125550189',
        latitude: 41.8846,
        longitude: -87.6477,
        hours: weekly('08:00-21:00', '07:00-21:00', '07:00-22:00'),
        closedToday: true,
        curbside: true,
      },
      {
        id: 2109,
        name: 'Vellani Hyde Park',
        streetaddress: '1453 E 53rd St',
        crossstreet: '53rd and Harper',
        zip: '60615',
        telephone: '7735550151',
        latitude: 41.786,
        longitude: -87.5925,
        hours: weekly('08:00-20:00', '07:00-21:00', '07:00-21:00'),
        redirect: 'https://example.com/order/hyde-park',
      },
      {
        id: 2110,
        name: 'Vellani Test Kitchen',
        streetaddress: '1340 W Fulton St',
        crossstreet: 'Fulton and Ada',
        zip: '60607',
        telephone: '3125550100',
        latitude: 41.8873,
        longitude: -87.6604,
        hours: daily('09:00-17:00'),
        hidden: true,
      },
    ],
  },
  {
    city: 'New York',
    state: 'NY',
    timeZone: 'America/New_York',
    restaurants: [
      {
        id: 2201,
        name: 'Vellani West Village',
        streetaddress: '312 Bleecker St',
        crossstreet: 'Bleecker and Grove',
        zip: '10014',
        telephone: '2125550144',
        latitude: 40.7328,
        longitude: -74.0041,
        hours: weekly('08:00-22:00', '07:00-22:00', '07:00-00:00'),
        delivery: { by: 'courier', miles: 4, minimum: 18, fee: 5.49 },
      },
      {
        id: 2202,
        name: 'Vellani Upper West Side',
        streetaddress: '2178 Broadway',
        crossstreet: 'Broadway and 77th',
        zip: '10024',
        telephone: '2125550179',
        latitude: 40.7826,
        longitude: -73.9811,
        hours: daily('07:00-21:00'),
      },
      {
        id: 2203,
        name: 'Vellani Tea & Coffee at Grand Central',
        streetaddress: '89 E 42nd St',
        crossstreet: 'Main Concourse',
        zip: '10017',
        telephone: '2125550112',
        latitude: 40.7527,
        longitude: -73.9772,
        hours: weekly('', '05:30-20:00', '05:30-20:00'),
        sells: ['Signature Drinks', 'Coffee & Tea', 'Sweets', 'Would You Like Cutlery?'],
      },
      {
        id: 2204,
        name: 'Vellani Bryant Park',
        streetaddress: '1065 6th Ave',
        crossstreet: '6th Avenue and 40th',
        zip: '10018',
        telephone: '2125550156',
        latitude: 40.7542,
        longitude: -73.9846,
        hours: daily('00:00-00:00'),
      },
    ],
  },
  {
    city: 'Los Angeles',
    state: 'CA',
    timeZone: 'America/Los_Angeles',
    restaurants: [
      {
        id: 2301,
        name: 'Vellani Silver Lake',
        streetaddress: '3019 W Sunset Blvd',
        crossstreet: 'Sunset and Silver Lake',
        zip: '90026',
        telephone: '3235550138',
        latitude: 34.0832,
        longitude: -118.2735,
        hours: weekly('07:00-21:00', '06:30-21:30', '06:30-23:00'),
        curbside: true,
      },
      {
        id: 2302,
        name: 'Vellani Hollywood',
        streetaddress: '6430 W Sunset Blvd',
        crossstreet: 'Sunset and Wilcox',
        zip: '90028',
        telephone: '3235550161',
        latitude: 34.098,
        longitude: -118.3308,
        hours: daily('00:00-00:00'),
        curbside: true,
        drivethru: true,
        holdsOrders: true,
      },
      {
        id: 2303,
        name: 'Vellani Melrose',
        streetaddress: '7562 Melrose Ave',
        crossstreet: 'Melrose and Curson',
        zip: '90046',
        telephone: '3235550115',
        latitude: 34.0836,
        longitude: -118.3542,
        hours: weekly('08:00-20:00', '08:00-21:00', '08:00-22:00'),
      },
      {
        id: 2304,
        name: 'Vellani Arts District',
        streetaddress: '826 E 3rd St',
        crossstreet: '3rd and Traction',
        zip: '90013',
        telephone: '2135550182',
        latitude: 34.0458,
        longitude: -118.2346,
        hours: daily('07:00-15:00'),
      },
      {
        id: 2305,
        name: 'Vellani Koreatown',
        streetaddress: '3680 Wilshire Blvd',
        crossstreet: 'Wilshire and Serrano',
        zip: '90010',
        telephone: '2135550127',
        latitude: 34.0617,
        longitude: -118.3063,
        hours: daily('07:00-00:00'),
        drivethru: true,
      },
      {
        id: 2311,
        name: 'Vellani Echo Park',
        streetaddress: '1520 W Sunset Blvd',
        crossstreet: 'Sunset and Laveta',
        zip: '90026',
        telephone: '2135550131',
        latitude: 34.0768,
        longitude: -118.2556,
        hours: daily('00:00-00:00'),
        overloaded: true,
      },
      {
        id: 2312,
        name: 'Vellani Los Feliz',
        streetaddress: '1850 N Vermont Ave',
        crossstreet: 'Vermont and Franklin',
        zip: '90027',
        telephone: '3235550146',
        latitude: 34.1048,
        longitude: -118.2916,
        hours: daily('00:00-00:00'),
        asapOnly: true,
        noTips: true,
      },
      {
        id: 2313,
        name: 'Vellani Larchmont',
        streetaddress: '215 N Larchmont Blvd',
        crossstreet: 'Larchmont and Beverly',
        zip: '90004',
        telephone: '3235550172',
        latitude: 34.0747,
        longitude: -118.3238,
        hours: daily('00:00-00:00'),
        curbside: true,
        dineIn: true,
        question: 'Name for the Order',
      },
      {
        id: 2314,
        name: 'Vellani Fairfax',
        streetaddress: '419 N Fairfax Ave',
        crossstreet: 'Fairfax and Oakwood',
        zip: '90036',
        telephone: '3235550194',
        latitude: 34.0787,
        longitude: -118.3617,
        hours: daily('07:00-00:00'),
        fromOpeningToClosing: true,
      },
      {
        id: 2321,
        name: 'Vellani Santa Monica',
        streetaddress: '1318 Montana Ave',
        crossstreet: 'Montana and Euclid',
        zip: '90403',
        telephone: '3105550123',
        latitude: 34.0316,
        longitude: -118.4957,
        hours: daily('00:00-00:00'),
        cardFields: 'PCI_PROXY',
      },
      {
        id: 2322,
        name: 'Vellani Venice',
        streetaddress: '1429 Abbot Kinney Blvd',
        crossstreet: 'Abbot Kinney and Milwood',
        zip: '90291',
        telephone: '3105550158',
        latitude: 33.9903,
        longitude: -118.4651,
        hours: daily('00:00-00:00'),
        billingAddress: true,
        prepaid: true,
      },
    ],
  },
];
