import { Component } from '@angular/core';
import { CurbsideInfoBase } from './curbside/curbside-info-base';
import { ModeSelectionBase } from './mode-selection-base';

/** The platform's order-type dialog has no view; a brand brings its own. */
@Component({ selector: 'app-mode-selection', template: '' })
export class ModeSelectionComponent extends ModeSelectionBase {}

/** The platform's curbside form has no view; a brand brings its own. */
@Component({ selector: 'app-curbside-info', template: '' })
export class CurbsideInfoComponent extends CurbsideInfoBase {}
