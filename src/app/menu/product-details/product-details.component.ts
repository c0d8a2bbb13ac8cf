// The platform's interface: nothing in this app uses what follows.

import { Component } from '@angular/core';
import { ProductDetailsBase } from './product-details-base';

/** The platform's details dialog, for which a brand supplies the view. */
// eslint-disable-next-line @angular-eslint/component-selector -- brands know it by this name
@Component({ selector: 'product-details', template: '' })
export class ProductDetailsComponent extends ProductDetailsBase {}
