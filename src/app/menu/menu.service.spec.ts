/*
 * Tests the structured data for search engines and the random choice of products, with a fresh
 * service for each case. The restaurant and the menu are shared between the cases, so no case may
 * change them.
 */
import { TestBed } from '@angular/core/testing';
import { provideDialogs } from '../../testing/dialogs';
import { Menu } from '../core/models/menu/menu';
import { Restaurant } from '../core/models/restaurant/restaurant';
import { environment } from '../core/settings/environment';
import { MenuService } from './menu.service';

describe('MenuService', () => {
  // The date is the same throughout; the days in the expected hours follow from `weekday`.
  const range = (weekday: string, from: string, to: string) => ({
    weekday,
    start: `20260105 ${from}`,
    end: `20260105 ${to}`,
  });
  const ranges = [
    range('Mon', '07:00', '21:00'),
    range('Tue', '08:00', '20:00'),
    range('Wed', '07:00', '21:00'),
    range('Sat', '00:00', '00:00'),
    range('Sun', '00:00', '00:00'),
  ];
  const store = new Restaurant({ utcoffset: -6, calendars: [{ type: 'business', ranges }] });
  const products = ['a', 'b', 'c', 'd', 'e'].map((name) => ({ name }));
  const menu = new Menu({ categories: [{ name: 'Bowls', products }] });
  let service: MenuService;

  beforeEach(() => {
    service = TestBed.configureTestingModule({ providers: [provideDialogs()] }).inject(MenuService);
  });

  // The settings object and the document outlive a case, and a script left behind would keep the
  // next one from being added.
  afterEach(() => {
    delete environment.menuSchema;
    document.getElementById('menu_schema')?.remove();
  });

  it('describes the first menu of a run to search engines, when the settings ask for it', () => {
    expect(service.getDefaultMenuSeoSchema(store, menu)).toBeNull();
    environment.menuSchema = { priceRange: '$$' };
    service.loadMenuSchemaToDOM(service.getDefaultMenuSeoSchema(store, menu));
    // This second description, of a restaurant without data, must not replace or join the first.
    service.loadMenuSchemaToDOM(service.getDefaultMenuSeoSchema(new Restaurant({}), menu));

    const [script, ...others] = document.querySelectorAll('#menu_schema');
    expect(others).toEqual([]);
    // Sunday precedes Saturday although the ranges list it last. Thursday and Friday have no range
    // and don't appear.
    expect(JSON.parse(script.textContent)).toMatchObject({
      priceRange: '$$',
      openingHours: ['Su,Sa', 'Mo,We 07:00-21:00', 'Tu 08:00-20:00'],
      hasMenu: { hasMenuSection: [{ name: 'Bowls', hasMenuItem: products }] },
    });
  });

  it('draws three different products of a category', () => {
    // A set of three shows that no product was drawn twice. The category must still hold all five,
    // as the draw takes from a copy.
    expect(new Set(service.getRandomizedProducts(menu)).size).toBe(3);
    expect(menu.categories[0].products).toHaveLength(5);
  });
});
