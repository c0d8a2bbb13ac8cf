/*
 * Opens the dashboard at the empty path, once `AuthenticatedGuard` lets the guest in.
 */
import type { Routes } from '@angular/router';
import { AuthenticatedGuard } from '../../guards/authenticated.guard';
import { CustomRecentComponent } from './custom-recent.component';

export const CustomRecentModule: Routes = [
  { path: '', component: CustomRecentComponent, canActivate: [AuthenticatedGuard] },
];
