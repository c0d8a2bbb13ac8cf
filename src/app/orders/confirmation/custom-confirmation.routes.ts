/*
 * Leads the empty path to the confirmation page, without a guard here.
 */
import type { Routes } from '@angular/router';
import { CustomConfirmationPageComponent } from './custom-confirmation.component';

export const CustomConfirmationModule: Routes = [{ path: '', component: CustomConfirmationPageComponent }];
