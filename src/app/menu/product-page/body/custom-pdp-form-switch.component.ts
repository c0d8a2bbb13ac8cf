import { Component } from '@angular/core';
import { CustomPdpFormDefaultComponent } from '../../modifier-forms/custom-pdp-form-default.component';
import { CustomPdpFormComponent } from '../../modifier-forms/custom-pdp-form.component';
import { PdpFormBase } from '../pdp-form-base';

/** Chooses the form that lays out the product's groups. */
@Component({
  selector: 'app-custom-pdp-form-switch',
  imports: [CustomPdpFormComponent, CustomPdpFormDefaultComponent],
  templateUrl: './custom-pdp-form-switch.component.html',
})
export class CustomPdpFormSwitchComponent extends PdpFormBase {}
