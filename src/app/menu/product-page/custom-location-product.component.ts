import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { ProductPageLayout } from '../../core/models/enums';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { CustomImageRightPdpComponent } from './body/custom-image-right-pdp.component';
import { LocationProductBase } from './location-product-base';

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
  private readonly api = inject(ZenmurLocationService);

  /** A list of one, so that a new form gets a new body. Only the layout with the image on the right has a body. */
  protected readonly shownForms = computed(() => {
    const form = this.productForm();
    return form && this.pdpFormType() && this.pdpLayout() === ProductPageLayout.PRODUCT_IMAGE_RIGHT
      ? [form]
      : [];
  });

  /** A restaurant at which no order can be begun still shows its products. */
  protected override async findStore(slug: string): Promise<Restaurant | undefined> {
    const chosen = await super.findStore(slug).catch(() => undefined);
    if (chosen) return chosen;
    const store = await this.api.location(slug, true).catch(() => undefined);
    if (!store?.id) return undefined;
    // Choosing fails when the menu can't be read, which the page finds out by itself.
    this.actions.setLocation(store).catch(() => {});
    return store;
  }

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
