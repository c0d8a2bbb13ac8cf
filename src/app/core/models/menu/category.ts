import { environment } from '../../settings/environment';
import { AvailabilityWindow } from './availability-window';
import { BaseModel, RawRecord } from '../base-model';
import { CategoryProduct } from './category-product';
import type { Menu } from './menu';
import { imageOf } from './menu-images';
import { availabilityRules, hasMetadata, metadataEntry } from './metadata';
import { slugify } from './slug';

/**
 * A part of the menu. One that is built with a name and a menu, or a parent, lists itself there,
 * unless that list already has a category of its name.
 */
export class Category extends BaseModel {
  id: number | string | null = null;
  menu_id: number | string | null = null;
  name: string | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;
  description: string | null = null;
  slug: string | null = null;
  parent_category: Category | null = null;
  declare menu?: Menu;
  products: CategoryProduct[] = [];
  categories: Category[] = [];
  category_images: any[] = [];
  pivot: any[] = [];
  images: any[] = [];
  imagefilename: string | null = null;
  mobileimagefilename: string | null = null;
  restaurant_extref: string | null = null;
  svgLink: string | null = null;
  declare metadata?: { key: string; value: string }[];
  declare metaAvailability?: AvailabilityWindow[];

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const { subCategories, ...record } = raw;
    const { menu, name, images } = record;
    // Ids of the backend are far from this range.
    record.id ||= 100_000 + Math.floor(Math.random() * 90_000);
    if (name) record.slug = slugify(name);
    const rules = availabilityRules(raw);
    if (rules.length) {
      record.metaAvailability = rules.map((rule) => new AvailabilityWindow({ ...rule, menu }));
    }
    if (images) {
      record.imagefilename = imageOf(images, environment.categoryImageId);
      record.mobileimagefilename = imageOf(images, environment.categoryMobileImageId) ?? record.imagefilename;
    }
    // The children read their category, so it has its own values before they are built.
    this.initialize(record);
    const categories: RawRecord[] = subCategories ?? this.categories ?? [];
    // They list themselves here; the map then keeps all of them, also those that share a name.
    this.categories = [];
    this.categories = categories.map(
      (category) => new Category({ ...category, menu, parent_category: this }),
    );
    this.products = (this.products ?? []).map(
      (product) => new CategoryProduct({ ...product, category_slug: this.slug, category: this }),
    );
    const siblings = (this.parent_category ?? this.menu)?.categories;
    if (name && siblings && !this.findExistingCategory(siblings, name)) siblings.push(this);
  }

  findExistingCategory(list: Category[] | null | undefined, name: string | null): Category | undefined {
    return list?.find((category) => category.name === name);
  }

  hiddenCategory(): boolean {
    return (
      hasMetadata(this.metadata, 'display', 'hidden') ||
      hasMetadata(this.parent_category?.metadata, 'display', 'hidden') ||
      Boolean(environment.utensilCategorySlug && environment.utensilCategorySlug === this.slug)
    );
  }

  // The platform's interface: nothing in this app uses what follows.

  getCategoryUrl(atLocation = false, locationId?: number | string | null): (number | string)[] {
    if (!this.slug) {
      console.warn('WARNING: Could not create category URL for:', this);
      return [];
    }
    return atLocation ? ['location', locationId ?? '', 'menu', this.slug] : ['/order', this.slug];
  }

  /** The category lists its products at once. */
  showProductsLayout() {
    return metadataEntry(this.metadata, 'layout', 'show-products');
  }

  slugify(text: string): string {
    return slugify(text);
  }
}
