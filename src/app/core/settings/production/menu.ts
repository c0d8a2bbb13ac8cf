/** The menu, its products and their pictures. */
export const menuSettings = {
  redirectToCartAfterAddItem: false,
  /** Chosen options count towards a product's calories. */
  dynamicCalories: true,
  /** Categories whose metadata "display" has this value are left out. */
  filterCategory: null as string | null,
  /** The category that hides in menus because the bag asks about cutlery. */
  utensilCategorySlug: 'would-you-like-cutlery' as string | null,

  /** Where the words "Nutrition" and "Allergen" of a disclaimer lead. */
  nutritionInfoUrl: 'https://www.vellani.example/nutrition',

  /** Quiet time in ms before the search runs. */
  menuSearchDebounce: 700,
  menuSearchMinimumCharacters: 3,
  menuSearchLoadingSpinner: true,

  // Names of the image groups that each place takes its picture from.
  productImageId: 'desktop-customize',
  productMobileImageId: 'desktop-customize',
  productCategoryImageId: 'desktop-menu',
  productMobileCategoryImageId: 'desktop-menu',
  categoryImageId: 'desktop-menu',
  categoryMobileImageId: 'desktop-menu',
  emptyProductImage: '/assets/images/default/product-default.png',
  emptyCategoryImage: '/assets/images/default/product-default.png',
  emptyRewardImage: '/assets/images/default/product-default.png',
};
