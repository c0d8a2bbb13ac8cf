/*
 * Keeps a restaurant's menu page in step with the address and the delivered menu. An address
 * enters through `followAddress`, which stores it and, unless the guest chose the category on the
 * page, has the source open its menu. `selectedMenu` and `selectedCategory` derive from the two,
 * and an effect in the constructor starts the work that goes beyond drawing: announcements,
 * schema, product dialog and meta data. A subclass supplies the template, lists
 * `menuPageProviders`, and can reshape the menu in `prepareMenu`.
 */
import { Directive, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { ProductClickedEvent } from '../../core/models/events/product-events';
import type { Category } from '../../core/models/menu/category';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Menu } from '../../core/models/menu/menu';
import { imageAddress } from '../../core/models/menu/menu-images';
import { findCategoryById } from '../../core/models/menu/menu-search';
import { findNutritionalIcons, metadataEntry } from '../../core/models/menu/metadata';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { menuRoute } from '../../core/ordering/menu-route';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { SeoService } from '../../device/seo.service';
import { getFullAddress } from '../../open-order/address-line';
import { SharedComponentService } from '../../open-order/order-type/shared-component.service';
import { readyTime } from '../../open-order/ready-time';
import { GlobalService } from '../../open-order/start/global.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { MenuService } from '../menu.service';
import { MenuAddress, type MenuParams } from './menu-address';
import { MenuAnnouncements } from './menu-announcements';
import { categoryIcons, forHandoffMode } from './menu-categories';
import { MenuSearch } from './menu-search';
import { MenuSidebar } from './menu-sidebar';
import { MenuSource } from './menu-source';
import { executeProductFilterSearch } from './product-matching';

/** What a page that extends the base lists in its `providers`. */
export const menuPageProviders = [
  PageVisit,
  MenuAddress,
  MenuSource,
  MenuSearch,
  MenuSidebar,
  MenuAnnouncements,
];

/** A restaurant's menu page. What it shows follows from two things: the address, and the menu that was delivered last. */
@Directive()
export abstract class MenuCardGridLayoutBase {
  protected readonly environment = environment;
  protected readonly address = inject(MenuAddress);
  protected readonly source = inject(MenuSource);
  protected readonly search = inject(MenuSearch);
  protected readonly visit = inject(PageVisit);
  protected readonly seoService = inject(SeoService);
  protected readonly menuService = inject(MenuService);
  private readonly announcements = inject(MenuAnnouncements);
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  protected readonly router = inject(Router);

  /** The page's last address; it stays while another page lies on top. */
  protected readonly routeParams = signal<MenuParams | undefined>(undefined);
  /** The address's category; a choice on the page sets it a moment ahead of the address. */
  protected readonly categorySlug = linkedSignal<string | null | undefined>(
    () => this.routeParams()?.category,
  );
  protected readonly basket = this.source.basket;
  protected readonly selectedLocation = this.source.store;
  /**
   * Calls `prepareMenu` anew for a newly delivered menu, so what an override adds is built from
   * current data.
   */
  protected readonly selectedMenu = computed(() => {
    const menu = this.source.menu();
    return menu && this.prepareMenu(menu);
  });
  /**
   * Searches the prepared menu, so a category that an override added can be reached by its slug,
   * too.
   */
  protected readonly selectedCategory = computed(
    () => findCategoryById('slug', this.categorySlug(), this.selectedMenu()) ?? undefined,
  );

  constructor() {
    // `params$` emits as soon as it is subscribed to, so `followAddress` first runs inside this
    // constructor. The fields of this class are set by then, but those of a subclass are not, and
    // nothing called from there may rely on them.
    this.address.params$.pipe(takeUntilDestroyed()).subscribe((params) => this.followAddress(params));

    // The params the effect handled last. After a tap on a category they are new and marked as a
    // choice, so only the meta data changes. If a menu is delivered later under the same params,
    // they equal `shownParams`, and the full work runs for that menu.
    let shownParams: MenuParams | undefined;
    effect(() => {
      // Both are read ahead of the check, so the effect depends on them even when the check ends
      // it early.
      const [params, menu] = [this.routeParams(), this.selectedMenu()];
      if (!this.visit.isActive() || !params || !menu) return;
      const isChoice = params.isChoice && params !== shownParams;
      shownParams = params;
      // The work reads further signals, such as the category, which can change ahead of the
      // address. Tracked, they would set off the announcements again.
      untracked(() => (isChoice ? this.addSeoData() : this.onMenuShown(menu, params)));
    });
  }

  /** A guest who chose the restaurant for a certain product goes on to it. */
  ionViewWillEnter(): void {
    const { productRedirect, selectedLocation } = this.store.getValue().appState;
    if (!productRedirect || !selectedLocation) return;
    // Cleared before the navigation, so a later return to this page doesn't send the guest to the
    // product again. Without a selected restaurant the redirect is kept.
    this.actions.clearProductRedirect();
    const { category_slug, product_slug } = productRedirect;
    void this.router.navigate(menuRoute(selectedLocation, category_slug, product_slug));
  }

  /** The menu as the page shows it. The app state's own must stay unchanged. */
  protected prepareMenu(menu: Menu): Menu {
    return menu;
  }

  /**
   * For the category "Bowls" the title starts with "Bowls", the description is "Order Bowls", and
   * the keywords include its products. Without a category, the restaurant makes the title and the
   * category names join the keywords.
   */
  protected addSeoData(): void {
    const { vendorName, seoKeywords } = environment;
    const [store, category] = [this.selectedLocation(), this.selectedCategory()];
    const subject = category ? category.name : ` at ${store?.name}, ${store?.state} | Order Online`;
    this.seoService.setCustomMetaData({
      title: `${subject} | ${vendorName}`,
      description: category ? `Order ${category.name}` : '',
      keywords: [seoKeywords, ...(category ? this.getProductNames() : this.getCategoriesNames())].join(', '),
      robots: '',
    });
  }

  /** Opens nothing until a brand names the dialog's component. */
  protected openProductModal(store: Restaurant, menu: Menu, product: CategoryProduct): Promise<void> {
    return this.menuService.openProductModal(store, menu, product);
  }

  /**
   * Opens the last address once more. The `!` needs `followAddress` to have stored one, which it
   * does before it asks the source for a menu.
   */
  protected tryAgain(): void {
    void this.source.open(this.routeParams()!);
  }

  protected getCategoriesNames() {
    return this.selectedMenu()?.categories.map(({ name }) => name) ?? [];
  }

  protected getProductNames() {
    return this.selectedCategory()?.products.map(({ name }) => name) ?? [];
  }

  protected getCategoryImage(): string {
    const file = this.selectedCategory()?.imagefilename;
    return imageAddress(this.selectedMenu()?.imagepath, file) ?? environment.emptyCategoryImage;
  }

  /**
   * Null means that another page has the address: the visit ends, but `routeParams` keeps its
   * value, so the page stays as it was underneath. A choice on the page goes on with the menu
   * already there.
   */
  private followAddress(params: MenuParams | null): void {
    if (!params) return this.visit.end();
    this.visit.begin();
    this.routeParams.set(params);
    if (!params.isChoice) void this.source.open(params);
  }

  /**
   * Runs for a link, a step in the history, and a newly delivered menu. It takes for granted that
   * a restaurant is set whenever there is a menu.
   */
  private onMenuShown(menu: Menu, params: MenuParams): void {
    const [store, category] = [this.selectedLocation()!, this.selectedCategory()];
    this.announcements.announceMenu();
    // Gets the source's own menu rather than the prepared one, so categories added for display
    // stay out of the schema.
    this.menuService.loadMenuSchemaToDOM(
      this.menuService.getDefaultMenuSeoSchema(store, this.source.menu()!),
    );
    if (!menu.categories.length) this.actions.getGlobalMenu().catch(console.error);
    // Without a category no impressions are raised here. After the redirect the new address comes
    // back through `followAddress`, and this method runs again with the category found.
    if (category) this.announcements.fireImpressions(category);
    else if (environment.redirectToFirstCategory) this.selectFirstCategory();

    // The product is looked up in the address's category alone; if it isn't there, no dialog
    // opens.
    const product = params.modal && category?.products.find(({ slug }) => slug === params.product);
    if (product) void this.openProductModal(store, menu, product);
    this.addSeoData();
  }

  /**
   * Replaces the history entry, since a step back to the address without a category would only
   * lead forward again.
   */
  private selectFirstCategory(): void {
    const slug = this.selectedMenu()?.categories[0]?.slug;
    if (slug) void this.address.redirect(this.selectedLocation()?.slug, slug);
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly device = inject(DeviceService);
  private readonly sharedComponents = inject(SharedComponentService);

  readonly showDistance = input(true);

  private readonly translate = inject(TranslateService);

  protected readonly sidebar = inject(MenuSidebar);
  protected readonly context = ProductClickedEvent.FEATURED;
  protected readonly sliderConfig = inject(GlobalService).getDefaultCarouselConfig(false);
  protected readonly findNutritionalIcons = findNutritionalIcons;
  protected readonly loggedIn = signal(false);
  protected readonly globalMenu = toSignal(inject(AppStateSelectors).globalMenu);

  /** For a layout to set while it shows the `globalMenu`. */
  protected readonly isGlobalMenu = signal(false);

  /**
   * An unknown distance counts as infinite and stays hidden. The limit itself is excluded: 19.9
   * shows, 20 doesn't.
   */
  protected readonly shouldShowDistance = computed(
    () => this.showDistance() && (this.selectedLocation()?.distance ?? Infinity) < nearMiles,
  );
  protected readonly handoffModeLabel = computed(() => {
    const basket = this.basket();
    if (basket?.isPickup()) return `${this.translate.instant('Common.Labels.carryout_from')}:`;
    return basket?.isDelivery() ? `${this.translate.instant('Common.Labels.delivery_from')}:` : '';
  });
  protected readonly productSearchResults = computed(() =>
    executeProductFilterSearch(this.search.searchedTerm(), this.selectedMenu()?.categories ?? [], {
      within: this.selectedCategory(),
    }),
  );

  /** Only what can be ordered in the basket's handoff mode. */
  protected readonly activeMenu = computed(() => {
    // Starts from the source's menu, so what `prepareMenu` adds is missing here. Without a basket
    // there is no mode, and the menu passes through unfiltered.
    const [menu, mode] = [this.source.menu(), this.basket()?.deliverymode];
    return menu && mode ? forHandoffMode(menu, mode) : menu;
  });

  /**
   * Falls back to the menu's top level when the category has no inner ones, or when none is
   * chosen.
   */
  protected readonly subCategories = computed(() => {
    const inner = this.selectedCategory()?.categories;
    return inner?.length ? inner : this.selectedMenu()?.categories;
  });
  /**
   * A product listed in two categories appears twice, as nothing removes duplicates.
   */
  protected readonly featuredProducts = computed(() =>
    this.selectedMenu()
      ?.categories.flatMap(({ products }) => products)
      .filter(({ metadata }) => metadataEntry(metadata, 'featured')),
  );

  protected getAllProductNames() {
    return this.selectedMenu()?.categories.flatMap(({ products }) => products.map(({ name }) => name)) ?? [];
  }

  protected findMetadataValue(key: string, item: Category | CategoryProduct) {
    return metadataEntry(item.metadata, key) ?? null;
  }

  protected getIconFromMeta(category: Category) {
    if (!category.metadata || !environment.supportsDynamicIcons)
      return { active: null, inactive: null, isActiveCat: false };
    // Compares by identity, so the category must come from `selectedMenu`; a copy such as
    // `forHandoffMode` makes doesn't count as active.
    return { ...categoryIcons(category), isActiveCat: category === this.selectedCategory() };
  }

  /**
   * Without a category the product's slug is left out, too, since a product's address needs both.
   */
  protected getRouterLink(category?: Category, product?: CategoryProduct): string {
    const store = this.isGlobalMenu() ? null : this.selectedLocation();
    return menuRoute(store, category?.slug, category && product?.slug)
      .filter(Boolean)
      .join('/');
  }

  protected getRandomizedProducts(): CategoryProduct[] {
    const menu = this.source.menu();
    return menu ? this.menuService.getRandomizedProducts(menu, this.selectedCategory()) : [];
  }

  /**
   * The order of the checks matters: a later order with no time chosen gives "---", an ASAP order
   * gives "ASAP" unless the brand shows a range, and the rest take the second entry of
   * `readyTime`.
   */
  protected getTimeLabel(): string | undefined {
    const basket = this.basket();
    if (!basket) return undefined;
    if (basket.inLaterMode() && !basket.timewanted) return '---';
    return basket.inASAPMode() && !environment.showTimeReadyRange ? 'ASAP' : readyTime(basket, true)[1];
  }

  protected getFullAddress(): string {
    return getFullAddress(this.selectedLocation(), this.basket());
  }

  protected async showTimeModeSelection(): Promise<void> {
    // It rejects when the guest closes it, which changes nothing here.
    await this.sharedComponents.showTimeModeSelection().catch(() => {});
  }

  protected externalSite(): void {
    const store = this.selectedLocation();
    if (store) this.device.launchBrowser(store.directionsURL);
  }

  /**
   * `allSettled` lets the other requests finish when one fails, and keeps this method from
   * rejecting.
   */
  protected async loginReady(): Promise<void> {
    const { actions } = this;
    this.loggedIn.set(true);
    await Promise.allSettled([
      actions.getUserFavoriteLocations(),
      actions.getUserAddresses(),
      actions.getRecentOrders(),
    ]);
  }

  /**
   * A failure is caught first, so that `complete` is still called; otherwise the refresher would
   * keep spinning.
   */
  protected async doRefresh(refresher: { complete(): unknown }): Promise<void> {
    await this.source.reload().catch((failure) => console.log('err: ', failure));
    refresher.complete();
  }
}

// The platform's interface: nothing in this app uses what follows.

/** A restaurant that is farther away doesn't show its distance. */
const nearMiles = 20;
