/*
 * Shows a page for unknown addresses, with a robots entry against indexing and a button that leads
 * back to ordering. The entry is handed to the SEO service when the page is created, while the
 * button's target is decided at the click.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CustomMarkComponent } from '../../widgets/custom-mark.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { SeoPageBase } from '../../widgets/page/seo-page-base';

/** Stands at addresses that lead nowhere, and keeps search engines from them. */
@Component({
  selector: 'app-custom-default-not-found',
  templateUrl: './custom-default-not-found.component.html',
  imports: [ButtonComponent, CustomFooterComponent, CustomMarkComponent, IonContent],
})
export class CustomDefaultNotFoundComponent extends SeoPageBase {
  private readonly router = inject(Router);
  private readonly selectedLocation = toSignal(inject(AppStateSelectors).selectedLocation);

  constructor() {
    super();
    // Has to follow super(), since `seoService` is inherited from the base class.
    this.addNoIndexNoFollow();
  }

  protected orderNow(): void {
    // Reads the signal at the click, so a restaurant that arrives after the page was created still
    // counts. With one chosen the way leads to its menu, otherwise to '/order'.
    void this.router.navigateByUrl(this.selectedLocation() ? '/menu' : '/order');
  }

  private addNoIndexNoFollow(): void {
    this.seoService.setCustomMetaData({
      title: '',
      description: '',
      keywords: '',
      robots: 'noindex,nofollow',
    });
  }
}
