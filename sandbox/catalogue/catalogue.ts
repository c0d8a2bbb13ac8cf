/** What the restaurants serve and when. */
import { disclaimers } from '../data/disclaimers.ts';
import { type Call, Refusal, type Routes } from '../server/frame.ts';
import { geocoderRoutes } from '../outside/geocoder-forms.ts';
import { menuOf, modifiersOf, productById } from './menu.ts';
import { picture } from './pictures.ts';
import { allRestaurants, restaurantById, restaurantsNear } from './restaurants.ts';

/**
 * A parameter that is absent gives null, for which calendarsOf puts in its own first or last day.
 */
const daysOf = ({ query }: Call) => ({
  from: query.get('zenmur_calendars_from'),
  to: query.get('zenmur_calendars_to'),
});

/**
 * Turns a missing record into a 404 reply, so that callers can go on with a value that is surely
 * there.
 */
const found = <T>(record: T | undefined, what = 'Restaurant'): T => {
  if (!record) throw new Refusal(404, 0, `${what} not found.`);
  return record;
};

function near(call: Call) {
  // An absent or empty parameter takes the default, but the text "0" counts as given: "radius="
  // means 20 and "radius=0" means 0.
  const numberOf = (name: string, otherwise = NaN) => Number(call.query.get(name) || otherwise);
  const excluded = call.query.get('zenmur_exclude_extref')?.split(',') ?? [];
  // Exclusion comes before the limit, so restaurants that are left out don't use up places in the
  // list.
  const restaurants = restaurantsNear(numberOf('lat'), numberOf('long'), numberOf('radius', 20), daysOf(call))
    .filter(({ extref }) => !excluded.includes(extref))
    .slice(0, numberOf('limit', 6));
  return { restaurants };
}

function menu({ params, query, origin }: Call) {
  // Sold-out products are included only for the exact text "true".
  const record = found(menuOf(params['id'], origin, query.get('includedisabled') === 'true'));
  const withRestaurant = query.get('zenmur')?.includes('add-restaurant-to-menu');
  return withRestaurant ? { ...record, restaurant: restaurantById(record.id) } : record;
}

const tipChoices = (percents: number[], usual: number) =>
  percents.map((key) => ({ key, isDefault: key === usual, isCustom: false }));

export const catalogueRoutes: Routes = {
  'GET /api/:id/tipping-options': () => ({
    success: true,
    data: { pickup: tipChoices([0, 5, 10, 15], 10), delivery: tipChoices([0, 15, 18, 22], 18) },
  }),
  'GET /api/restaurants': (call) => ({ restaurants: allRestaurants(daysOf(call)) }),
  'GET /api/restaurants/near': near,
  'GET /api/restaurants/byslug/:slug': (call) =>
    found(allRestaurants(daysOf(call)).find(({ slug }) => slug === call.params['slug'])),
  'GET /api/restaurants/byref/:ref': (call) => ({
    restaurants: [found(allRestaurants(daysOf(call)).find(({ extref }) => extref === call.params['ref']))],
  }),
  'GET /api/restaurants/:id': (call) => found(restaurantById(call.params['id'], daysOf(call))),
  'GET /api/restaurants/:id/menu': menu,
  'GET /api/restaurants/:id/calendars': ({ params, query }) =>
    found(restaurantById(params['id'], { from: query.get('from'), to: query.get('to') })).calendars,
  'GET /api/restaurants/:id/disclaimers': ({ params, origin }) => {
    // Called only for its 404; the disclaimers themselves don't depend on the restaurant.
    found(restaurantById(params['id']));
    return disclaimers(`${origin}/media/menu/`);
  },
  'GET /api/products/:id/modifiers': ({ params }) => {
    // This check is needed because modifiersOf looks only at the dish part of the id and would
    // answer for a restaurant that doesn't exist. It also turns away dishes from sections that the
    // restaurant doesn't sell.
    found(productById(params['id']), 'Product');
    return { optiongroups: modifiersOf(params['id']) };
  },
  'GET /media/menu/:file': picture,
  ...geocoderRoutes,
};
