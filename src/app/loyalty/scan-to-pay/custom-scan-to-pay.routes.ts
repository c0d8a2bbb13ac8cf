/*
 * Maps the empty child path to the scan page.
 */
import type { Routes } from '@angular/router';
import { CustomScanToPayPageComponent } from './custom-scan-to-pay.component';

export const CustomScanToPayModule: Routes = [{ path: '', component: CustomScanToPayPageComponent }];
