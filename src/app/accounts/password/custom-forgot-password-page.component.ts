import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { CustomForgotPasswordComponent } from './custom-forgot-password.component';

/** The request for a reset mail as a page, for links from outside the app. Each visit has a new form. */
@Component({
  selector: 'app-custom-forgot-password-page',
  templateUrl: './custom-forgot-password-page.component.html',
  imports: [CustomFooterComponent, CustomForgotPasswordComponent, IonContent, TranslatePipe],
  providers: [PageVisit],
})
export class CustomForgotPasswordPageComponent extends SeoPageBase {
  protected readonly visit = inject(PageVisit);

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.visit.begin();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }
}
