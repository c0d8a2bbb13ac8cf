import { Directive, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { provesNothing } from '../../core/http/failures';
import { AddToBasketSource } from '../../core/models/enums';
import { ProductClickedEvent } from '../../core/models/events/product-events';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { imageAddress } from '../../core/models/menu/menu-images';
import { hasMetadata } from '../../core/models/menu/metadata';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { EventStateActions } from '../../state/events/event-state-actions';
import { type AlertTexts, Alerts } from '../../widgets/alerts/alerts';
import { hasFlavorIcon, metadataList } from '../option-cards/option-metadata';
import { ProductFormService } from '../product-form/product-form.service';
import { ProductAlerts } from '../product-page/product-alerts';

const bagNotUpdated: AlertTexts = {
  title: 'Error.something_wrong',
  description: 'Error.bag_not_updated',
  button: 'Common.Labels.Okay',
};

/** One product in a list. A tap opens its page; a cross-sell that needs no choices goes into the bag at once. */
@Directive()
export abstract class DefaultProductCardBase {
  readonly product = input.required<CategoryProduct>();
  /** The segments of the product page's path. */
  readonly link = input<(string | null | undefined)[] | null>(null);
  /** Goes before the file names of pictures. */
  readonly imagePath = input<string | null | undefined>(null);
  /** Needed for the quick add. */
  readonly location = input<Restaurant | null>();
  readonly crosssell = input(false);
  /** The name of the list and the card's place in it, for analytics. */
  readonly context = input('');
  readonly listIndex = input<number | null>(null);

  private readonly router = inject(Router);
  private readonly events = inject(EventStateActions);
  private readonly availability = inject(AvailabilityService);
  private readonly forms = inject(ProductFormService);
  private readonly alerts = inject(Alerts);
  private readonly productAlerts = inject(ProductAlerts);
  private readonly dialogs = inject(ModalController);

  /** A cross-sell with its default choices. */
  private readonly productForm = computed(() => {
    const product = this.product();
    const mayBeAdded = this.crosssell() && this.location() && product.id;
    return mayBeAdded ? this.forms.productForm(product, product.modifiers ?? []) : undefined;
  });
  private readonly hasAddFailed = signal(false);

  protected readonly isAdding = signal(false);
  protected readonly isAddable = computed(() => {
    const [product, form] = [this.product(), this.productForm()];
    if (!form || this.hasAddFailed() || hasMetadata(product.metadata, 'auto-add', 'false')) return false;
    return product.canAutoApply() || form.isAddable();
  });
  protected readonly path = computed(() => this.link()?.join('/'));

  protected async productClick(fire: boolean): Promise<void> {
    if (!fire || this.isAdding()) return;
    const [categoryProduct, list] = [this.product(), this.context()];
    this.events.productClicked(
      new ProductClickedEvent({ categoryProduct, list, position: this.listIndex() }),
    );
    this.events.context(list);
    await this.addToBag();
  }

  protected async addToBag(): Promise<void> {
    const product = this.product();
    // The page of a dish that isn't served at the order's time says when it is.
    if (this.isAddable() && product.isAvailable(this.availability.basket)) await this.quickAdd();
    else if (!product.openProductInModal()) await this.navigate(this.path());
  }

  protected getProductImage(mobile = false): string {
    const { categorymobileimagefilename, imagefilename } = this.product();
    const file = (mobile && categorymobileimagefilename) || imagefilename;
    return imageAddress(this.imagePath(), file) ?? environment.emptyProductImage;
  }

  /**
   * The bag opens while the line is on its way. When the add is refused, the product's page takes over, unless the guest
   * has gone on from the bag.
   */
  private async quickAdd(): Promise<void> {
    this.isAdding.set(true);
    const adding = this.productForm()!.addToBag(false, AddToBasketSource.CROSS_SELL);
    if (!this.router.url.includes('my-bag')) void this.navigate('/order/my-bag');
    let failure: unknown;
    const outcome = await adding.then(
      (change) => (change ? 'added' : 'unknown'),
      (reason) => {
        failure = reason;
        return provesNothing(reason) ? 'unknown' : 'refused';
      },
    );
    this.isAdding.set(false);
    // The line may have arrived. This card's form looks before it sends again; the page's would add it twice. Without a
    // failure the bag is gone, as after a log-out, and whoever is elsewhere by now hasn't added anything.
    if (outcome === 'unknown' && (failure || (await this.isGuestInBag())))
      await this.alerts.confirm(bagNotUpdated);
    if (outcome !== 'refused') return;
    this.hasAddFailed.set(true);
    if (await this.isGuestInBag()) await this.navigate(this.path());
    else this.alerts.tellError(this.productAlerts.explainFailedAdd(failure));
  }

  /** False as soon as the next page is on its way or a dialog is open. */
  private async isGuestInBag(): Promise<boolean> {
    const dialog = await this.dialogs.getTop();
    return !dialog && this.router.url.includes('my-bag') && !this.router.currentNavigation();
  }

  private async navigate(path: string | undefined): Promise<void> {
    if (path) await this.router.navigate([path]).catch(console.error);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly healthBadge = input<unknown>(null);
  readonly seasonal = input(false);
  readonly actionButtonLabel = input<string | null>(null);
  readonly ariaLabel = input('');
  protected readonly isHomePage = this.router.url === '/';
  protected readonly isNumber = Number.isInteger;
  protected readonly costAndCalories = computed(() =>
    this.isAddable() ? this.productForm()!.calculateCostAndCaloriesNoPromise() : null,
  );
  protected readonly productRanges = computed(
    () => this.availability.returnNewRanges(this.product().metaAvailability) ?? [],
  );

  protected getProductImageStatus(mobile = false): boolean {
    const { categorymobileimagefilename, categoryimagefilename } = this.product();
    return Boolean((mobile && categorymobileimagefilename) || categoryimagefilename);
  }

  protected showIcon(key: string): boolean {
    return hasFlavorIcon(this.product().metadata, key);
  }

  protected canShowInfoIcon(): boolean {
    return !!metadataList(this.product().metadata, 'nutritional-data');
  }
}
