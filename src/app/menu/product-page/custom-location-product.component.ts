/*
 * Gives the product page its view and its search texts, while LocationProductBase loads the data
 * and owns the form. The base sets and clears its signals, and shownForms follows them: it is
 * empty until a form stands, and again once the base releases it, which takes the body off the
 * page.
 */
import { Component, computed } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { ProductPageLayout } from '../../core/models/enums';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { CustomImageRightPdpComponent } from './body/custom-image-right-pdp.component';
import { LocationProductBase } from './location-product-base';

/**
 * With PageVisit among the component's own providers, each page has its own visit, and leaving one
 * page doesn't end that of another.
 */
@Component({
  selector: 'app-custom-location-product',
  templateUrl: './custom-location-product.component.html',
  styles: `
    .product-frame {
      display: flex;
      flex-direction: column;
      min-height: 100%;
    }
    /* Before the product has come, the loader's veil would only bleach the head */
    .product-frame:has(> .head) ::ng-deep default-busy {
      background: none;
    }
  `,
  providers: [PageVisit],
  imports: [
    BusyDirective,
    ButtonComponent,
    CustomFooterComponent,
    CustomImageRightPdpComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    TranslatePipe,
  ],
})
export class CustomLocationProductComponent extends LocationProductBase {
  /** A list of one, so that a new form gets a new body. Only the layout with the image on the right has a body. */
  protected readonly shownForms = computed(() => {
    // Form, form type and layout must all be there. In a dialog the last two are inputs; otherwise
    // the base reads them from the product before it creates the form.
    const form = this.productForm();
    return form && this.pdpFormType() && this.pdpLayout() === ProductPageLayout.PRODUCT_IMAGE_RIGHT
      ? [form]
      : [];
  });

  /**
   * Replaces the base texts altogether, with the town in place of category and restaurant name.
   * The base calls it once product and restaurant are known, before the options are loaded.
   */
  protected override setMetadata({ name }: CategoryProduct, { city, state, zip }: Restaurant): void {
    const { vendorName } = this.environment;
    this.seoService.setCustomMetaData({
      title: `${name} | ${city}, ${state}, ${zip} | Order Online | ${vendorName}`,
      description: `What a great choice! View and customize your ${name} order, available for pickup at ${vendorName} in ${city}, ${state}.`,
      keywords: '',
      robots: '',
    });
  }
}
