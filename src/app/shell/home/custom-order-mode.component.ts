/*
 * Adds two things to OrderModeBase: the guest home, taken from the route's data, and the step into
 * ordering. Whether the introduction is due, and what is stored on leaving, is settled in the base
 * class.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, inject, type Type } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CustomOnboardingComponent } from '../onboarding/custom-onboarding.component';
import { OrderModeBase } from './order-mode-base';

@Component({
  selector: 'app-custom-order-mode',
  templateUrl: './custom-order-mode.component.html',
  imports: [ButtonComponent, CustomOnboardingComponent, IonContent, NgComponentOutlet, TranslatePipe],
})
export class CustomOrderModeComponent extends OrderModeBase {
  /** Belongs to another area. It comes with the route, so that the page is never blank. */
  protected readonly guestHome: Type<unknown> | null = inject(ActivatedRoute).snapshot.data['guestHome'];

  /**
   * Goes to the start of ordering even when a bag exists, unlike orderNow in the base, which
   * returns to that order's menu.
   */
  protected startOrder(): void {
    void this.router.navigateByUrl('/order');
  }
}
