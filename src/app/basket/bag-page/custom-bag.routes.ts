import type { Routes } from '@angular/router';
import { CustomBagComponent } from './custom-bag.component';

/** Its guards stand with the order section's routes, so that a guest without a bag never loads the page. */
export const CustomBagModule: Routes = [{ path: '', component: CustomBagComponent }];
