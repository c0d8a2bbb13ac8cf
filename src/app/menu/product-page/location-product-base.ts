import { PlatformLocation } from '@angular/common';
import {
  ChangeDetectorRef,
  Directive,
  type OnInit,
  computed,
  inject,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, type Params, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { IonRefresher } from '@ionic/angular/ion-refresher';
import { ModalController } from '@ionic/angular/modal-controller';
import { filter } from 'rxjs';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { type ProductFormLayout, ProductPageLayout } from '../../core/models/enums';
import { ProductViewedEvent } from '../../core/models/events/events';
import { sameId } from '../../core/models/ids';
import type { Category } from '../../core/models/menu/category';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Menu } from '../../core/models/menu/menu';
import { ProductCost } from '../../core/models/menu/menu-parts';
import { findCategoryById } from '../../core/models/menu/menu-search';
import type { ModifierGroup } from '../../core/models/menu/modifiers';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { menuRoute } from '../../core/ordering/menu-route';
import { environment } from '../../core/settings/environment';
import { UtilService } from '../../core/util.service';
import { SeoService } from '../../device/seo.service';
import { LinkedOrder } from '../../open-order/start/linked-order';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { GuestOrders } from '../../widgets/page/guest-orders';
import { PageVisit } from '../../widgets/page/page-visit';
import { dismissTop } from '../../widgets/sheets/inject-dismiss';
import type { ProductForm } from '../product-form/product-form';
import { ProductFormService } from '../product-form/product-form.service';
import { ProductAlerts } from './product-alerts';
import { readFormType, readPageLayout, sumPageTotals } from './product-page-rules';

/** True once the guest has left, or a later load has taken over. */
type IsStale = () => boolean;

const takeStamp = () => String(Math.floor(Date.now() / 1000));

/**
 * The page on which a guest customises one product. It finds restaurant, menu and product from its address, or is
 * handed them as a dialog, and owns the product's form. A subclass supplies the view and provides `PageVisit`.
 */
@Directive()
export abstract class LocationProductBase implements OnInit {
  readonly modalView = model(false);
  readonly pdpLayout = model<ProductPageLayout>();
  readonly pdpFormType = model<ProductFormLayout>();
  readonly selectedLocation = model<Restaurant>();
  readonly selectedMenu = model<Menu>();
  readonly selectedCategory = model<Category>();
  readonly categoryProduct = model<CategoryProduct>();
  readonly selectedProductModifiers = model<ModifierGroup[]>();
  readonly basketProduct = model<BasketProduct | null>(null);

  protected readonly actions = inject(AppStateActions);
  protected readonly seoService = inject(SeoService);
  private readonly visit = inject(PageVisit);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly store = inject(RootStore);
  private readonly selectors = inject(AppStateSelectors);
  private readonly events = inject(EventStateActions);
  private readonly linkedOrder = inject(LinkedOrder);
  private readonly alerts = inject(ProductAlerts);
  private readonly forms = inject(ProductFormService);
  private readonly orders = inject(GuestOrders);
  private readonly utilService = inject(UtilService);
  private readonly modals = inject(ModalController);
  private readonly history = inject(PlatformLocation);
  private readonly view = inject(ChangeDetectorRef);
  private readonly content = viewChild(IonContent);

  protected readonly environment = environment;

  readonly productForm = signal<ProductForm | undefined>(undefined);
  readonly stamp = signal(takeStamp());
  readonly loadBusy = signal<Promise<unknown> | null>(null);
  /** The menu, the product's groups or the edited line could not be read. */
  readonly hasLoadFailed = signal(false);

  private readonly totals = computed(() => {
    const form = this.productForm();
    if (!form) return new ProductCost();
    form.revision();
    return sumPageTotals(form.categoryProduct, form.productFormGroup.value, environment.dynamicCalories);
  });
  readonly cost = computed(() => this.totals().cost);
  readonly baseCalories = computed(() => this.totals().baseCalories);
  readonly maxCalories = computed(() => this.totals().maxCalories);

  private routeParams: Params = {};
  private latestLoad?: symbol;

  ngOnInit(): void {
    if (this.pdpLayout() === ProductPageLayout.MODAL) this.modalView.set(true);
    if (!this.modalView()) return;
    this.beginVisit();
    this.announceProduct();
    this.constructPage();
  }

  ionViewWillEnter(): void {
    if (this.modalView() || !this.beginVisit()) return;
    this.visit.follow(this.route.params, (params) => {
      this.releaseForm();
      this.selectedLocation.set(undefined);
      this.categoryProduct.set(undefined);
      this.basketProduct.set(null);
      this.routeParams = params;
      this.constructPage();
    });
    this.visit.follow(this.selectors.selectedLocation.pipe(filter(Boolean)), (store) => {
      const shown = this.selectedLocation();
      if (sameId(store.id, shown?.id)) return this.selectedLocation.set(store);
      if (!shown) return;
      // The order was already on its way elsewhere when the guest came here.
      this.releaseForm();
      this.constructPage();
    });
    // A refused add, among others, delivers the menu anew. Until the address is looked up it may be another restaurant's.
    this.visit.follow(this.selectors.selectedMenu.pipe(filter(Boolean)), (menu) => {
      const isOwn = this.productForm() && sameId(menu.restaurant?.id, this.selectedLocation()?.id);
      if (isOwn && menu !== this.selectedMenu()) void this.load((isStale) => this.showMenu(menu, isStale));
    });
  }

  ionViewDidLeave(): void {
    this.visit.end();
    // Ionic doesn't redraw a hidden page. The body must go, with its timers, its dialogs and its element ids.
    this.view.detectChanges();
  }

  /** A step back or forward in the browser. */
  onPopState(): void {
    if (this.modalView()) this.dismissModal();
  }

  /** Loads everything that the page shows; also the way to try again. */
  constructPage(): void {
    this.hasLoadFailed.set(false);
    this.loadBusy.set(
      this.load((isStale) =>
        this.modalView() ? this.loadProductOptions(isStale) : this.loadFromRoute(isStale),
      ),
    );
  }

  handleScroll(elementId: string): void {
    this.utilService.scrollElementIntoView(this.content(), elementId, `productPage${this.stamp()}`);
  }

  doRefresh(refresher: Pick<IonRefresher, 'complete'>): void {
    void this.orders.refresh();
    void refresher.complete();
  }

  showError(message?: string): void {
    void this.alerts.showError(this.selectedLocation(), message);
  }

  dismissModal(data?: unknown): void {
    void dismissTop(this.modals, data);
  }

  protected setMetadata(product: CategoryProduct, store: Restaurant): void {
    const category = this.selectedCategory()?.name;
    this.seoService.setCustomMetaData({
      title: `${product.name} | ${category} | ${store.name} | Menu - Order Online ${environment.vendorName}`,
      description: `Order ${product.name} online from  ${store.name}.`,
      keywords: `${environment.seoKeywords}, ${product.name}, ${category}`,
      robots: '',
    });
  }

  private beginVisit(): boolean {
    if (!this.visit.begin()) return false;
    this.stamp.set(takeStamp());
    this.visit.onEnd(() => this.releaseForm());
    this.visit.onEnd(this.history.onPopState(() => this.onPopState()));
    return true;
  }

  /** Also ends the load that is under way. */
  private releaseForm(): void {
    this.latestLoad = undefined;
    this.productForm()?.killSubs();
    this.productForm.set(undefined);
  }

  private async load(steps: (isStale: IsStale) => Promise<void>): Promise<void> {
    const thisLoad = (this.latestLoad = Symbol());
    const isStale = () => thisLoad !== this.latestLoad;
    // The store has recorded the failure. A form that stands already is kept, with the guest's choices.
    await steps(isStale).catch(() => isStale() || this.hasLoadFailed.set(!this.productForm()));
  }

  private async loadFromRoute(isStale: IsStale): Promise<void> {
    const store = await this.linkedOrder.open(this.routeParams['slug'], isStale, '/order');
    if (!store) return;
    this.selectedLocation.set(store);
    const { payload: menu } = await this.actions.getMenu(store);
    if (!isStale()) await this.showMenu(menu!, isStale);
  }

  private async showMenu(menu: Menu, isStale: IsStale): Promise<void> {
    if (!menu.categories?.length) return this.showError();
    const store = this.selectedLocation()!;
    const isNew = !this.categoryProduct();
    this.selectedMenu.set(menu);
    if (!this.selectCategoryAndProduct(menu, store)) return;
    if (isNew) this.announceProduct();
    await this.loadProductOptions(isStale);
  }

  /** False when the address names no product for this page; the guest is then told or led on. */
  private selectCategoryAndProduct(menu: Menu, store: Restaurant): boolean {
    const { category: categorySlug, product: productSlug } = this.routeParams;
    const category = categorySlug ? findCategoryById('slug', categorySlug, menu) : menu.categories[0];
    const product = category?.products.find(({ slug }) => slug === productSlug);
    this.selectedCategory.set(category ?? undefined);
    if (!categorySlug) return false;
    if (!category) this.redirect(menuRoute(store));
    else if (!product) this.showError();
    else if (product.openProductInModal())
      this.redirect(['/location', store.slug, 'modal', categorySlug, productSlug]);
    else {
      this.categoryProduct.set(product);
      this.setInnerMode(product);
      return true;
    }
    return false;
  }

  private setInnerMode(product: CategoryProduct): void {
    this.pdpLayout.set(readPageLayout(product));
    this.pdpFormType.set(readFormType(product, this.modalView()));
  }

  private announceProduct(): void {
    const [categoryProduct, store] = [this.categoryProduct(), this.selectedLocation()];
    if (!categoryProduct || !store) return;
    this.setMetadata(categoryProduct, store);
    const list = this.store.getValue().eventState.context;
    this.events.productViewed(new ProductViewedEvent({ categoryProduct, list }));
  }

  /** The form stays, with the guest's choices, while product, edited line and groups are the same. */
  private async loadProductOptions(isStale: IsStale): Promise<void> {
    const [product, store] = [this.categoryProduct(), this.selectedLocation()];
    if (!product || !store) return;
    const groups = await this.actions.getModifiers(store, product);
    const lineId = this.basketProduct()?.id ?? this.routeParams['basketProductId'];
    const line = lineId ? await this.findLine(lineId) : undefined;
    if (isStale()) return;
    // An address may pair a line with another product, whose choices must not be written into it.
    const edited = line && sameId(line.productId, product.id) ? line : null;

    const form = this.productForm();
    const isSame =
      sameId(form?.categoryProduct.id, product.id) &&
      form?.basketProduct?.id === edited?.id &&
      JSON.stringify(this.selectedProductModifiers()) === JSON.stringify(groups);
    if (!isSame) this.createForm(product, groups, edited);
  }

  /** Fails when the order's lines can't be read: a guest who means to change one would add a second. */
  private async findLine(lineId: string | number): Promise<BasketProduct | undefined> {
    const basket = () => this.store.getValue().appState.basket;
    // A basket that is restored from storage comes without its lines.
    const lacksLines = () => !!basket() && !basket()?.products;
    if (lacksLines()) await this.actions.getBasket(true);
    if (lacksLines()) throw new Error('The basket could not be read.');
    return basket()?.products?.find(({ id }) => sameId(id, lineId));
  }

  private createForm(product: CategoryProduct, groups: ModifierGroup[], edited: BasketProduct | null): void {
    this.productForm()?.killSubs();
    this.selectedProductModifiers.set(groups);
    this.basketProduct.set(edited);
    this.productForm.set(this.forms.productForm(product, groups, true, edited, this.selectedMenu()));
  }

  /** The address led nowhere, so a step back must not return to it. */
  private redirect(route: unknown[]): void {
    void this.router.navigate(route, { replaceUrl: true });
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly editingItem = this.basketProduct.asReadonly();
}
