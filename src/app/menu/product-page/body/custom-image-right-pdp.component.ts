/*
 * Derives the texts, links and labels of a product from the signals of PdpFormBase, and holds back
 * an add while the form is invalid. After each change of the form its modifiers are copied into
 * one signal, from which the summary follows. When an add is held back, errors are switched on,
 * the groups around the first invalid one are opened and the focus moves to the nearest section
 * that can show it.
 */
import { CurrencyPipe, LowerCasePipe } from '@angular/common';
import { Component, DestroyRef, ElementRef, type OnInit, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';
import { TranslatePipe } from '@ngx-translate/core';
import type { CategoryProduct } from '../../../core/models/menu/category-product';
import { metadataValue } from '../../../core/models/menu/metadata';
import { DeviceService } from '../../../device/device.service';
import { ButtonComponent } from '../../../widgets/button/button.component';
import { FoodComponent } from '../../../widgets/food.component';
import { ProfanityFilter } from '../../../widgets/forms/profanity-filter';
import { IconComponent } from '../../../widgets/icon.component';
import { CustomQuantitySelectorComponent } from '../../../widgets/quantity-selector/custom-quantity-selector.component';
import { CustomNutritionalInfoComponent } from '../../nutritional-info/custom-nutritional-info.component';
import type { GroupNode } from '../../product-form/form-nodes';
import type { GroupValue } from '../../product-form/rules/form-values';
import { hasSodiumWarning } from '../../sodium-warning';
import { PdpFormBase, pdpProviders } from '../pdp-form-base';
import { CustomPdpFormSwitchComponent } from './custom-pdp-form-switch.component';
import * as texts from './product-texts';

/** Longer names take the smaller title. */
const longNameLetters = 22;

/** The body of the product page: the product, its options, the summary and the button that adds it. */
@Component({
  selector: 'app-custom-image-right-pdp',
  templateUrl: './custom-image-right-pdp.component.html',
  styleUrl: './custom-image-right-pdp.component.css',
  providers: pdpProviders,
  imports: [
    ButtonComponent,
    CurrencyPipe,
    CustomNutritionalInfoComponent,
    CustomPdpFormSwitchComponent,
    CustomQuantitySelectorComponent,
    FoodComponent,
    IconComponent,
    IonRouterLinkWithHref,
    LowerCasePipe,
    RouterLink,
    TranslatePipe,
  ],
})
export class CustomImageRightPdpComponent extends PdpFormBase implements OnInit {
  private readonly device = inject(DeviceService);
  private readonly profanityFilter = inject(ProfanityFilter);
  /**
   * Limits the search for group sections to this body, since other pages may be in the document at
   * the same time.
   */
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  /**
   * Kept in a field because ngOnInit runs outside an injection context, where takeUntilDestroyed
   * must be handed its DestroyRef.
   */
  private readonly lifetime = inject(DestroyRef);
  /** The phone app has these pages in its order section too. */
  private readonly section = inject(Router).url.includes('location') ? '/location' : '/order';

  /** Empty until the guest's first change. */
  protected readonly currentModifiersWithSubtext = signal<GroupValue[]>([]);
  protected readonly summary = computed(() => texts.summarize(this.currentModifiersWithSubtext()));
  /**
   * For the slug "vellani-clybourn" in the order section this gives ['/order', 'vellani-clybourn',
   * 'menu']; categoryLink adds the category's slug to it.
   */
  protected readonly menuLink = computed(() => [this.section, this.selectedLocation()?.slug, 'menu']);
  protected readonly categoryLink = computed(() => [...this.menuLink(), this.selectedCategory()?.slug]);
  protected readonly formattedName = computed(() => texts.formatProductName(this.categoryProduct()?.name));
  /**
   * A name of 22 characters still takes the normal title, one of 23 the smaller; a missing name
   * counts as 0.
   */
  protected readonly hasLongName = computed(
    () => (this.categoryProduct()?.name?.length ?? 0) > longNameLetters,
  );
  /**
   * Spaces and hyphens both end a word, and the result is at least 1, even without a name.
   */
  protected readonly longestWord = computed(() => texts.measureLongestWord(this.categoryProduct()?.name));
  protected readonly description = computed(() =>
    texts.splitDescription(this.categoryProduct()?.description),
  );
  /**
   * A base of 300 with a maximum of 450 reads "300-450"; with a maximum of 300 or less it reads
   * "300", and with a base of 0 it reads "0".
   */
  protected readonly calories = computed(() =>
    texts.calorieRange(this.baseCalories(), this.categoryProduct()?.maxcalories ?? 0),
  );
  protected readonly nutritionalInfoLink = computed(() =>
    metadataValue(this.categoryProduct()?.metadata, 'nutrition-link'),
  );
  /**
   * Being unavailable outranks editing, so a line whose product can't be had now doesn't offer an
   * update. The values are translation keys.
   */
  protected readonly buttonLabel = computed(() => {
    if (!this.isAvailable()) return 'Common.Labels.item_unavailable';
    return this.editingItem() ? 'Common.Labels.Product.update_item' : 'Common.Labels.add_to_cart';
  });
  /** Why the product can't be ordered for that time; empty when it can. */
  protected readonly hours = computed(() =>
    this.isServed()
      ? []
      : (this.productRanges() ?? []).map((range) => this.availability.parseAvailablitityDays(range)),
  );

  override ngOnInit(): void {
    super.ngOnInit();
    const root = this.productForm().productFormGroup;
    // The form belongs to the page and not to this component, so the subscription has to end with
    // the component.
    root.valueChanges
      .pipe(takeUntilDestroyed(this.lifetime))
      .subscribe(() =>
        this.currentModifiersWithSubtext.set(texts.modifiersWithSubtext(root.value.modifiers, true)),
      );
    // setValidators replaces the validators that a control had; Angular applies the new ones when
    // it next updates the control's validity.
    for (const text of [root.controls.specialinstructions, root.controls.recipient]) {
      text.setValidators(this.profanityFilter.profanityValidator());
    }
  }

  override addToBag(): void {
    const { controls, invalid } = this.productForm().productFormGroup;
    // Groups are checked apart from the form's own validity, and either can stop the add. The base
    // class sends the product only when both pass.
    const invalidGroups = this.findAllInvalidModifierGroups();
    if (!invalidGroups.length && !invalid) return super.addToBag();
    this.showsErrors.set(true);
    this.showFirst(invalidGroups);
    // A text can be refused while all groups are valid. showFirst then does nothing, and these
    // lines lead the guest to the text.
    if (controls.specialinstructions.hasError('isprofane'))
      this.bringElementIntoView('instructions-container');
    if (controls.recipient.hasError('isprofane')) this.bringElementIntoView('for-who-container');
  }

  launchBrowser(url: string): void {
    this.device.launchBrowser(url);
  }

  /**
   * A group that only a dialog shows has no section: the one around it stands for it. A tab strip has none either, so
   * the form as a whole does. The focus goes along.
   */
  private showFirst(invalidGroups: GroupNode[]): void {
    if (!invalidGroups.length) return;
    // Goes from the invalid group outwards, because a section inside a closed one would stay out
    // of sight. Open groups are left as they are.
    for (const group of withEnclosingGroups(invalidGroups[0])) {
      if (!this.isSectionOpen(group)) this.patchIt(group, true);
    }
    const sections = [...this.host.querySelectorAll<HTMLElement>('[id^="mod-"]:not([hidden])')];
    // Tries each invalid group and then those around it, and takes the first that has a section.
    // If group 12 lies in group 7 and only "mod-7" exists, that is the one. The default applies
    // only when nothing matches, and may itself be null.
    const [section = document.getElementById(`productOptions${this.stamp()}`)] = invalidGroups
      .flatMap(withEnclosingGroups)
      .flatMap(({ value }) => sections.filter(({ id }) => id === `mod-${value.id}`));
    if (!section) return;
    // With a tabIndex of -1 a plain element can take the focus from code without becoming a stop
    // for the Tab key. preventScroll leaves the scrolling to bringElementIntoView.
    section.tabIndex = -1;
    section.focus({ preventScroll: true });
    this.bringElementIntoView(section.id);
  }

  // The platform's interface: nothing in this app uses what follows.

  sodiumWarning(): boolean {
    return hasSodiumWarning(this.categoryProduct());
  }

  getProductImageViaMetaData({ metadata }: CategoryProduct): string {
    return metadataValue(metadata, 'product-image') ?? this.environment.emptyProductImage;
  }
}

/**
 * The order is from the inside out: for C within B within A the result is [C, B, A], and a group
 * at the top gives just itself.
 */
function withEnclosingGroups(group: GroupNode): GroupNode[] {
  const outer = group.parentOption?.group;
  return outer ? [group, ...withEnclosingGroups(outer)] : [group];
}
