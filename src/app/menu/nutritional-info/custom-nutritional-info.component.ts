/*
 * Shows the disclaimer texts supplied by the base class as separate paragraphs below a product.
 * This class contributes the link replacements for two words and a last step that turns line
 * breaks into markup before the texts are bound.
 */
import { Component, ViewEncapsulation, computed } from '@angular/core';
import { DisclaimerLinkReplacement } from '../../core/models/menu/menu-parts';
import { environment } from '../../core/settings/environment';
import { CmsDataDirective } from '../../widgets/cms-data.directive';
import { replaceLineBreaks } from './disclaimer-markup';
import { NutritionalInfoBase } from './nutritional-info-base';

/** The calorie and allergen notices below a product. */
@Component({
  selector: 'app-custom-nutritional-info',
  template: `
    @if (disclaimerWithLineBreaks(); as texts) {
      <div class="nutritional-info small">
        @for (text of texts; track $index) {
          <p [cmsData]="text"></p>
        }
      </div>
    }
  `,
  styles: `
    .nutritional-info {
      display: grid;
      gap: var(--space-8);
      margin-bottom: var(--space-16);
      white-space: pre-wrap;
    }
    /* The blank that begins these links' text would be underlined */
    .nutritional-info a[target] {
      display: inline-block;
      white-space: normal;
    }
    .nutritional-info .disclaimer-icon {
      display: inline;
      max-height: 2ch;
      margin-inline: 2px;
      vertical-align: text-bottom;
    }
  `,
  // The styles must reach the backend's markup.
  encapsulation: ViewEncapsulation.None,
  imports: [CmsDataDirective],
})
export class CustomNutritionalInfoComponent extends NutritionalInfoBase {
  /**
   * Both words lead to the same configured address. Each token must match the disclaimer's
   * spelling exactly, since replaceLink compares case-sensitively.
   */
  protected override readonly disclaimerLinkReplacements = ['Nutrition', 'Allergen'].map(
    (token) =>
      new DisclaimerLinkReplacement({
        token,
        altText: ` ${token}`,
        replacementValue: environment.nutritionInfoUrl,
      }),
  );

  /**
   * A missing list stays undefined, so the template draws no container at all. Within a text a run
   * of newlines becomes one break: "A\n\nB" turns into "A<br>B".
   */
  protected readonly disclaimerWithLineBreaks = computed(() =>
    this.disclaimerTexts()?.map(replaceLineBreaks),
  );
}
