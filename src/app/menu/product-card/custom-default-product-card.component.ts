import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { metadataValue } from '../../core/models/menu/metadata';
import { FoodComponent } from '../../widgets/food.component';
import { IconComponent } from '../../widgets/icon.component';
import { isPlainClick } from '../../widgets/plain-click';
import { hasSodiumWarning } from '../sodium-warning';
import { DefaultProductCardBase } from './default-product-card-base';

const tagTexts = new Map([
  ['gluten-free', 'GF'],
  ['togo-fave', 'TO-GO Fave'],
]);

/** A product's picture, name and tags; as a cross-sell also its price and an add button. */
@Component({
  selector: 'app-custom-default-product-card',
  templateUrl: './custom-default-product-card.component.html',
  styleUrl: './custom-default-product-card.component.css',
  imports: [CurrencyPipe, FoodComponent, IconComponent, TranslatePipe],
  host: { '[class]': 'cssClasses()' },
})
export class CustomDefaultProductCardComponent extends DefaultProductCardBase {
  readonly clickable = input(false);
  readonly focusable = input(false);
  readonly featured = input(false);
  /** A small card is a line of a list; a medium one stands on a strip of paper that its list draws. */
  readonly size = input<'small' | 'medium'>('small');

  protected readonly cssClasses = computed(() => ({
    crosssell: this.crosssell(),
    clickable: this.clickable(),
    'c-product-card--featured': this.featured(),
    [`c-product-card--${this.size()}`]: true,
  }));
  protected readonly label = computed(
    () => `${this.crosssell() ? 'Add' : 'Order Now'} ${this.product().name}`,
  );

  /** The texts of the tags that the brand knows; undefined for a product without any "product-tags". */
  protected readonly productTags = computed(() => {
    const tags = metadataValue(this.product().metadata, 'product-tags');
    return tags ? tags.split(',').flatMap((tag) => tagTexts.get(tag.trim().toLowerCase()) ?? []) : undefined;
  });
  protected readonly sodiumWarning = computed(() => hasSodiumWarning(this.product()));

  protected onLinkClick(event: MouseEvent): void {
    if (!isPlainClick(event)) return;
    event.preventDefault();
    void this.productClick(true);
  }
}
