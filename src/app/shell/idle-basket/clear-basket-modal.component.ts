/*
 * Shows a notice that can be closed and does nothing else: it neither reads nor changes the bag.
 */
import { Component, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';

/** Says why the bag is empty. */
@Component({
  selector: 'app-clear-basket-modal',
  templateUrl: './clear-basket-modal.component.html',
  imports: [ButtonComponent, DishComponent, SheetCloseComponent, TranslatePipe],
})
export class ClearBasketModalComponent {
  private readonly dialogs = inject(ModalController);

  /**
   * Passes neither data nor a role, so whoever opened the notice learns just that it has closed.
   * Without an id, Ionic closes the topmost dialog.
   */
  protected dismiss(): void {
    void this.dialogs.dismiss();
  }
}
