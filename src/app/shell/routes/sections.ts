import type { Routes } from '@angular/router';

type Section = () => Promise<Routes>;

const CustomNotFoundModule: Section = () =>
  import('../not-found/custom-not-found.routes').then((file) => file.CustomNotFoundModule);

/** Holds the place of pages that are still to come. */
const toCome = CustomNotFoundModule;

/** The app's sections. Each is loaded when a guest first goes there. */
export const sections = {
  CustomNotFoundModule,
  DevModule: () => import('../../widgets/toolkit/custom-dev.routes').then((file) => file.DevModule),
  OrderModeModule: () => import('../home/order-mode.routes').then((file) => file.OrderModeModule),

  CustomLocationFinderModule: () =>
    import('../../locations/finder/custom-location-finder.routes').then(
      (file) => file.CustomLocationFinderModule,
    ),
  CustomMenuModule: toCome,
  CustomProductModule: toCome,

  CustomBagModule: toCome,
  CustomCheckoutModule: toCome,
  CustomConfirmationModule: toCome,
  CustomRecentModule: toCome,
  OrderDetailsModule: toCome,

  CustomCompleteProfileModule: toCome,
  CustomSettingsModule: toCome,
  CustomSigninModule: toCome,
  CustomSignupModule: toCome,
  CustomForgotPasswordModule: toCome,

  CustomLoyaltyModule: toCome,
  CustomScanToPayModule: toCome,
  CustomManagePaymentsModule: toCome,
  GlimmetsHistoryModule: toCome,
} satisfies Record<string, Section>;
