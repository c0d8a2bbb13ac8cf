import { Component } from '@angular/core';
import { PdpFormBase } from '../pdp-form-base';

/** Chooses the form that lays out the product's groups. */
@Component({
  selector: 'app-custom-pdp-form-switch',
  template: '',
})
export class CustomPdpFormSwitchComponent extends PdpFormBase {}
