import { NgComponentOutlet } from '@angular/common';
import { Component, signal, type Type } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../widgets/button.component';
import { CustomOnboardingComponent } from '../onboarding/custom-onboarding.component';
import { OrderModeBase } from './order-mode-base';

@Component({
  selector: 'app-custom-order-mode',
  templateUrl: './custom-order-mode.component.html',
  imports: [ButtonComponent, CustomOnboardingComponent, IonContent, NgComponentOutlet, TranslatePipe],
})
export class CustomOrderModeComponent extends OrderModeBase {
  protected readonly guestHome = signal<Type<unknown> | null>(null);

  constructor() {
    super();
    void import('../../loyalty/guest-home/guest-home.component').then((file) =>
      this.guestHome.set(file.GuestHomeComponent),
    );
  }

  protected startOrder(): void {
    void this.router.navigateByUrl('/order');
  }
}
