/*
 * Builds plain objects from a restaurant and its menu, ready to be written out as JSON. The
 * restaurant's object holds the menu, whose sections nest as deep as its categories do. The menu
 * is handed down all the way because its image path is needed to turn a file name into an address.
 * Opening hours are gathered from the business calendar, with days grouped by their times.
 */
import type { Category } from '../core/models/menu/category';
import type { CategoryProduct } from '../core/models/menu/category-product';
import type { Menu } from '../core/models/menu/menu';
import { imageAddress } from '../core/models/menu/menu-images';
import type { CalendarRange } from '../core/models/restaurant/calendar';
import { weekRanges } from '../core/models/restaurant/hours';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { formatTime } from '../core/time/format-time';

// A restaurant and its menu in the vocabulary of schema.org, for search engines.

/** Null unless the settings ask for structured data. */
export function describeRestaurant(store: Restaurant, menu: Menu, url: string): object | null {
  const { menuSchema, vendorName } = environment;
  if (!menuSchema) return null;
  const { type, priceRange, servesCuisine } = menuSchema;
  return {
    '@context': 'https://schema.org',
    '@type': type || 'Restaurant',
    address: {
      '@type': 'PostalAddress',
      addressLocality: store.city,
      addressRegion: store.state,
      postalCode: store.zip,
      streetAddress: store.streetaddress,
    },
    name: vendorName,
    openingHours: describeHours(store),
    telephone: store.telephone,
    url,
    hasMenu: {
      '@type': 'Menu',
      hasMenuSection: menu.categories.map((category) => describeCategory(category, menu)),
    },
    ...(priceRange && { priceRange }),
    ...(servesCuisine && { servesCuisine }),
  };
}

/**
 * Calls itself for sub-categories. An empty or missing list leaves its key out altogether, because
 * spreading 0 or undefined adds nothing.
 */
export function describeCategory(category: Category, menu: Menu): object {
  const { name, description, products, categories } = category;
  return {
    '@type': 'MenuSection',
    name,
    description,
    image: findImage(category, menu),
    ...(products?.length && { hasMenuItem: products.map((product) => describeProduct(product, menu)) }),
    ...(categories?.length && { hasMenuSection: categories.map((inner) => describeCategory(inner, menu)) }),
  };
}

export function describeProduct(product: CategoryProduct, menu: Menu): object {
  return {
    '@type': 'MenuItem',
    name: product.name,
    description: product.description,
    image: findImage(product, menu),
    nutrition: { '@type': 'NutritionInformation', calories: product.basecalories || '' },
  };
}

/** Days with the same hours share an entry, "Mo,Tu 07:00-21:00". Days open round the clock come first, without times. */
export function describeHours(store: Restaurant): string[] {
  // A map keeps the order of insertion, so the empty key, for days without times, is put in first.
  // If no day uses it, its entry trims to an empty string and is filtered out at the end.
  const daysByHours = new Map<string, string[]>([['', []]]);
  for (const { day, range } of weekRanges(store.getBusinessHours()?.ranges)) {
    const hours = range && hoursOf(range);
    // Compares with undefined because the empty string is a valid key. Monday and Wednesday at
    // 07:00-21:00 gather under one key and become "Mo,We 07:00-21:00".
    if (hours !== undefined) daysByHours.set(hours, [...(daysByHours.get(hours) ?? []), day.slice(0, 2)]);
  }
  return [...daysByHours].map(([hours, days]) => `${days.join()} ${hours}`.trim()).filter(Boolean);
}

/**
 * Undefined, when a start or end is missing, drops the day. Equal clock times, such as 00:00 to
 * 00:00, give the empty string for a day open round the clock; the dates play no part.
 */
function hoursOf({ start, end }: CalendarRange): string | undefined {
  if (!start || !end) return undefined;
  const [opens, closes] = [formatTime(start, 'HH:mm'), formatTime(end, 'HH:mm')];
  return opens === closes ? '' : `${opens}-${closes}`;
}

/**
 * The first image with an address wins, then the file name under the menu's image path. With
 * neither, the result is an empty string.
 */
function findImage({ images, imagefilename }: Category | CategoryProduct, menu: Menu): string {
  return images?.find(({ url }) => url)?.url ?? imageAddress(menu.imagepath, imagefilename) ?? '';
}
