import {
  ChangeDetectorRef,
  Directive,
  type OnDestroy,
  type OnInit,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { type Observable, Subscription, delay, startWith, switchMap } from 'rxjs';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { findProductCategoryById } from '../../core/models/menu/menu-search';
import { StoreViewedEvent } from '../../core/models/events/events';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { AuthenticatedUser } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import { UtilService } from '../../core/util.service';
import { SeoService } from '../../device/seo.service';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { SearchText } from '../search/search-text';
import { FinderListsBase } from './finder-lists-base';
import { storesOfOrders } from './stores-of-orders';

/**
 * A finder of restaurants, on a page or in a dialog. It is open from when the guest comes until they leave: only then
 * it follows the state, and only then its elements exist, whose ids are the same in every finder.
 */
@Directive()
export abstract class LocationFinderBase extends FinderListsBase implements OnInit, OnDestroy {
  /** The one that the guest sees: what all finders share in the state is its own. */
  private static current?: LocationFinderBase;

  readonly showTabs = input(true);
  readonly showSubtabs = input(true);
  readonly inModalView = input(false);

  protected readonly environment = environment;
  protected readonly seoService = inject(SeoService);
  protected readonly store = inject(RootStore);
  protected readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly utilService = inject(UtilService);
  private readonly zenmurLocationService = inject(ZenmurLocationService);
  private readonly eventStateActions = inject(EventStateActions);
  private readonly view = inject(ChangeDetectorRef);
  private readonly content = viewChild(IonContent);

  protected readonly activeDrawerLocation = toSignal(this.appStateSelectors.activeDrawerLocation);
  private readonly locationDrawerIsOpen = toSignal(this.appStateSelectors.locationDrawerIsOpen);
  /** The layout makes room for a restaurant that was looked at. */
  protected readonly selectedLocationActive = signal(false);

  private subscriptions = new Subscription();

  protected startingTab = 'carryout';
  private routeQueryParameter?: string | null;

  ngOnInit(): void {
    this.open();
  }

  ngOnDestroy(): void {
    this.close();
  }

  ionViewWillEnter(): void {
    this.open();
    // A swipe back uncovers the page while it still counts as hidden, and nobody redraws it.
    this.follow(this.appStateSelectors.searchLocations.pipe(delay(0)), () => this.view.detectChanges());
    if (!this.inModalView()) this.seoService.addSeoData(this.route);
    this.addSeoData();
  }

  ionViewDidEnter(): void {
    void this.content()?.scrollToTop();
  }

  ionViewDidLeave(): void {
    this.close();
    // Nobody redraws a hidden page, whose elements would go by the same ids as those of the next finder.
    this.view.detectChanges();
  }

  /** The guest looks closer at a restaurant. */
  selectLocation(store: Restaurant): void {
    this.eventStateActions.storeViewed(new StoreViewedEvent({ location: store }));
    this.lookAt({ lat: Number(store.latitude), lng: Number(store.longitude) }, 16);
    if (this.inModalView()) return;
    this.selectedLocationActive.set(true);
    this.utilService.scrollElementIntoView(this.scroller, `location${store.id}`, 'locationFinderPage');
  }

  protected get scroller(): Pick<IonContent, 'scrollToPoint'> | undefined {
    return this.content();
  }

  protected addSeoData(): void {
    const { vendorName } = environment;
    const isPickup = this.startingTab === 'carryout';
    const [name, word] = isPickup ? ['Pickup', 'pickup'] : ['Delivery', 'delivery'];
    const title = `Order Online for ${name} | ${vendorName}`;
    const description = `Order online for ${word} at ${vendorName}`;
    this.seoService.setCustomMetaData({ title, description, keywords: this.keywords, robots: '' }, false);
  }

  protected get keywords(): string {
    return this.startingTab === 'carryout'
      ? 'food near me, pickup near me'
      : 'delivery, food near me, delivery near me';
  }

  protected open(): void {
    if (this.isOpen()) return;
    LocationFinderBase.current = this;
    this.isOpen.set(true);
    this.subscriptions = new Subscription();
    this.previousLocations = undefined;
    this.readRoute();
    const { searchLocations, selectedLocation, authentication, recent } = this.appStateSelectors;
    this.follow(this.finderService.selectedGeolocationPosition, (place) => {
      if (place) this.selectedLocationResult(place);
      else this.onSearchedFirst('nothing');
    });
    this.follow(searchLocations, (found) => this.showLocations(found));
    this.follow(selectedLocation, () => {
      if (this.locationDrawerIsOpen()) this.appStateActions.toggleLocationDrawer(false);
    });
    this.follow(authentication, (guest) => this.greet(guest));
    const lookUp = (id: number | string) => this.zenmurLocationService.location(id);
    const stores = recent.pipe(
      switchMap((orders) => storesOfOrders(orders ?? [], lookUp).pipe(startWith([]))),
    );
    this.follow(stores, (found) => this.recents.set(found));
    void this.startSearch();
  }

  protected follow<T>(values: Observable<T>, react: (value: T) => void): void {
    this.subscriptions.add(values.subscribe(react));
  }

  /** What the address of the page asks for. */
  protected readRoute(): void {
    const { paramMap } = this.route.snapshot;
    const action = paramMap.get('actions') ?? paramMap.get('action') ?? 'pickup';
    this.startingTab = action === 'pickup' ? 'carryout' : action;
    this.currentTab.set(this.startingTab);
    this.routeQueryParameter = paramMap.get('query');
    this.searchTerm.set(new SearchText(this.routeQueryParameter ?? ''));
    const product = paramMap.get('product');
    if (product) this.openProduct(product);
  }

  /** Lists what is near, as far as that can be known without the guest. */
  protected async startSearch(): Promise<void> {
    if (this.routeQueryParameter) return this.beginSearchByAddress(this.routeQueryParameter);
    const isLatest = this.takeOver();
    const isSupported = await this.position.isSupported();
    if (!isLatest()) return;
    if (!isSupported) return this.stopSearching();
    await this.useMyLocation().catch((failure) =>
      console.error('The position could not be found: ', failure),
    );
  }

  private close(): void {
    if (!this.isOpen()) return;
    this.isOpen.set(false);
    this.subscriptions.unsubscribe();
    this.unmountMapInstance();
    // The search box that looks up an address leaves without an answer.
    this.onSearchedFirst('overtaken');
    this.clearSearchBox();
    this.selectedLocationActive.set(false);
    const { current } = LocationFinderBase;
    if (current && current !== this) return;
    LocationFinderBase.current = undefined;
    this.appStateActions.setMap(null);
    this.appStateActions.clearLocations();
    this.finderService.selectedGeolocationPositionSource.next(null);
  }

  /** An open order already has a menu with the product; else the guest chooses a restaurant first. */
  private openProduct(slug: string): void {
    this.product.set(slug);
    const { restaurant } = this.store.getValue().appState.basket ?? {};
    const category = restaurant && findProductCategoryById('slug', slug, restaurant.menu);
    if (category) void this.router.navigate(['/location', restaurant.slug, 'menu', category.slug, slug]);
  }

  private greet(guest?: AuthenticatedUser | null): void {
    if (!guest || this.inModalView()) return this.onSubTabChange('nearby');
    if (environment.loginRedirectToDashboard && !guest.dashboardseen) {
      void this.router.navigateByUrl('/order/dashboard');
      return;
    }
    const { appStateActions } = this;
    // What can't be read is missing from its list; the next visit asks again.
    appStateActions.getUserFavoriteLocations().catch(() => {});
    appStateActions.getUserAddresses().catch(() => {});
    appStateActions.getRecentOrders().catch(() => {});
  }
}
