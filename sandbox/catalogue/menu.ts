/*
 * Builds each restaurant's menu from one set of sections and dishes that all of them share. Dishes
 * and their option groups are numbered once, on loading, by their position in the data; menuOf
 * then adds the restaurant to the product ids and filters out what is not sold there. The way back
 * splits a product id: its front part leads productById to the restaurant's menu, its last four
 * digits lead modifiersOf to the shared groups. Since numbers come from positions, a dish inserted
 * before others shifts the ids of those after it in its section.
 */
import { sections } from '../data/menu.ts';
import type { Choice, Group } from '../data/options.ts';
import type { Dish, Section } from '../data/sections/section.ts';
import type {
  CategoryRecord,
  Image,
  MenuRecord,
  Metadata,
  OptionGroupRecord,
  OptionRecord,
  ProductRecord,
} from '../server/records.ts';
import { pictureAddress, pictureFile } from './pictures.ts';
import { nowAt, rangeOfGoods, restaurantById } from './restaurants.ts';

/**
 * Spaces must become hyphens before other characters are dropped, or words would run together.
 * "Soups & Salads" goes through "soups-&-salads" and "soups--salads" to "soups-salads".
 */
const slugOf = (name: string) =>
  name
    .toLowerCase()
    .replace(/\s+/g, '-')
    .replace(/[^a-z0-9-]/g, '')
    .replace(/-+/g, '-');
/**
 * Drops undefined and empty values, so callers can list every possible key and leave out nothing
 * themselves.
 */
const listOf = (entries: Record<string, string | undefined>): Metadata[] =>
  Object.entries(entries).flatMap(([key, value]) => (value ? [{ key, value }] : []));
/**
 * All three groups name the same file, without a path; the menu's imagepath goes before it.
 */
const imagesOf = (picture: string): Image[] =>
  ['desktop-menu', 'desktop-customize', 'mobile-webapp-menu'].map((groupname) => ({
    groupname,
    filename: pictureFile(picture),
  }));

/** Every dish with its number, which is the same at all restaurants: 304 is the fourth of the third section. */
const dishes = new Map(
  sections.flatMap((section, i) => section.dishes.map((dish, j) => [(i + 1) * 100 + j + 1, dish] as const)),
);
/**
 * Gives the first dish of that name, or undefined when there is none, so names ought to be unique
 * across sections.
 */
const numberOf = (name: string) => [...dishes].find(([, dish]) => dish.name === name)?.[0];

/** A product's id holds the restaurant's, as products of different restaurants are different products. */
const idOf = (restaurantId: number, dish: number) => restaurantId * 10_000 + dish;
/**
 * Restaurant 2003 and dish 304 make 20030304, whose remainder is 304 again. This holds as long as
 * dish numbers stay below 10,000.
 */
const dishIdOf = (productId: number | string) => Number(productId) % 10_000;

/**
 * Numbers groups and choices with one shared counter, going into each choice's nested groups
 * before the next choice. For dish 304 the first group is 304001, its first choice 304002, and a
 * group nested in that choice 304003. More than 1000 entries in one dish would run into the next
 * dish's numbers.
 */
function groupsOf(dish: number, groups: Group[] = []): OptionGroupRecord[] {
  let last = dish * 1000;
  const groupOf = (group: Group, parent: number | null): OptionGroupRecord => {
    // Taken before the options are built, as they need it for optiongroup_id and must get later
    // numbers.
    const id = ++last;
    return {
      id,
      description: group.name,
      explanationtext: group.hint ?? null,
      mandatory: Boolean(group.required),
      minselects: group.fewest ?? null,
      maxselects: group.options ?? null,
      supportschoicequantities: Boolean(group.counted),
      minchoicequantity: group.counted?.leastEach ?? null,
      maxchoicequantity: group.counted?.each ?? null,
      minaggregatequantity: group.counted?.least ?? null,
      maxaggregatequantity: group.counted?.most ?? null,
      choicequantityincrement: group.counted ? 1 : null,
      parentchoiceid: parent,
      metadata: listOf({ layout: group.layout, ...group.metadata }),
      options: group.choices.map((choice) => optionOf(choice, id)),
    };
  };
  const optionOf = (choice: Choice, group: number): OptionRecord => {
    // Serves as chainoptionid too, since these ids carry no restaurant and are the same
    // everywhere.
    const id = ++last;
    return {
      id,
      chainoptionid: id,
      optiongroup_id: group,
      name: choice.name,
      cost: Number(choice.cost.toFixed(2)),
      isdefault: Boolean(choice.usual),
      basecalories: choice.calories,
      maxcalories: null,
      metadata: listOf({ 'modifier-image': choice.picture && pictureAddress(choice.picture) }),
      modifiers: (choice.groups ?? []).map((nested) => groupOf(nested, id)),
    };
  };
  return groups.map((group) => groupOf(group, null));
}

/**
 * Built once and handed out by modifiersOf without copying, so a caller that changes a group
 * changes it for every restaurant.
 */
const modifiers = new Map([...dishes].map(([id, dish]) => [id, groupsOf(id, dish.groups)]));

/** The rule that puts a companion into the bag, in the ids that all restaurants share. */
function companionRule([name, quantity, ...chosen]: NonNullable<Dish['comesWith']>) {
  const chainproductid = numberOf(name);
  // A companion whose name matches no dish falls back to 0, which has no groups because numbering
  // starts at 101. Choices are sought by name in the top-level groups only, not in nested ones.
  const choices = modifiersOf(chainproductid ?? 0)
    .flatMap(({ options }) => options)
    .filter((option) => chosen.includes(option.name))
    .map((option) => ({ chainchoiceid: option.chainoptionid, quantity: 1 }));
  return { chainproductid, quantity, choices };
}

function metadataOf(dish: Dish): Metadata[] {
  // Metadata values are text, hence the JSON for structured ones. The dish's own metadata comes
  // last and replaces a value of the same key.
  return listOf({
    featured: dish.featured && 'true',
    display: dish.featured && 'featured',
    'product-tags': dish.tags?.join(','),
    'nutritional-icon-diet': dish.diet,
    'ordering-tag': dish.search,
    'nutrition-link': 'https://example.com/nutrition',
    availability: dish.served && JSON.stringify(dish.served),
    'product-add': dish.comesWith && JSON.stringify([companionRule(dish.comesWith)]),
    ...dish.metadata,
  });
}

function servedOn({ served }: Dish, time: string): boolean {
  if (!served) return true;
  // The date is read as midnight UTC and asked for its UTC weekday, so the machine's time zone
  // can't shift the day.
  const day = new Date(time.replace(/^(\d{4})(\d\d)(\d\d).*/, '$1-$2-$3T00:00Z')).getUTCDay();
  // Sunday is 0 and Saturday 6, and both leave 0 when divided by 6; Monday to Friday leave 1 to 5.
  const kinds = ['everyday', day % 6 ? 'weekdays' : 'weekends'];
  // The text after the date is "HH:mm", which sorts like the time itself if the dish's hours also
  // have leading zeros. Both ends count as served, and the hours must lie within one day: 22:00 to
  // 02:00 would match nothing.
  return kinds.includes(served.day) && served.startTime <= time.slice(9) && time.slice(9) <= served.endTime;
}

/**
 * A sold-out dish is only marked as disabled here; menuOf decides whether it is dropped.
 */
function productOf(restaurantId: number, number: number, dish: Dish, now: string): ProductRecord {
  const [least, most] = dish.quantity ?? [1, 20];
  return {
    id: idOf(restaurantId, number),
    chainproductid: number,
    name: dish.name,
    description: dish.description,
    cost: dish.cost ?? 0,
    basecalories: dish.calories[0],
    maxcalories: dish.calories[1],
    minimumquantity: least,
    maximumquantity: most,
    metadata: metadataOf(dish),
    menuitemlabels: (dish.labels ?? []).map((code) => ({ code, name: code })),
    unavailablehandoffmodes: dish.notFor ?? [],
    availability: {
      always: !dish.served,
      now: servedOn(dish, now),
      isdisabled: Boolean(rangeOfGoods(restaurantId).soldOut?.includes(dish.name)),
    },
    images: dish.picture ? imagesOf(dish.picture) : [],
  };
}

/**
 * The index is the section's place among all sections, not among those sold here, so that product
 * numbers agree with the shared dishes. That is why menuOf filters sections only after building
 * them.
 */
function categoryOf(restaurantId: number, section: Section, index: number, now: string): CategoryRecord {
  return {
    id: idOf(restaurantId, (index + 1) * 100),
    name: section.name,
    slug: slugOf(section.name),
    description: section.description,
    metadata: listOf(section.metadata ?? {}),
    images: imagesOf(section.picture),
    products: section.dishes.map((dish, i) => productOf(restaurantId, (index + 1) * 100 + i + 1, dish, now)),
  };
}

/** A restaurant's menu; `origin` is the address that its pictures are served from. */
export function menuOf(
  restaurantId: number | string,
  origin = '',
  withSoldOut = false,
): MenuRecord | undefined {
  const restaurant = restaurantById(restaurantId);
  if (!restaurant) return undefined;
  // A restaurant without a list of its own sells every section.
  const { sells } = rangeOfGoods(restaurant.id);
  return {
    id: restaurant.id,
    imagepath: `${origin}/media/menu/`,
    categories: sections
      .map((section, i) => categoryOf(restaurant.id, section, i, nowAt(restaurant)))
      .filter(({ name }) => !sells || sells.includes(name))
      .map((category) => ({
        ...category,
        products: category.products.filter(({ availability }) => withSoldOut || !availability.isdisabled),
      })),
    singleusecategories: [],
  };
}

/** All that a restaurant sells, sold out or not. */
export const productsOf = (restaurantId: number): ProductRecord[] =>
  menuOf(restaurantId, '', true)?.categories.flatMap(({ products }) => products) ?? [];

/**
 * Finds sold-out products as well, but none from a section that the restaurant doesn't sell. An id
 * that is not a number leads to no restaurant and gives undefined.
 */
export const productById = (productId: number | string): ProductRecord | undefined =>
  productsOf(Math.floor(Number(productId) / 10_000)).find(({ id }) => id === Number(productId));

/** Whether a product is served at a time on the restaurant's clock, "YYYYMMDD HH:mm". */
export function servedAt(product: Pick<ProductRecord, 'chainproductid'>, time: string): boolean {
  const dish = dishes.get(product.chainproductid);
  return !!dish && servedOn(dish, time);
}

/** The products (by `chainproductid`) that are offered beside a filled bag. */
export const extras = [...dishes].filter(([, dish]) => dish.extra).map(([number]) => number);

/** The option groups of a product. */
export const modifiersOf = (productId: number | string): OptionGroupRecord[] =>
  modifiers.get(dishIdOf(productId)) ?? [];
