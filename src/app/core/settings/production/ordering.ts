/** Handoff, ready times, the basket and orders. */
export const orderingSettings = {
  /** The ready time of an order for now reads as a range of minutes. */
  showTimeReadyRange: false,
  /** Minutes added to the lead time for that range. */
  orderWindow: { lower: 0, upper: 5 },
  emptyBasketLeadTime: { lower: 10, upper: 15 },
  /** Raises shorter lead times to `orderTimeOffsetMinutes`. */
  offsetOrderTime: false,
  orderTimeOffsetMinutes: 15,
  canSelectFutureDay: true,
  /** Minutes between the opening time and the first time on offer. */
  dosNotSupportOrdersAtOpeningOffset: 15,
  /** Minutes between the last time on offer and the closing time. */
  dosNotSupportOrders2CloseOffset: 15,
  deliveryMustBeAdvance: false,
  alwaysRequireTimeSelection: false,
  timeSelectionAtCheckout: true,

  bypassHandoffModeSelection: true,
  hideHandoffWhenItemNotSupported: true,
  /** Puts a mere "Start a new order" on the guest's start page. Deliveries can still be ordered. */
  disableDelivery: false,
  validateMinimumDelivery: true,
  displayDeliveryUnavailableModal: false,
  displayMinimumOrderConfirmation: false,
  autoDeleteDuplicateAddresses: true,
  singleFavoriteOnly: true,

  /** Hours after which a forgotten basket is cleared. */
  basketResetTimeout: 0.5,
  crossSellMaxProducts: 9,

  searchForAssociatedFavorite: true,
};
