// The platform's interface: nothing in this app uses what follows.

import { Directive, computed, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { RawRecord } from '../../core/models/base-model';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { imageAddress } from '../../core/models/menu/menu-images';
import { NutritionEntry } from '../../core/models/menu/menu-parts';
import { metadataValue } from '../../core/models/menu/metadata';
import { environment } from '../../core/settings/environment';
import { dismissTop } from '../../widgets/sheets/inject-dismiss';
import { type Entries, hasFlavorIcon, metadataList } from '../option-cards/option-metadata';
import type { GroupNode, OptionNode } from '../product-form/form-nodes';
import type { ProductForm } from '../product-form/product-form';

/** The dialog about one product or one option: picture, nutrition, allergens and description. */
@Directive()
export abstract class ProductDetailsBase {
  /**
   * The option or group that the dialog is about. When set it decides the picture, but the
   * metadata of a categoryProduct come before its own.
   */
  readonly control = input<OptionNode | GroupNode>();
  readonly categoryProduct = input<CategoryProduct>();
  /** What stands before the file names of the product's pictures. */
  readonly imagePath = input<string | null>(null);
  /**
   * Needed along with `control`: without it an option or group has no picture.
   */
  readonly productForm = input<ProductForm>();

  private readonly dialogs = inject(ModalController);
  /**
   * A control's value is no signal, so a later change inside the form isn't noticed here; only a
   * new input is.
   */
  private readonly metadata = computed<Entries>(
    () => (this.categoryProduct() ?? this.control()?.value)?.metadata,
  );

  readonly backgroundImage = computed(() =>
    this.control() ? this.productForm()?.getModifierImage(this.control()) : this.getProductImage(),
  );
  readonly nutrionalData = computed(() => this.getNutrional(this.metadata()));
  readonly allergenList = computed(() => this.listAllergens(this.metadata()));
  readonly itemDescription = computed(() => this.getDescriptionn(this.metadata()));

  /**
   * A missing list becomes an empty array, so a view can loop over the result unchecked.
   */
  getNutrional(metadata: Entries): NutritionEntry[] {
    return metadataList<RawRecord>(metadata, 'nutritional-data')?.map((row) => new NutritionEntry(row)) ?? [];
  }

  /** "Contains milk, egg and soy." */
  listAllergens(metadata: Entries): string | null {
    const names = metadataList<{ name: string }>(metadata, 'allergen-data')?.map(({ name }) => name);
    // Null tells a product without an allergen list from one that has names to show.
    if (!names) return null;
    if (!names.length) return 'Contains ';
    // Empty for a single name, which also drops the "and": "Contains milk." For milk, egg and soy
    // it is "milk, egg", and the last name follows.
    const earlier = names.slice(0, -1).join(', ');
    return `Contains ${earlier && `${earlier} and `}${names.at(-1)}.`;
  }

  getDescriptionn(metadata: Entries): string | null {
    // Comes before the fallback, so without metadata even a product's own description isn't used;
    // an empty list does get past it.
    if (!metadata) return null;
    // An option or group has no fallback here, since only categoryProduct is asked. A blank
    // product description becomes null.
    return metadataValue(metadata, 'description') ?? (this.categoryProduct()?.description || null);
  }

  getProductImage(mobile = false): string {
    const product = this.categoryProduct();
    // The mobile picture is used only on request and if there is one; backgroundImage never
    // requests it.
    const file = (mobile && product?.categorymobileimagefilename) || product?.categoryimagefilename;
    return imageAddress(this.imagePath(), file) ?? environment.emptyProductImage;
  }

  showIcon(key: string): boolean {
    return hasFlavorIcon(this.metadata(), key);
  }

  dismissModal(): void {
    // Not awaited, so the dialog may still be open when this returns.
    void dismissTop(this.dialogs);
  }
}
