/*
 * Gives the question about unavailable lines another template, while the input, the answer and the
 * clean-up of names come from the base class. The stylesheet is shared with
 * `ItemAvailabilityConfirmationComponent`, so a change there shows in both.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../../widgets/button/button.component';
import { DishComponent } from '../../../widgets/dish.component';
import { SheetCloseComponent } from '../../../widgets/sheets/sheet-close.component';
import { ItemAvailabilityConfirmationBase } from './item-availability-confirmation-base';

@Component({
  selector: 'app-custom-item-availability-confirmation',
  templateUrl: './custom-item-availability-confirmation.component.html',
  styleUrl: './item-availability-confirmation.css',
  imports: [ButtonComponent, DishComponent, SheetCloseComponent, TranslatePipe],
})
export class CustomItemAvailabilityConfirmationComponent extends ItemAvailabilityConfirmationBase {}
