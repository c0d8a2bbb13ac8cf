import { ProductFormLayout, ProductPageLayout } from '../../core/models/enums';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { ProductCost } from '../../core/models/menu/menu-parts';
import { metadataEntry } from '../../core/models/menu/metadata';
import { toUSD } from '../../core/models/numbers';
import { sumCostAndCalories } from '../product-form/rules/chosen-options';
import type { ProductValue } from '../product-form/rules/form-values';

/** The member that the product's metadata names in any case; none for a name that the app doesn't know. */
function readMember<Member>(
  product: CategoryProduct,
  key: string,
  members: Record<string, Member>,
  standard: Member,
) {
  const entry = metadataEntry(product.metadata, key);
  return entry ? (members[String(entry.value).toUpperCase()] as Member | undefined) : standard;
}

export const readPageLayout = (product: CategoryProduct) =>
  readMember<ProductPageLayout>(
    product,
    'pdp-layout',
    ProductPageLayout,
    ProductPageLayout.PRODUCT_IMAGE_RIGHT,
  );

export const readFormType = (product: CategoryProduct, isInDialog: boolean) =>
  readMember<ProductFormLayout>(
    product,
    'pdp-form',
    ProductFormLayout,
    isInDialog ? ProductFormLayout.MODAL_DEFAULT : ProductFormLayout.DEFAULT,
  );

/** The cost of the whole quantity, and the calories of one item. */
export function sumPageTotals(
  product: CategoryProduct,
  { modifiers, quantity }: Pick<ProductValue, 'modifiers' | 'quantity'>,
  countsOptionCalories: boolean,
): ProductCost {
  const unit = sumCostAndCalories(product, modifiers);
  const { baseCalories, maxCalories } = countsOptionCalories ? unit : sumCostAndCalories(product, []);
  return new ProductCost({
    // Half a portion may have half a calorie.
    baseCalories: Math.round(baseCalories),
    maxCalories: Math.round(maxCalories),
    cost: toUSD(unit.cost * quantity),
  });
}
