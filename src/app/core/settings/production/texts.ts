/** Texts of dialogs and pages that a brand words for itself. */
export const textSettings = {
  vendorName: 'Vellani',
  seoKeywords: 'client_name, diner',
  buttonLabel: 'Okay',

  addFavoriteTitle: 'Favorite Order',
  addFavoriteDescription: 'Name your favorite order for easy reordering.',
  continueAdding: 'Name Favorite',
  discardAdding: 'Cancel',
  deleteFavoriteTitle: 'Are you sure?',
  deleteFavoriteDescription: 'Deleting this item will permanently remove it from your Favorites list. ',
  continueDelete: 'Remove Favorite',
  discardDelete: 'Nevermind',

  defaultPickupMessage: 'Upon arrival, visit the to-go counter to pick up your order.',
  defaultCurbsideMessage:
    'We’ve got a parking spot just for you. Find the “Curbside” sign, and we’ll bring your food out.',
  defaultDispatchMessage: 'Delicious food is heading your way.',
  /** What a restaurant's notice is replaced with. */
  availabilityMessages: {
    'Online ordering is unavailable at this time. Please use the location finder to try another location nearby.':
      'Online ordering is unavailable at this time. Please call the restaurant for further assistance.',
  } as Record<string, string>,
};
