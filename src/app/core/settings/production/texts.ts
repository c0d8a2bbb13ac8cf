/** Texts of dialogs and pages that a brand words for itself. */
export const textSettings = {
  vendorName: 'Vellani',
  seoKeywords: 'client_name, diner',
  metaKeywords: 'client_name, diner, Restaurants, Restaurant',
  seoDescription: 'Order Online' as string | null,
  buttonLabel: 'Okay',

  addFavoriteTitle: 'Favorite Order',
  addFavoriteSubTitle: 'Name Your Order',
  addFavoriteDescription: 'Name your favorite order for easy reordering.',
  continueAdding: 'Name Favorite',
  discardAdding: 'Cancel',
  deleteFavoriteTitle: 'Are you sure?',
  deleteFavoriteDescription: 'Deleting this item will permanently remove it from your Favorites list. ',
  continueDelete: 'Remove Favorite',
  discardDelete: 'Nevermind',

  cancelTitle: 'Cancel Order?',
  cancelDescription: 'Are you sure you want to cancel your order?',
  continueCancel: 'Nevermind',
  discardCancel: 'Cancel Order',
  modifyTitle: 'Modify Existing Order?',
  modifyDescription:
    'Modifying your order will clear your current basket. Are you sure you want to modify this order?',
  continueModify: 'Modify',
  discardModify: 'Nevermind, I changed my mind',

  defaultPickupMessage: 'Upon arrival, visit the to-go counter to pick up your order.',
  defaultCurbsideMessage:
    'We’ve got a parking spot just for you. Find the “Curbside” sign, and we’ll bring your food out.',
  defaultDispatchMessage: 'Delicious food is heading your way.',
  deliveryTimeDescription: ' Please choose another delivery time. Do you want continue without this product?',

  locationSearchPlaceholder: 'Enter Your Location',
  locationSearchPlaceholderRegion: 'Enter City, State or Zip',
  locationSearchPlaceholderDelivery: 'Enter Your Address',
  locationAvailabilityTitle: 'Error',
  locationAvailabilityDescription: 'Sorry, the menu is not available for this location now',
  locationAvailabilityButton: 'Okay',
  availabilityMessage:
    'Online ordering is unavailable at this time. Please try again later or select a different location.',
  /** What a restaurant's notice is replaced with. */
  availabilityMessages: {
    'Online ordering is unavailable at this time. Please use the location finder to try another location nearby.':
      'Online ordering is unavailable at this time. Please call the restaurant for further assistance.',
  } as Record<string, string>,
};
