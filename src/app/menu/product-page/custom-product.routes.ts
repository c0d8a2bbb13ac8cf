/*
 * Puts the product page at the address of whichever route includes these.
 */
import type { Routes } from '@angular/router';
import { CustomLocationProductComponent } from './custom-location-product.component';

export const CustomProductModule: Routes = [{ path: '', component: CustomLocationProductComponent }];
