/*
 * Checks the menu models by building them from small raw records, as menu, category, product,
 * availability window and modifier. Many cases build a model a second time from a finished one,
 * because that must not change its values. Settings and clock are shared by all the tests, so they
 * are put back after each one. The availability cases build a whole restaurant, since a window is
 * judged by that restaurant's clock and by its extref.
 */
import { environment } from '../../settings/environment';
import { AvailabilityWindow } from './availability-window';
import { Basket } from '../basket/basket';
import { Category } from './category';
import { CategoryProduct } from './category-product';
import { Menu } from './menu';
import { ModifierGroup, ModifierOption } from './modifiers';
import { Restaurant } from '../restaurant/restaurant';
import { slugify } from './slug';

/**
 * A copy taken before any test runs. It is written back into the same object, because the models
 * hold a reference to that object.
 */
const settings = { ...environment };
afterEach(() => {
  Object.assign(environment, settings);
  vi.useRealTimers();
});

// Accented letters drop out instead of losing their accent, so "Açaí" gives "aa". A run of spaces
// and signs becomes one dash, dashes at the ends go, and an underscore stays.
it.each([
  ['Açaí  Bowls & More!', 'aa-bowls-more'],
  [' -Hello- ', 'hello'],
  ['Tea_2 – large', 'tea_2-large'],
])('the slug of "%s" is "%s"', (name, slug) => expect(slugify(name)).toBe(slug));

describe('Menu', () => {
  it('lists the first category of each name, and none without a name', () => {
    // The second Tea finds its name taken and the third category has no name, so neither lists
    // itself.
    const categories = [{ id: 1, name: 'Tea' }, { id: 2, name: 'Tea' }, { id: 3 }, { id: 4, name: 'Rice' }];
    expect(new Menu({ categories }).categories.map(({ id }) => id)).toEqual([1, 4]);
  });

  it('leaves out what the settings filter, and hides what is for single use', () => {
    // Tea is left out because the value of its display entry equals this setting.
    environment.filterCategory = 'kiosk';
    const menu = new Menu({
      categories: [{ name: 'Tea', metadata: [{ key: 'display', value: 'kiosk' }] }, { name: 'Rice' }],
      singleusecategories: [{ name: 'Cutlery' }],
    });
    expect(menu.categories.map((category) => [category.name, category.hiddenCategory()])).toEqual([
      ['Rice', false],
      ['Cutlery', true],
    ]);
    // Cutlery came without metadata, so the menu itself must have marked it.
    expect(menu.getCategoryByMeta('category-type', 'single-use')).toHaveLength(1);
    // Rice and Cutlery again: building from a finished menu neither loses the single-use category
    // nor lists it twice.
    expect(new Menu(menu).categories).toHaveLength(2);
  });

  it('keeps sub-categories of the same name, and leads from each part to its parent', () => {
    // By the rule of unique names the second Hot wouldn't list itself; the parent keeps it all the
    // same.
    const subCategories = [{ name: 'Hot', products: [{ id: 5 }] }, { name: 'Hot' }];
    const menu = new Menu({
      categories: [{ name: 'Tea', slug: 'old', subCategories, products: [{ id: 6 }] }],
    });
    const [tea] = menu.categories;
    expect(tea.categories).toHaveLength(2);
    expect(tea.categories[0].parent_category).toBe(tea);
    expect(tea.categories[0].products[0].category?.menu).toBe(menu);
    // Links need the slug that the category ends up with.
    expect(tea.products[0].category_slug).toBe('tea');
    // The raw key is taken off before the record is copied, so the children are found under
    // categories only.
    expect('subCategories' in tea).toBe(false);
  });

  it('finds a category by its id or by the product that it shares with it', () => {
    const menu = new Menu({
      categories: [
        { id: 1, name: 'Tea', products: [{ id: 10, chainproductid: 100 }] },
        { id: 2, name: 'Rice', products: [{ id: 20 }] },
      ],
    });
    // Ids match across forms: the text "10" finds the number 10.
    expect(menu.getCategoryByProductId('10')?.name).toBe('Tea');
    // The category_id is enough here; the product itself is in no list.
    expect(menu.getCategoryByProduct(new CategoryProduct({ category_id: '2' }))?.name).toBe('Rice');
    // Rice does list a product 20, but an id without a chainproductid or category_id leads
    // nowhere.
    expect(menu.getCategoryByProduct(new CategoryProduct({ id: 20 }))).toBeUndefined();
    expect(menu.getProductsByCategorySlug('soup')).toBeNull();
  });
});

describe('Category', () => {
  it('joins the list of the menu that it is made for, once', () => {
    const menu = new Menu({ categories: [{ name: 'Tea' }] });
    const all = new Category({ name: 'All Items', menu });
    // Built only for its side effect: the name is taken, so the list must keep the first one.
    new Category({ name: 'All Items', menu });
    expect(menu.categories.map(({ name }) => name)).toEqual(['Tea', 'All Items']);
    expect(menu.categories[1]).toBe(all);
  });

  it('gets an id when the backend gives none', () => {
    const id = new Category({ name: 'Tea' }).id as number;
    expect(id).toBeGreaterThanOrEqual(100_000);
    // Math.random stays below 1, so the highest id is 100,000 + 89,999 = 189,999.
    expect(id).toBeLessThan(190_000);
  });

  it('shows its own picture on phones when there is no other', () => {
    environment.categoryMobileImageId = 'phone';
    const images = [{ groupname: 'desktop-menu', filename: 'a.png' }];
    // No picture belongs to the group "phone" yet, so the phone takes the ordinary one. This needs
    // categoryImageId in the settings to be "desktop-menu".
    expect(new Category({ images }).mobileimagefilename).toBe('a.png');
    images.push({ groupname: 'phone', filename: 'b.png' });
    expect(new Category({ images }).mobileimagefilename).toBe('b.png');
  });

  it('has an address only with a slug', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    expect(new Category({ name: 'Iced Tea' }).getCategoryUrl(true, 12)).toEqual([
      'location',
      12,
      'menu',
      'iced-tea',
    ]);
    // Without a name or a slug in the record there is nothing to link to, so the list is empty and
    // a warning is given.
    expect(new Category({}).getCategoryUrl(true, 12)).toEqual([]);
    expect(warn).toHaveBeenCalledWith('WARNING: Could not create category URL for:', expect.any(Category));
  });
});

describe('CategoryProduct', () => {
  // Writes metadata as a plain object; each key can therefore occur only once in a test.
  const meta = (entries: Record<string, string>) =>
    Object.entries(entries).map(([key, value]) => ({ key, value }));

  it('turns amounts into numbers, with sound limits', () => {
    const product = new CategoryProduct({
      basecalories: null,
      maxcalories: '250',
      maximumbasketquantity: '8',
    });
    expect(product).toMatchObject({
      basecalories: 0,
      nocaloriesprovided: true,
      maxcalories: 250,
      minimumquantity: 1,
      maximumquantity: 100,
    });
    // The basket limit of 8 goes before the line limit, which fell back to 100.
    expect(product.getMaximumQuantity()).toBe(8);
    // The finished product has 0 calories, no longer null, so the flag has to come along from the
    // product itself.
    expect(new CategoryProduct(product).nocaloriesprovided).toBe(true);
  });

  it('reads what the metadata says, and bears slips in it', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const product = new CategoryProduct({
      metadata: meta({
        'product-add': '[{"chainproductid": 9, "choices": [{"choiceid": 1}]}]',
        'product-type': 'exclusive',
        'exclusive-description': 'For two',
      }),
    });
    // The choices inside an added product must be readable too, not just the outer list.
    expect(product.productAddRules?.[0].choices?.[0].choiceid).toBe(1);
    expect(product).toMatchObject({ isExclusive: true, exclusiveInfo: { description: 'For two' } });
    expect(log).not.toHaveBeenCalled();

    const broken = new CategoryProduct({
      name: 'Tea',
      metadata: meta({ 'product-add': '{}', availability: '{day' }),
    });
    expect([broken.productAddRules, broken.metaAvailability]).toEqual([undefined, undefined]);
    expect(log).toHaveBeenCalledTimes(2);
    log.mockRestore();
  });

  it('opens in a dialog or is added by itself when it, or its category, says so', () => {
    const category = new Category({ metadata: meta({ 'auto-add': 'true', 'product-display': 'modal' }) });
    const product = new CategoryProduct({ category });
    expect([product.openProductInModal(), product.canAutoApply()]).toEqual([true, true]);
    // The product's "false" wins over the "true" of its category.
    const own = new CategoryProduct({ category, metadata: meta({ 'auto-add': 'false' }) });
    expect(own.canAutoApply()).toBe(false);
  });

  it('takes its picture from itself, its category or the settings', () => {
    const menu = new Menu({
      imagepath: 'https://img/',
      categories: [
        { name: 'Tea', images: [{ filename: 'tea.png' }], products: [{ id: 1, chainproductid: 1 }] },
      ],
    });
    const product = menu.getProductById(1)!;
    // The product has no pictures, so the category's first one is used, with the menu's imagepath
    // in front.
    expect(product.getProductImage(menu)).toBe('https://img/tea.png');
    const images = [{ groupname: 'mobile-webapp-menu', filename: 'own.png' }];
    // The spread copies the finished product and changes only its pictures, so the one of its own
    // now comes first.
    expect(new CategoryProduct({ ...product, images }).getProductImage(menu)).toBe('https://img/own.png');
    expect(new CategoryProduct({}).getProductImage(menu)).toBe(environment.emptyProductImage);
  });
});

describe('availability', () => {
  const lunch = { day: 'weekdays', startTime: '11:00', endTime: '14:30', storeIds: 'R1,R2' };

  /** A product with that window, in a restaurant five hours west of UTC. */
  function productWith(window: object, id = 1, extref = 'R1') {
    // Puts a backslash before each quote, so these cases also prove that metadata in this escaped
    // form can be read.
    const metadata = [{ key: 'menu-availability', value: JSON.stringify(window).replaceAll('"', '\\"') }];
    // The id differs between restaurants, 10 and 20, while chainproductid stays 7; only the latter
    // can link the two.
    const products = [{ id: id * 10, chainproductid: 7, metadata }];
    const restaurant = new Restaurant({
      id,
      extref,
      utcoffset: -5,
      menu: { categories: [{ name: 'A', products }] },
    });
    return { restaurant, product: restaurant.menu!.categories[0].products[0] };
  }

  // 5 January 2024 is a Friday, the 6th a Saturday. Both ends of a window count: 14:30 is inside,
  // 14:31 is not. "Weekends" is understood but "Weekend" is not, and several days need a list, as
  // "Monday, Friday" in one text matches neither. A day can be a number, with 5 for Friday. Plain
  // numbers as times are full hours, so 13 ends at 13:00. An empty day or storeIds sets no limit.
  it.each([
    ['20240105 11:00', lunch, true],
    ['20240105 14:30', lunch, true],
    ['20240105 14:31', lunch, false],
    ['20240106 12:00', lunch, false],
    ['20240105 12:00', { ...lunch, storeIds: ['R3'] }, false],
    ['20240106 12:00', { day: 'Weekends' }, true],
    ['20240106 12:00', { day: 'Weekend' }, false],
    ['20240105 12:00', { day: ['mon', 5] }, true],
    ['20240105 12:00', { day: 'Monday, Friday' }, false],
    ['20240105 23:59', { startTime: 'open', endTime: 'Close' }, true],
    ['20240105 12:00', { startTime: '22:00', endTime: '02:00' }, false],
    ['20240105 12:00', { day: '', startTime: 11, endTime: 13, storeIds: '' }, true],
    ['20240105 13:01', { startTime: 11, endTime: 13 }, false],
  ])('wanted at %s in %o: %s', (timewanted, window, isAvailable) => {
    const { restaurant, product } = productWith(window);
    const basket = new Basket({ vendorid: 1, restaurant, timewanted });
    // With or without the restaurant as an argument the answer must agree, since the basket
    // already belongs to it.
    expect(Boolean(product.isAvailable(basket, restaurant))).toBe(isAvailable);
    expect(Boolean(product.isAvailable(basket))).toBe(isAvailable);
  });

  it('asks for the present at the restaurant when no time is wanted', () => {
    // 19:00 UTC is 14:00 at the restaurant, five hours behind, and so within lunch.
    vi.useFakeTimers({ now: new Date('2024-01-05T19:00:00Z') });
    const { restaurant, product } = productWith(lunch);
    const ask = () =>
      [new Basket({ restaurant }), new Basket(), null].map((basket) => product.isAvailable(basket));
    // The answer is the matching window itself, not just true, even with an empty basket or none.
    expect(ask()).toEqual(Array(3).fill(expect.any(AvailabilityWindow)));
    // Now 15:00 at the restaurant, half an hour after lunch ends.
    vi.setSystemTime(new Date('2024-01-05T20:00:00Z'));
    expect(ask()).toEqual([false, false, false]);
  });

  it('asks another restaurant for the same product', () => {
    const { restaurant, product } = productWith(lunch);
    const line = { productId: 10, categoryProduct: product };
    const basket = new Basket({ vendorid: '1', restaurant, timewanted: '20240105 20:00', products: [line] });
    // A window with no end: from 18:00 on, so the wanted 20:00 fits here but not the lunch of the
    // first restaurant.
    const evening = productWith({ startTime: '18:00' }, 2, 'R2');
    expect(product.isAvailable(basket, restaurant)).toBe(false);
    expect(Boolean(product.isAvailable(basket, evening.restaurant))).toBe(true);
    // A disabled product stays unavailable even though its window fits.
    evening.product.availability = { isdisabled: true };
    expect(product.isAvailable(basket, evening.restaurant)).toBe(false);
    // A restaurant without a menu doesn't have the product, so it can't be ordered there.
    expect(product.isAvailable(basket, new Restaurant({ id: 3 }))).toBe(false);
  });

  it.each([[7], [true], [{ day: 'Sunday' }]])('is skipped when its value is %o and not text', (value) => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const metadata = [{ key: 'availability', value }];
    // The same bad value sits on the category and on its product, so neither can fill in for the
    // other.
    const menu = new Menu({ categories: [{ name: 'Brunch', metadata, products: [{ id: 1, metadata }] }] });
    expect(menu.categories[0].products[0].metaAvailability).toBeFalsy();
    log.mockRestore();
  });

  it('of a category holds for products without their own', () => {
    const metadata = [{ key: 'availability', value: '[{"day": "Sunday"}, {"day": "Monday"}]' }];
    const category = new Category({ name: 'Brunch', metadata, products: [{ id: 1 }] });
    // One entry may hold several rules, each becoming a window, and a single day is kept as a list
    // of one.
    expect(category.products[0].metaAvailability?.map(({ day }) => day)).toEqual([['Sunday'], ['Monday']]);
  });
});

describe('modifiers', () => {
  it('read their bounds as numbers: null is 0, an absent one never limits', () => {
    const group = new ModifierGroup({ minselects: '1', maxselects: null, supportschoicequantities: true });
    expect(group).toMatchObject({ minselects: 1, maxselects: 0, supportschoicequantities: 1 });
    // An absent bound becomes NaN, and every comparison with NaN is false, so neither a check for
    // too many nor one for too few takes effect.
    expect(5 > group.maxchoicequantity!).toBe(false);
    expect(5 < group.maxchoicequantity!).toBe(false);
  });

  it('lose the first colon of their description, once', () => {
    const group = new ModifierGroup({ description: 'a:b:c' });
    expect(group.description).toBe('ab:c');
    // A second removal would give "abc"; building from a finished group must leave the other colon
    // alone.
    expect(new ModifierGroup(group).description).toBe('ab:c');
  });

  it('take the price from a hidden group below, without touching the record', () => {
    const hidden = { description: 'Hidden price', options: [{ cost: 1.5 }, { cost: 9 }] };
    const shown = { description: 'Size', options: [{ cost: 3 }] };
    const raw = { cost: 0, modifiers: [shown, hidden] };
    const option = new ModifierOption(raw);
    // The option costs 0 itself, so it takes the first price of the hidden group: 1.5, not 9, and
    // not the 3 of the visible one.
    expect(option.cost).toBe(1.5);
    // The price moves up instead of being copied: the hidden option drops to 0, so a sum over both
    // doesn't count 1.5 twice.
    expect(option.modifiers.map((group) => group.options[0].cost)).toEqual([3, 0]);
    expect(hidden.options[0].cost).toBe(1.5);
    // Built again, the option already has its price and the hidden one is 0, so nothing moves a
    // second time.
    expect(new ModifierOption(option).cost).toBe(1.5);
    // An option with a price of its own, here 2, takes nothing, and the hidden price stays where
    // it is.
    expect(new ModifierOption({ ...raw, cost: 2 }).modifiers[1].options[0].cost).toBe(1.5);
  });
});
