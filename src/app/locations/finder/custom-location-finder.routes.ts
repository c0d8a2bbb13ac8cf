/*
 * Shows the finder at the path where these routes are mounted.
 */
import type { Routes } from '@angular/router';
import { CustomLocationFinderComponent } from './custom-location-finder.component';

export const CustomLocationFinderModule: Routes = [{ path: '', component: CustomLocationFinderComponent }];
