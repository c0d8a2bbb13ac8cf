/*
 * Builds a menu product from a raw record and answers how it is shown, reached and ordered. The
 * constructor lays amounts, picture names and metadata rules over the record, in that order, so
 * what the metadata settles wins. A product also leans on the category in its record, whose
 * availability windows are read while the product is built, so the category needs its own values
 * first. Questions of time and restaurant go to isAvailableAt; the URL and image methods turn to a
 * menu when the product can't answer alone.
 */
import { environment } from '../../settings/environment';
import { AvailabilityWindow } from './availability-window';
import { BaseModel, RawRecord, withParts } from '../base-model';
import type { Basket } from '../basket/basket';
import { BatchProduct } from '../basket/basket-parts';
import type { Category } from './category';
import type { Menu } from './menu';
import { imageOf, imageAddress } from './menu-images';
import { ExclusiveInfo, MetadataEntry } from './menu-parts';
import { availabilityRules, hasMetadata, metadataEntry, metadataValue, parseMetadata } from './metadata';
import type { ModifierGroup } from './modifiers';
import { isAvailableAt } from './product-availability';
import type { Restaurant } from '../restaurant/restaurant';
import { slugify } from './slug';

/** A product of a menu. */
export class CategoryProduct extends BaseModel {
  id: number | string | null = null;
  category_id: number | string | null = null;
  /** The same in every restaurant of the brand, unlike `id`. */
  chainproductid: number | string | null = null;
  name: string | null = null;
  description: string | null = null;
  cost: number | null = null;
  basecalories = 0;
  maxcalories = 0;
  /**
   * Tells unknown calories from a true zero, since basecalories is 0 in both cases.
   */
  nocaloriesprovided = false;
  displayid: number | string | null = null;
  starthour: number | null = null;
  endhour: number | null = null;
  imagefilename: string | null = null;
  mobileimagefilename: string | null = null;
  categoryimagefilename: string | null = null;
  categorymobileimagefilename: string | null = null;
  maximumquantity: number | null = null;
  minimumquantity: number | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;
  slug: string | null = null;
  category_slug: string | null = null;
  store_id: number | string | null = null;
  restaurant_extref: string | null = null;
  images: any[] = [];
  metadata: MetadataEntry[] = [];
  isExclusive = false;
  declare exclusiveInfo?: ExclusiveInfo;
  /** Most of it in the whole basket; 0 means the limit of a line counts. */
  maximumbasketquantity = 0;
  menuitemlabels: any[] = [];
  /** Products that go into the basket with this one. */
  declare productAddRules?: BatchProduct[];
  /**
   * The product's own windows, or else the very list that its category holds.
   */
  declare metaAvailability?: AvailabilityWindow[];
  declare category?: Category;
  declare availability?: { always?: boolean; now?: boolean; isdisabled?: boolean };
  declare unavailablehandoffmodes?: string[];
  declare modifiers?: ModifierGroup[];
  declare restaurant?: Restaurant | null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const record = withParts(raw, { metadata: [MetadataEntry] });
    // Read from the raw record, because quantities() turns null into 0. An absent value doesn't
    // set the flag.
    if (raw.basecalories === null) record.nocaloriesprovided = true;
    // A name replaces any slug in the record; without a name the given slug stays.
    if (raw.name) record.slug = slugify(raw.name);
    // Has to run here, after the field defaults are set: a call from the base constructor would
    // have its values overwritten by them.
    this.initialize({ ...record, ...quantities(raw), ...pictures(raw), ...metadataRules(record) });
  }

  /** Whether it can be ordered at the basket's time, or now without one; with a restaurant, whether it can be ordered there. */
  isAvailable(basket?: Basket | null, store?: Restaurant | null): AvailabilityWindow | boolean {
    return isAvailableAt(this, basket, store);
  }

  /**
   * Either one is enough, so a product can't opt out of its category's dialog.
   */
  openProductInModal(): boolean {
    return [this, this.category].some((item) => hasMetadata(item?.metadata, 'product-display', 'modal'));
  }

  /** The product's own word counts before its category's. */
  canAutoApply(): boolean {
    // Any own entry settles it: a value other than the exact text "true" also overrules a category
    // that says "true".
    const own = metadataEntry(this.metadata, 'auto-add');
    return own ? own.value === 'true' : hasMetadata(this.category?.metadata, 'auto-add', 'true');
  }

  // The platform's interface: nothing in this app uses what follows.

  getMaximumQuantity(): number | null {
    // A basket limit of 8 beats a line limit of 100; with 0 the answer is 100.
    return this.maximumbasketquantity || this.maximumquantity;
  }

  getProductUrl(inMenu = false, menu?: Menu | null): string[] {
    if (!inMenu) return ['/order', this.slug ?? ''];
    // Category sets category_slug on the products it builds, so the menu is only searched for a
    // product without one.
    const category = this.category_slug || menu?.getCategoryByProduct(this)?.slug;
    if (!category) {
      console.warn('WARNING: Could not create product URL for:', this);
      return [];
    }
    return ['/menu', category, this.slug ?? ''];
  }

  getProductImage(menu: Menu): string {
    // The category's first picture counts whatever its group. The placeholder from the settings is
    // returned without the menu's imagepath.
    const file =
      imageOf(this.images, 'mobile-webapp-menu') ?? menu.getCategoryByProduct(this)?.images?.[0]?.filename;
    return imageAddress(menu.imagepath, file) ?? environment.emptyProductImage;
  }

  slugify(text: string): string {
    return slugify(text);
  }
}

/**
 * Zero, null, absent and unreadable amounts all take the fallback: "250" becomes 250, but a
 * maximumquantity of 0 becomes 100.
 */
function quantities(raw: RawRecord): RawRecord {
  const { basecalories, maxcalories, maximumquantity, minimumquantity, maximumbasketquantity } = raw;
  return {
    basecalories: Number(basecalories) || 0,
    maxcalories: Number(maxcalories) || 0,
    maximumquantity: Number(maximumquantity) || 100,
    minimumquantity: Number(minimumquantity) || 1,
    maximumbasketquantity: parseInt(maximumbasketquantity, 10) || 0,
  };
}

function pictures({ images }: RawRecord): RawRecord {
  // No keys at all, so that file names already in the record survive. A list, even an empty one,
  // replaces all four, with null for a missing group.
  if (!images) return {};
  return {
    imagefilename: imageOf(images, environment.productImageId),
    mobileimagefilename: imageOf(images, environment.productMobileImageId),
    categoryimagefilename: imageOf(images, environment.productCategoryImageId),
    categorymobileimagefilename: imageOf(images, environment.productMobileCategoryImageId),
  };
}

/** What the menu's owners say about the product in its metadata. */
function metadataRules(product: RawRecord): RawRecord {
  const { metadata, name, category } = product;
  const rules: RawRecord = {};
  const added = metadataEntry(metadata, 'product-add');
  if (added) {
    // An undefined result passes without a message here; a value that was read but is no list is
    // logged and adds no rule.
    const products = parseMetadata(added.value, name);
    if (Array.isArray(products)) rules.productAddRules = products.map((entry) => new BatchProduct(entry));
    else if (products !== undefined) console.error('metadata error in: ', name, added.value, 'not a list');
  }
  if (hasMetadata(metadata, 'product-type', 'exclusive')) {
    rules.isExclusive = true;
    rules.exclusiveInfo = new ExclusiveInfo({
      description: metadataValue(metadata, 'exclusive-description'),
      timeInfo: metadataValue(metadata, 'exclusive-order-time-info'),
    });
  }
  const restaurant = category?.menu?.restaurant;
  const windows = availabilityRules(product).map((rule) => new AvailabilityWindow({ ...rule, restaurant }));
  // Own windows replace the category's altogether; the two lists are never merged.
  const metaAvailability = windows.length ? windows : category?.metaAvailability;
  // The key is left out when there are no windows, so the spread in the constructor doesn't
  // overwrite a value from the record.
  return metaAvailability ? { ...rules, metaAvailability } : rules;
}
