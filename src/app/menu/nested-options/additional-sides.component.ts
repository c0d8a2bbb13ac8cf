import { Component } from '@angular/core';
import { AdditionalSidesBase } from './additional-sides-base';

/** The platform's nested-options dialog, for which a brand supplies the view. */
@Component({ selector: 'app-additional-sides', template: '' })
export class AdditionalSidesComponent extends AdditionalSidesBase {}
