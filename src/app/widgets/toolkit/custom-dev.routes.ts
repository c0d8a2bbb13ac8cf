/*
 * Offers the guarded toolkit page under two paths, the empty one and "toolkit".
 */
import { Routes } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { DevUiToolkitComponent } from './custom-dev-ui-toolkit.component';
import { NonProductionGuard } from './non-production.guard';

/**
 * The title is built once, as this module loads, so the vendor's name must be set by then.
 */
const page = {
  component: DevUiToolkitComponent,
  canActivate: [NonProductionGuard],
  data: { title: `UI Toolkit  | ${environment.vendorName}` },
};

export const DevModule: Routes = [
  { path: '', ...page },
  { path: 'toolkit', ...page },
];
