/*
 * Builds the reads about a restaurant: its menu, product options, disclaimers and opening hours.
 * All are cached, the menu and options for 300, the disclaimers and hours for 600. The default
 * flags are read from the environment at each call, so a changed setting counts from the next call
 * on.
 */
import { Calendar } from '../../models/restaurant/calendar';
import type { Menu } from '../../models/menu/menu';
import { MenuDisclaimers } from '../../models/menu/menu-parts';
import { ModifierGroup } from '../../models/menu/modifiers';
import type { Restaurant } from '../../models/restaurant/restaurant';
import { environment } from '../../settings/environment';
import { getNow } from '../../time/store-time';
import { type Backend, type ListReply, modelsOf } from '../backend';
import { dateText } from '../calendar-window';
import { get, type Ref, safe } from '../calls';

export const restaurantCalls = ({ sender, http }: Backend) => ({
  menu: (store: Ref, includeDisabled = environment.include86ItemsInMenuRequestOlo) =>
    sender.model<Menu>(get`/restaurants/${store}/menu`, {
      query: {
        zenmur: `add-restaurant-to-menu${environment.requestSubcategorizedMenu ? ',nested-menu' : ''}`,
        includedisabled: includeDisabled ? 'true' : undefined,
      },
      cache: { ttl: 300, converter: 'menu', key: safe`${store}_menu` },
    }),

  /** The options of a product, which are the same wherever it is sold. */
  async modifier(
    _store: unknown,
    product: Ref,
    includeDisabled = environment.include86ModifiersInModifiersRequestOlo,
  ) {
    const reply = await sender.body<ListReply<'optiongroups'>>(get`/products/${product}/modifiers`, {
      query: { includedisabled: includeDisabled ? 'true' : undefined },
      cache: { ttl: 300 },
    });
    return modelsOf(ModifierGroup, reply?.optiongroups);
  },

  disclaimers: async (store: Ref) =>
    new MenuDisclaimers(await http.body(get`/restaurants/${store}/disclaimers`, { cache: { ttl: 600 } })),

  /** The opening hours of the coming days, on the restaurant's own clock. */
  async schedule(store: Restaurant) {
    // Both ends of the window are worked out from one reading of the clock, so midnight can't fall
    // between them.
    const now = getNow();
    const reply = await sender.body<ListReply<'calendar'>>(get`/restaurants/${store}/calendars`, {
      query: { from: dateText(-1, now), to: dateText(10, now) },
      cache: { ttl: 600 },
    });
    // The calendars may come wrapped in a `calendar` field or as the bare list; both are accepted.
    const calendars = (reply?.calendar ?? reply) as object[];
    // The restaurant's offset is spread in last, so it wins over one that the calendar brings
    // along.
    return calendars.map((calendar) => new Calendar({ ...calendar, utcoffset: store.utcoffset }));
  },
});
