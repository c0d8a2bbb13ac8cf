import { Component } from '@angular/core';
import { OrderDetailsBase, orderDetailsProviders } from './order-details-base';

/** The platform's order details have no view; a brand brings its own. */
@Component({ selector: 'app-order-details', template: '', providers: orderDetailsProviders })
export class OrderDetailsComponent extends OrderDetailsBase {}
