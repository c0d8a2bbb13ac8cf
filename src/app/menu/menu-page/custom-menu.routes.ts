import { Component } from '@angular/core';
import type { Routes } from '@angular/router';
import { CustomMenuCardGridLayoutComponent } from './custom-menu-card-grid-layout.component';

/** Never drawn: Ionic's own step back restores a child route only when that has a component. */
@Component({ selector: 'app-menu-child-route', template: '' })
class MenuChildRouteComponent {}

export const CustomMenuModule: Routes = [
  {
    path: '',
    component: CustomMenuCardGridLayoutComponent,
    // The category lies below the page's own route. Ionic thus keeps one page for all categories, and a step back
    // from a product finds it as it was left.
    children: [
      { path: '', pathMatch: 'full', component: MenuChildRouteComponent },
      { path: ':category', component: MenuChildRouteComponent },
    ],
  },
];
