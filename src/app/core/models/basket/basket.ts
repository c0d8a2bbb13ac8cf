/*
 * Turns a raw record, a stored basket or another basket into the guest's open order and answers
 * questions about its modes, times, lines and donations. The constructor does the deriving, on a
 * record of its own, and hands that to `initialize` at the end. The other methods read the
 * resulting fields without writing them. Hidden lines and donations are known from the
 * restaurant's menu, so those answers need it to be loaded. The label of the ready time also
 * follows the settings at the moment of the call.
 */
import { environment } from '../../settings/environment';
import { calendarText } from '../../time/calendar-text';
import type { DateTime } from '../../time/date-time';
import { getNow } from '../../time/store-time';
import { RawRecord, withParts } from '../base-model';
import { CustomField, DeliveryAddress, Discount, Donation, Fee } from './basket-parts';
import { OloReward } from '../loyalty/olo-reward';
import { BasketProduct } from './basket-product';
import { basketTime, currentTimeAt, earliestReady } from './basket-time';
import { CategoryProduct } from '../menu/category-product';
import { sameId } from '../ids';
import { toUSD } from '../numbers';
import { listedLines } from './listed-lines';
import { OrderBase } from './order-base';
import type { Restaurant } from '../restaurant/restaurant';

/** The guest's open order. */
export class Basket extends OrderBase {
  static readonly ASAP = 'asap';
  static readonly LATER = 'later';

  /** Products that go well with the order. */
  crosssell: CategoryProduct[] = [];
  timemode = '';
  itemsnottransferred: string[] = [];
  isExclusive = false;
  /**
   * `declare` emits no code, so these lines create no member by themselves. A plain field would be
   * set up on each basket, even where the record has no such value.
   */
  declare id: string;
  declare vendorid: number | string;
  declare restaurant?: Restaurant | null;
  declare restaurantExtRef?: string | null;
  declare deliverymode?: string;
  declare handoffMode?: string;
  declare timewanted?: DateTime;
  declare readytime?: DateTime;
  declare earliestreadytime?: DateTime;
  declare leadtimeestimateminutes?: number;
  declare products?: BasketProduct[];
  declare donations?: Donation[];
  declare appliedrewards?: OloReward[];
  declare discounts?: Discount[];
  declare coupondiscount?: number;
  /** What the discount comes from: a reward's name, or the coupon's code. */
  declare discountlabel?: string;
  declare coupon?: { couponcode: string } & RawRecord;
  declare deliveryaddress?: DeliveryAddress;
  declare customfields?: CustomField[];
  declare subtotal: number;
  declare salestax: number;
  declare tip?: number;
  declare discount?: number;
  declare total: number;
  declare totalfees?: number;
  declare customerhandoffcharge?: number;
  declare allowstip?: boolean;
  declare maximumbasketquantity?: number;
  declare maximumquantity?: number;
  declare zenmur?: { cross_sell?: any[]; products?: RawRecord[] } & RawRecord;

  /**
   * Without a record the basket keeps the field defaults, and `products` stays undefined. The
   * steps below depend on their order: parts, then times, then what is derived from them.
   */
  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    // The writes below go to `record`, not to `raw`, which may be a live basket that is still in
    // use.
    const record = withParts(raw, {
      donations: [Donation],
      products: [BasketProduct],
      appliedrewards: [OloReward],
      deliveryaddress: DeliveryAddress,
      discounts: [Discount],
      fees: [Fee],
    });
    const { restaurant, appliedrewards, discounts, coupon, tip } = record;
    // Has to run before `earliestReady`, which is given the record with these two already
    // converted. `earliestreadytime` is left out because that call deals with it.
    for (const key of ['timewanted', 'readytime']) {
      if (record[key]) record[key] = basketTime(record[key], restaurant);
    }
    Object.assign(record, earliestReady(record, environment));
    if (restaurant) record.restaurantExtRef = restaurant.extref;
    // Compared with null and undefined, not tested for truth, so that a tip of 0 also passes
    // through.
    if (tip !== null && tip !== undefined) record.tip = toUSD(Number(tip));
    // The reward's label goes first, so that the coupon's code can replace it below when there is
    // a discount.
    if (appliedrewards?.length) record.discountlabel = appliedrewards[0].label;
    if (discounts?.length) {
      record.coupondiscount = discounts[0].amount;
      if (coupon) record.discountlabel = coupon.couponcode;
    }
    // The platform's name for the list goes first; `crosssell` serves a record that came from a
    // basket. When neither is a list, the default or the given value stands.
    const crosssell = record.zenmur?.cross_sell ?? record.crosssell;
    if (Array.isArray(crosssell)) {
      record.crosssell = this.uniqueCrosssells(crosssell.map((product) => new CategoryProduct(product)));
    }
    // Comes last, so that the basket receives the derived values instead of the raw ones.
    this.initialize(record);
  }

  /** Drive-thru isn't one of them, unlike in `isPickup`. */
  static isPickupMode(mode: string | null | undefined): boolean {
    return mode === Basket.MODE_PICKUP || mode === Basket.MODE_CURBSIDE;
  }

  /**
   * Keeps the first product of each id: 1, 2, '1' leaves 1 and 2. Each entry is compared with
   * those before it, which suits short lists.
   */
  uniqueCrosssells(list: CategoryProduct[]): CategoryProduct[] {
    return list.filter((product, index) => !list.slice(0, index).some(({ id }) => sameId(id, product.id)));
  }

  /** How many lines the guest sees; no value while the menu, which says what is hidden, isn't there. */
  getTotalProducts(countAll = false): number | undefined {
    if (countAll) return this.products?.length;
    const menu = this.restaurant?.menu;
    // An empty basket gives undefined too, not 0.
    return menu && this.products?.length ? listedLines(this.products, menu).length : undefined;
  }

  inASAPMode(): boolean {
    return this.timemode === Basket.ASAP || (this.inManualFireMode() && !this.timewanted);
  }

  inLaterMode(): boolean {
    return this.timemode === 'advance' || this.timemode === Basket.LATER;
  }

  /** The restaurant's calendar that holds for this way of handing over. */
  getCalendarKey(): string {
    const calendars: Record<string, string> = {
      [Basket.MODE_DELIVERY]: 'delivery',
      [Basket.MODE_DISPATCH]: 'dispatch',
      [Basket.MODE_CURBSIDE]: 'curbsidepickup',
      [Basket.MODE_DRIVE_THRU]: 'drivethru',
      [Basket.MODE_PICKUP]: 'carryout',
    };
    // A missing or unknown mode falls back to the general opening hours.
    return calendars[this.deliverymode ?? ''] ?? 'business';
  }

  /** Now, on the restaurant's clock. */
  getCurrentTime(): DateTime {
    return currentTimeAt(this.restaurant, getNow());
  }

  getTimeWanted(): DateTime {
    return this.timewanted ?? this.getCurrentTime();
  }

  /**
   * A wanted time goes before the range, and the range before the earliest ready time; with none
   * of them the label is empty. A lead of 10 and a window of 0 to 5 reads "10 - 15 minutes", and a
   * missing lead counts as 0.
   */
  getTimeWantedLabel(now = getNow()): string {
    if (this.timewanted) return calendarText(this.timewanted, now, 'M/D/YYYY [at] h:mm A');
    if (environment.showTimeReadyRange) {
      const { lower, upper } = this.isEmpty() ? environment.emptyBasketLeadTime : environment.orderWindow;
      const lead = this.leadtimeestimateminutes ?? 0;
      return `${lead + lower} - ${lead + upper} minutes`;
    }
    return this.earliestreadytime ? calendarText(this.earliestreadytime, now) : '';
  }

  getEarliestReadyTime(): DateTime | undefined {
    return this.earliestreadytime;
  }

  isPickup(): boolean {
    return this.isInStorePickup() || this.isCurbside() || this.isDriveThru();
  }

  isEmpty(): boolean {
    return !this.products?.length;
  }

  /** Also right for a basket restored from storage, which comes without its lines but with their sum. */
  hasLines(): boolean {
    // `??` matters here: an empty list gives 0 and so false, whatever the subtotal. The sum
    // decides just when the list is missing.
    return !!(this.products?.length ?? this.subtotal);
  }

  // The platform's interface: nothing in this app uses what follows.

  hasExclusives(): boolean {
    return this.exclusiveProduct() !== null;
  }

  /** The first product of the order that can only be ordered on its own terms. */
  exclusiveProduct(): RawRecord | CategoryProduct | null {
    const extras = this.zenmur?.products;
    // Without this list the lines aren't looked at, even if one holds an exclusive product.
    if (!extras?.length) return null;
    return (
      extras.find((product) => product.isExclusive) ??
      this.products?.find((line) => line.categoryProduct?.isExclusive)?.categoryProduct ??
      null
    );
  }

  getMaximumQuantity(): number | undefined {
    // `||` lets a maximum of 0 fall through to the second field as well.
    return this.maximumbasketquantity || this.maximumquantity;
  }

  /** Each donation of the menu, with its line when the guest gives one. */
  getDonationProducts(): { basketProduct?: BasketProduct; categoryProduct: CategoryProduct }[] {
    const donations = this.restaurant?.menu?.donationProducts() ?? [];
    return donations.map((categoryProduct) => ({
      basketProduct: this.products?.find((line) => sameId(line.productId, categoryProduct.id)),
      categoryProduct,
    }));
  }

  hasDonation(): BasketProduct | null {
    return this.getDonationProducts().find((pair) => pair.basketProduct)?.basketProduct ?? null;
  }

  /**
   * Dispatch counts as "business" here, while `getCalendarKey` gives it a calendar of its own.
   */
  getScheduleDeliveryMode(): 'delivery' | 'business' {
    return this.isInHouseDelivery() ? 'delivery' : 'business';
  }
}
