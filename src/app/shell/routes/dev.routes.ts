import type { Routes } from '@angular/router';
import { DevModule as toolkit } from '../../widgets/toolkit/custom-dev.routes';
import { pageData } from './page-data';

/** The developer's pages. `npm run build:live` takes the toolkit's alone, as the others need the stand-in. */
export const DevModule: Routes = [
  {
    path: 'identity',
    data: pageData('Identity Providers'),
    loadChildren: () =>
      import('../../accounts/dev/custom-dev-identity.routes').then((file) => file.DevIdentityModule),
  },
  {
    path: 'review',
    data: pageData('Review Prompt'),
    loadComponent: () => import('../app-review/dev-review.component').then((file) => file.DevReviewComponent),
  },
  {
    path: 'orders',
    data: pageData('Order Sheets'),
    loadComponent: () =>
      import('../../orders/details/custom-dev-orders.component').then(
        (file) => file.CustomDevOrdersComponent,
      ),
  },
  ...toolkit,
];
