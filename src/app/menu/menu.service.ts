import { DOCUMENT, Injectable, type Type, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { Category } from '../core/models/menu/category';
import type { CategoryProduct } from '../core/models/menu/category-product';
import type { Menu } from '../core/models/menu/menu';
import type { Restaurant } from '../core/models/restaurant/restaurant';
import { ModalOptions } from '../core/models/screen';
import { environment } from '../core/settings/environment';
import { WindowWidth } from '../widgets/page/window-width';
import { sheetForm } from '../widgets/sheets/sheet-form';
import { describeCategory, describeHours, describeProduct, describeRestaurant } from './menu-schema';

const schemaId = 'menu_schema';

/** Opens a product over the menu, suggests products at random, and describes the menu to search engines. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  private readonly document = inject(DOCUMENT);
  private readonly dialogs = inject(ModalController);
  private readonly windowWidth = inject(WindowWidth);

  /** Resolves once the dialog is shown; without a `component` nothing opens. */
  async openProductModal(
    selectedLocation: Restaurant,
    selectedMenu: Menu,
    categoryProduct: CategoryProduct,
    component?: Type<unknown> | null,
    modalOptions = new ModalOptions(),
  ): Promise<void> {
    if (!component) return;
    const selectedCategory = categoryProduct.category;
    const componentProps = {
      modalView: true,
      selectedLocation,
      categoryProduct,
      selectedMenu,
      selectedCategory,
    };
    const { options } = sheetForm(
      { cssClass: 'time-modal', componentProps },
      modalOptions,
      this.windowWidth.pixels(),
    );
    const dialog = await this.dialogs.create({ component, ...options });
    await dialog.present();
  }

  getDefaultMenuSeoSchema(location: Restaurant, menu: Menu): object | null {
    return describeRestaurant(location, menu, this.document.location.href);
  }

  /** The first description of a run stays. */
  loadMenuSchemaToDOM(schema: object | null | undefined): void {
    if (!environment.menuSchema || !schema || this.document.getElementById(schemaId)) return;
    const script = this.document.createElement('script');
    Object.assign(script, { id: schemaId, type: 'application/ld+json', text: JSON.stringify(schema) });
    this.document.head.append(script);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly getDefaultSchemaLocationHours = describeHours;
  readonly getDefaultMenuSeoSchemaCategory = describeCategory;
  readonly getDefaultMenuSeoSchemaProduct = describeProduct;

  /** Up to three products of the category, or of each of four categories. */
  getRandomizedProducts(menu: Menu, category?: Category | null): CategoryProduct[] {
    return (category ? [category] : pickRandom(menu.categories, 4))
      .flatMap(pickRandomProducts)
      .filter(Boolean);
  }
}

// The platform's interface: nothing in this app uses what follows.

function pickRandomProducts({ categories, products }: Category): CategoryProduct[] {
  return categories?.length ? categories.flatMap(pickRandomProducts) : pickRandom(products ?? [], 3);
}

function pickRandom<T>(list: T[], count: number): T[] {
  const left = [...list];
  const takeOne = () => left.splice(Math.floor(Math.random() * left.length), 1)[0];
  return Array.from({ length: Math.min(count, list.length) }, takeOne);
}
