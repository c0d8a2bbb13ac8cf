import { environment } from '../../settings/environment';
import { BaseModel, RawRecord } from '../base-model';
import { Category } from './category';
import { CategoryProduct } from './category-product';
import { sameId } from '../ids';
import { hasMetadata } from './metadata';
import { Restaurant } from '../restaurant/restaurant';

/** Marks categories that never show in the menu, such as cutlery. */
const singleUse = [
  { key: 'display', value: 'hidden' },
  { key: 'category-type', value: 'single-use' },
];

/** The menu of one restaurant: a tree whose parts know their parents. */
export class Menu extends BaseModel {
  id: number | string | null = null;
  store_id: number | string | null = null;
  /** Goes before the file names of pictures. */
  imagepath: string | null = null;
  /** The top level only. */
  categories: Category[] = [];
  declare restaurant?: Restaurant | null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const record = { ...raw };
    const { restaurant, categories, singleusecategories } = raw;
    if (restaurant && !(restaurant instanceof Restaurant)) record.restaurant = new Restaurant(restaurant);
    // Categories and products read the restaurant while they are built.
    this.restaurant = record.restaurant;
    if (categories) {
      this.build(categories, singleusecategories ?? []);
      record.categories = this.categories;
    }
    this.initialize(record);
  }

  /** Each category lists itself in `categories`: the first of each name, and none without a name. */
  private build(categories: RawRecord[], singleUseCategories: RawRecord[]): void {
    const { filterCategory } = environment;
    const shown = categories.filter(
      ({ metadata }) => !filterCategory || !hasMetadata(metadata, 'display', filterCategory),
    );
    const unseen = singleUseCategories.map((category) => ({
      ...category,
      metadata: [...(category.metadata ?? []), ...singleUse],
    }));
    for (const category of [...shown, ...unseen]) new Category({ ...category, menu: this });
  }

  // The platform's interface: nothing in this app uses what follows.

  getProductById(id: number | string): CategoryProduct | undefined {
    return this.products().find((product) => sameId(product.id, id));
  }

  getCategoryById(id: number | string): Category | undefined {
    return this.categories.find((category) => sameId(category.id, id));
  }

  getCategoryByMeta(key: string, value: string): Category[] {
    return this.categories.filter(({ metadata }) => hasMetadata(metadata, key, value));
  }

  getProductsInMetaCategory(key: string, value: string): CategoryProduct[] {
    return this.getCategoryByMeta(key, value).flatMap((category) => category.products);
  }

  getCategoryByProduct(product: CategoryProduct | null | undefined): Category | undefined {
    if (!product) return undefined;
    const { category_id, chainproductid } = product;
    return this.categories.find(
      ({ id, products }) =>
        sameId(id, category_id) || products.some((other) => sameId(other.chainproductid, chainproductid)),
    );
  }

  getCategoryByProductId(id: number | string): Category | undefined {
    return this.getCategoryByProduct(this.getProductById(id));
  }

  getProductsByCategorySlug(slug: string): CategoryProduct[] | null {
    return this.categories.find((category) => category.slug === slug)?.products ?? null;
  }

  donationProducts(): CategoryProduct[] {
    return this.getProductsInMetaCategory('type', 'donations');
  }

  private products(): CategoryProduct[] {
    return this.categories.flatMap((category) => category.products);
  }
}
