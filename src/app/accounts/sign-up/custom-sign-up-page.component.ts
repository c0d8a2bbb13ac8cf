/*
 * Puts the sign-up form on a page for signed-out guests. Beginning and ending a visit, and sending
 * away a guest who is signed in already, come from SignInPageBase.
 */
import { Component, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { DishComponent } from '../../widgets/dish.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { SignInPageBase } from '../sign-in/sign-in-page-base';
import { CustomSignUpComponent } from './custom-sign-up.component';

/**
 * The base class injects `PageVisit`, and listing it in `providers` gives each page instance a
 * visit of its own.
 */
@Component({
  selector: 'app-custom-sign-up-page',
  templateUrl: './custom-sign-up-page.component.html',
  imports: [
    BusyDirective,
    CustomFooterComponent,
    CustomSignUpComponent,
    DishComponent,
    IonContent,
    TranslatePipe,
  ],
  providers: [PageVisit],
})
export class CustomSignUpPageComponent extends SignInPageBase {
  /**
   * Undefined as long as no form is rendered, so whoever reads it has to allow for that.
   */
  protected readonly signUpForm = viewChild(CustomSignUpComponent);
}
