import type { CategoryProduct } from '../core/models/menu/category-product';

/** Whether the menu labels the product as high in sodium. */
export const hasSodiumWarning = (product: CategoryProduct | undefined): boolean =>
  !!product?.menuitemlabels?.some(({ code }) => code === 'NYCHighSodium');
