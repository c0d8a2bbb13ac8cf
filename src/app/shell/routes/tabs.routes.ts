import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { AppTransitionGuard } from '../../guards/app-transition.guard';
import { homePath } from '../../guards/home-path';
import { MenuRedirectGuard } from '../../guards/menu-redirect.guard';
import { RootStore } from '../../state/root-state';
import { NonProductionGuard } from '../../widgets/toolkit/non-production.guard';
import { TabsComponent } from '../tabs/tabs.component';
import { CustomAccountModule } from './custom-account.routes';
import { CustomLocationModule } from './custom-location.routes';
import { CustomOrderModule } from './custom-order.routes';
import { homeRoutes } from './home.routes';
import { pageData } from './page-data';
import { sections } from './sections';

/** The default for the pages of a section that have no meta tags of their own. */
const openToRobots = { metatags: { robots: '' } };

/** Every page of the app, inside its frame. */
export const TabsPageModule: Routes = [
  {
    path: '',
    component: TabsComponent,
    children: [
      {
        path: '',
        pathMatch: 'full',
        canMatch: [() => !environment.isMobileApp],
        loadChildren: sections.CustomLocationFinderModule,
      },
      { path: '', pathMatch: 'full', redirectTo: () => homePath(inject(RootStore).getValue().appState) },
      {
        path: 'location',
        canActivate: [AppTransitionGuard],
        data: openToRobots,
        children: CustomLocationModule,
      },
      { path: 'home', data: pageData('Home'), children: homeRoutes },
      { path: 'scan/guest', data: pageData('Scan'), loadChildren: sections.OrderModeModule },
      {
        path: 'order',
        canActivate: [AppTransitionGuard],
        data: openToRobots,
        children: CustomOrderModule,
      },
      {
        path: 'account',
        canActivate: [AppTransitionGuard],
        data: openToRobots,
        children: CustomAccountModule,
      },
      { path: 'menu', canActivate: [MenuRedirectGuard], children: [] },
      { path: 'not-found', loadChildren: sections.CustomNotFoundModule },
      {
        path: 'dev',
        canActivate: [NonProductionGuard],
        data: pageData('UI Toolkit'),
        loadChildren: sections.DevModule,
      },
      { path: 'rewards', loadChildren: sections.CustomLoyaltyModule },
      { path: '**', loadChildren: sections.CustomNotFoundModule },
    ],
  },
];
