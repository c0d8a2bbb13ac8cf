import type { Routes } from '@angular/router';
import { ProductDeepLinkGuard } from '../../guards/product-deep-link.guard';
import { sections } from './sections';

/** The restaurants and their menus. */
export const CustomLocationModule: Routes = [
  { path: '', pathMatch: 'full', loadChildren: sections.CustomLocationFinderModule },
  {
    path: 'menu/:category/:product',
    canActivate: [ProductDeepLinkGuard],
    loadChildren: sections.CustomLocationFinderModule,
  },
  // The longest first: the router loads a section already when the beginning fits.
  { path: ':slug/menu/:category/:product/:basketProductId', loadChildren: sections.CustomProductModule },
  { path: ':slug/menu/:category/:product', loadChildren: sections.CustomProductModule },
  // With or without a category.
  { path: ':slug/menu', loadChildren: sections.CustomMenuModule },
  { path: ':slug/modal/:category/:product', loadChildren: sections.CustomMenuModule },
];
