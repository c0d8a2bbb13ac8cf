/*
 * Shows the order details at the path that loads these routes.
 */
import type { Routes } from '@angular/router';
import { CustomOrderDetailsComponent } from './custom-order-details.component';

export const OrderDetailsModule: Routes = [{ path: '', component: CustomOrderDetailsComponent }];
