/*
 * Shows the history page at the very path under which these routes are mounted.
 */
import type { Routes } from '@angular/router';
import { GlimmetsHistoryPageComponent } from './custom-glimmets-history-page.component';

export const GlimmetsHistoryModule: Routes = [{ path: '', component: GlimmetsHistoryPageComponent }];
