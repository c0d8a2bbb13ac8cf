import type { Routes } from '@angular/router';
import { AuthenticatedGuard } from '../../guards/authenticated.guard';
import { MobileAppGuard } from '../../guards/mobile-app.guard';
import { pageData } from './page-data';
import { sections } from './sections';

/** The phone app's home. */
export const homeRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    canActivate: [AuthenticatedGuard],
    loadChildren: sections.CustomRecentModule,
  },
  { path: 'rewards', loadChildren: sections.CustomRecentModule },
  { path: 'recents', loadChildren: sections.CustomRecentModule },
  { path: 'favorites', loadChildren: sections.CustomRecentModule },
  { path: 'guest', loadChildren: sections.OrderModeModule },
  {
    path: 'onboarding',
    canActivate: [MobileAppGuard],
    data: pageData('Welcome'),
    loadChildren: sections.OrderModeModule,
  },
];
