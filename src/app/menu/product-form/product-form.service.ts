import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { ProductAdder } from './product-adder';
import { ProductForm } from './product-form';

/** Makes the form of a product page or of a card's quick add. */
@Injectable({ providedIn: 'root' })
export class ProductFormService {
  private readonly adder = inject(ProductAdder);
  private readonly translate = inject(TranslateService);

  instance(): ProductForm {
    return new ProductForm(this.adder, this.translate);
  }

  productForm(...product: Parameters<ProductForm['productForm']>): ProductForm {
    const form = this.instance();
    form.productForm(...product);
    return form;
  }
}
