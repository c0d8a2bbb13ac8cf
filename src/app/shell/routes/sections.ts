import type { Routes } from '@angular/router';
import { LostSectionComponent } from '../lost-section/lost-section.component';
import { noIndex, pageData } from './page-data';

type Section = () => Promise<Routes>;

const CustomNotFoundModule: Section = () =>
  import('../not-found/custom-not-found.routes').then((file) => file.CustomNotFoundModule);

const lostSection: Routes = [
  { path: '**', component: LostSectionComponent, data: pageData("Something's Wrong", noIndex) },
];

/** Makes a section whose code can't be loaded show an error page instead of failing the navigation. */
function withErrorPage<Name extends string>(sections: Record<Name, Section>): Record<Name, Section> {
  const catchFailure = (load: Section) => () =>
    load().catch((failure) => {
      console.error(failure);
      return lostSection;
    });
  const all = Object.entries<Section>(sections).map(([name, load]) => [name, catchFailure(load)]);
  return Object.fromEntries(all);
}

/** The app's sections. Each is loaded when a guest first goes there. */
export const sections = withErrorPage({
  CustomNotFoundModule,
  DevModule: () => import('./dev.routes').then((file) => file.DevModule),
  OrderModeModule: async () => {
    const [{ OrderModeModule }, { GuestHomeComponent }] = await Promise.all([
      import('../home/order-mode.routes'),
      import('../../loyalty/guest-home/guest-home.component'),
    ]);
    return [{ path: '', data: { guestHome: GuestHomeComponent }, children: OrderModeModule }];
  },

  CustomLocationFinderModule: () =>
    import('../../locations/finder/custom-location-finder.routes').then(
      (file) => file.CustomLocationFinderModule,
    ),
  CustomProductModule: () =>
    import('../../menu/product-page/custom-product.routes').then((file) => file.CustomProductModule),
  CustomMenuModule: () =>
    import('../../menu/menu-page/custom-menu.routes').then((file) => file.CustomMenuModule),

  CustomBagModule: () =>
    import('../../basket/bag-page/custom-bag.routes').then((file) => file.CustomBagModule),
  CustomConfirmationModule: () =>
    import('../../orders/confirmation/custom-confirmation.routes').then(
      (file) => file.CustomConfirmationModule,
    ),
  CustomCheckoutModule: () =>
    import('../../checkout/page/custom-checkout.routes').then((file) => file.CustomCheckoutModule),
  CustomRecentModule: () =>
    import('../../orders/dashboard/custom-recent.routes').then((file) => file.CustomRecentModule),
  OrderDetailsModule: () =>
    import('../../orders/details/custom-order-details.routes').then((file) => file.OrderDetailsModule),

  CustomCompleteProfileModule: () =>
    import('../../accounts/complete-profile/custom-complete-profile.routes').then(
      (file) => file.CustomCompleteProfileModule,
    ),
  CustomSettingsModule: () =>
    import('../../accounts/settings/custom-settings.routes').then((file) => file.CustomSettingsModule),
  CustomSigninModule: () =>
    import('../../accounts/sign-in/custom-sign-in.routes').then((file) => file.CustomSigninModule),
  CustomSignupModule: () =>
    import('../../accounts/sign-up/custom-sign-up.routes').then((file) => file.CustomSignupModule),
  CustomForgotPasswordModule: () =>
    import('../../accounts/password/custom-forgot-password.routes').then(
      (file) => file.CustomForgotPasswordModule,
    ),

  CustomLoyaltyModule: () =>
    import('../../loyalty/custom-loyalty.routes').then((file) => file.CustomLoyaltyModule),
  CustomScanToPayModule: () =>
    import('../../loyalty/scan-to-pay/custom-scan-to-pay.routes').then((file) => file.CustomScanToPayModule),
  CustomManagePaymentsModule: () =>
    import('../../wallet/manage-payments/custom-manage-payments.routes').then(
      (file) => file.CustomManagePaymentsModule,
    ),
  GlimmetsHistoryModule: () =>
    import('../../wallet/history/custom-glimmets-history.routes').then((file) => file.GlimmetsHistoryModule),
});
