import type { Routes } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { AppTransitionGuard } from '../../guards/app-transition.guard';
import { AuthenticatedGuard } from '../../guards/authenticated.guard';
import { BasketGuard } from '../../guards/basket.guard';
import { LastSessionOrderGuard } from '../../guards/last-session-order.guard';
import { MobileAppGuard } from '../../guards/mobile-app.guard';
import { CustomLocationModule } from './custom-location.routes';
import { noIndex, pageData } from './page-data';
import { sections } from './sections';

const bag = {
  canActivate: [BasketGuard, AppTransitionGuard],
  data: pageData('My Bag'),
  loadChildren: sections.CustomBagModule,
};
const ordering = pageData('Online Ordering', { description: 'Order Zenmur today!', keywords: 'zenmur' });

/** From the choice of a restaurant to the placed order, and past orders. */
export const CustomOrderModule: Routes = [
  {
    path: '',
    children: [
      { path: 'my-bag/:reward', ...bag },
      { path: 'my-bag', ...bag },
      {
        path: 'mode',
        canActivate: [MobileAppGuard],
        data: pageData('Order Mode'),
        loadChildren: sections.OrderModeModule,
      },
      {
        path: 'app-home',
        canActivate: [MobileAppGuard],
        data: pageData('App Home'),
        loadChildren: sections.OrderModeModule,
      },
      { path: 'checkout', data: pageData('Checkout'), loadChildren: sections.CustomCheckoutModule },
      {
        path: 'confirmation',
        canActivate: [LastSessionOrderGuard],
        data: pageData('Order Confirmation', noIndex),
        loadChildren: sections.CustomConfirmationModule,
      },
      {
        path: 'recents',
        canActivate: [AuthenticatedGuard],
        data: pageData('My Orders '),
        loadChildren: sections.CustomRecentModule,
      },
      {
        path: 'favorites',
        canActivate: [AuthenticatedGuard],
        data: pageData('My Orders '),
        loadChildren: sections.CustomRecentModule,
      },
      {
        path: 'dashboard',
        canActivate: [AuthenticatedGuard],
        data: { ...pageData('My Orders '), isDashboard: true },
        loadChildren: sections.CustomRecentModule,
      },
      {
        path: 'recent/order-details/:id',
        data: pageData('Order Details', noIndex),
        loadChildren: sections.OrderDetailsModule,
      },
      { path: ':product', pathMatch: 'full', loadChildren: sections.CustomLocationFinderModule },
      { path: '', pathMatch: 'full', data: ordering, loadChildren: sections.CustomLocationFinderModule },
      { path: 'search/:query', data: ordering, loadChildren: sections.CustomLocationFinderModule },
      { path: 'actions/:actions', data: ordering, loadChildren: sections.CustomLocationFinderModule },
    ],
  },
  // The phone app also has the restaurants' pages here, so that an order stays in one navigation stack.
  { path: '', canMatch: [() => environment.isMobileApp], children: CustomLocationModule },
];
