/** The closed vocabularies of settings, records and analytics; the values are what is stored, compared and sent. */

export enum SsoProvider {
  PAYTRONIX = 'PAYTRONIX',
  SESSIONM = 'SESSIONM',
  PUNCHH = 'PUNCHH',
  PING = 'PING',
  THANX = 'THANX',
  AZURE = 'AZURE',
  COGNITO = 'COGNITO',
  OLO = 'OLO',
  NONE = 'NONE',
  ZENMUR = 'ZENMUR',
}

export enum LoyaltyProvider {
  NONE = 'NONE',
  SESSIONM = 'SESSIONM',
  PUNCHH = 'PUNCHH',
  PAYTRONIX = 'PAYTRONIX',
}

/** How an order was started. */
export enum BasketOrigin {
  NEW = 'new',
  REORDER = 'reorder',
  FAVORITE = 'favorite',
  TRANSFER = 'transfer',
}

/** Where a product was added to the basket. */
export enum AddToBasketSource {
  PDP = 'pdp',
  CROSS_SELL = 'cross-sell',
  FAVORITES = 'favorites',
  REORDER = 'reorder',
  UPSELL = 'upsell',
  QUICK_ADD = 'quick-add',
  CART = 'cart',
}

/** Names that the UI kit's platform test knows. */
export enum DevicePlatform {
  Mobileweb = 'mobileweb',
  Hybrid = 'hybrid',
  IOS = 'ios',
  Android = 'android',
  Electron = 'electron',
}

/** The push permission as the native plugin words it. */
export enum PermissionState {
  prompt = 'prompt',
  'prompt-with-rationale' = 'prompt-with-rationale',
  granted = 'granted',
  denied = 'denied',
}

/** A product's metadata names the member, in any case. */
export enum ProductPageLayout {
  MODAL = 'modal',
  PRODUCT_IMAGE_RIGHT = 'product_image_right',
  PRODUCT_IMAGE_LEFT = 'product_image_left',
  PRODUCT_IMAGE_TOP = 'product_image_top',
}

/** A product's metadata names the member, in any case. */
export enum ProductFormLayout {
  DEFAULT = 'default',
  MODAL_DEFAULT = 'modal_default',
  IMAGES_GRID = 'images_grid',
  PIZZA_BUILDER = 'pizza_builder',
  ACCORDION = 'accordion',
}

export enum MapProviderType {
  MAPBOX = 'mapbox',
  GOOGLE = 'google',
}

/** Element ids of the map's containers: wide layout, narrow layout, dialog. */
export enum MapContainerId {
  desktop = 'mapbox',
  mobile = 'mapboxM',
  modal = 'mapboxModal',
}

export enum WalletType {
  GooglePay = 'Google Pay',
  ApplePay = 'Apple Pay',
}

/** The kind of a payment slot at checkout; `External` is Apple Pay. */
export enum PaymentType {
  CreditCard = 'creditcard',
  GiftCard = 'giftcard',
  PayInStore = 'payinstore',
  External = 'external',
  Prepaid = 'prepaid',
}

export enum LoyaltyHistoryType {
  REDEMPTION = 'Redemption',
  CHECKIN = 'Checkin',
}

// The platform's interface: nothing in this app uses what follows.

export enum AppChannel {
  WEB = 'web',
  HYBRID_APP = 'hybrid-app',
  KIOSK = 'kiosk',
}
