/*
 * Maps the empty child path to the settings page component.
 */
import type { Routes } from '@angular/router';
import { CustomSettingsComponent } from './custom-settings.component';

export const CustomSettingsModule: Routes = [{ path: '', component: CustomSettingsComponent }];
