/*
 * Ties the life of the profile form to Ionic's page events. Entering begins the visit, on which
 * the template builds the form; leaving ends it and takes the form away, even if Ionic keeps the
 * page itself in its stack.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { CustomCompleteProfileComponent } from './custom-complete-profile.component';

/** The complete-profile form as a page. It is built anew for each visit, so that nothing typed reaches the next guest. */
@Component({
  selector: 'app-custom-complete-profile-page',
  template: `
    <ion-content [scrollY]="!environment.isKiosk" [class.app-mode]="environment.isMobileApp">
      @if (visit.isActive()) {
        <app-custom-complete-profile [isDialog]="false" />
      }
      @if (environment.showComponentFooter) {
        <app-custom-footer />
      }
    </ion-content>
  `,
  imports: [CustomCompleteProfileComponent, CustomFooterComponent, IonContent],
  providers: [PageVisit],
})
export class CustomCompleteProfilePageComponent extends SeoPageBase {
  protected readonly visit = inject(PageVisit);

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.visit.begin();
  }

  ionViewDidLeave(): void {
    // Ionic calls this hook after the transition, so the form does not vanish while the page is
    // still in view.
    this.visit.end();
  }
}
