import {
  ChangeDetectorRef,
  Directive,
  type ElementRef,
  type OnInit,
  computed,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { delay } from 'rxjs';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { AuthenticatedUser } from '../../core/models/account/user';
import { StoreViewedEvent } from '../../core/models/events/events';
import { findProductCategoryById } from '../../core/models/menu/menu-search';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { Tab } from '../../core/models/screen';
import { menuRoute } from '../../core/ordering/menu-route';
import { environment } from '../../core/settings/environment';
import { scrollElementIntoView } from '../../core/scroll-into-view';
import { SeoService } from '../../device/seo.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { FinderService } from './finder.service';
import { knowsLines } from '../../open-order/start/knows-lines';
import type { AttemptOptions } from '../../open-order/start/order-attempt';
import { SearchText } from '../search/search-text';
import { FinderMap } from './finder-map';
import { FinderOrder } from './finder-order';
import { FinderSearch } from './finder-search';
import { GuestPlaces } from './guest-places';

/** The `providers` of every component that extends `LocationFinderBase`. */
export const finderProviders = [PageVisit, FinderSearch, FinderMap, FinderOrder, GuestPlaces];

/**
 * A finder of restaurants, on a page or in a dialog. It owns the tabs and the route, and hands what the guest does to
 * its collaborators, whose state the templates read.
 */
@Directive()
export abstract class LocationFinderBase implements OnInit {
  readonly showTabs = input(true);
  readonly showSubtabs = input(true);
  readonly inModalView = input(false);
  /** Leaves only the "nearby" sub-tab. */
  readonly shownThroughModal = input(false);
  /** Slug of a product to open as soon as the order has begun. */
  readonly product = model<string>();

  protected readonly visit = inject(PageVisit);
  protected readonly search = inject(FinderSearch);
  protected readonly map = inject(FinderMap);
  protected readonly order = inject(FinderOrder);
  protected readonly places = inject(GuestPlaces);

  protected readonly environment = environment;
  protected readonly appStateActions = inject(AppStateActions);
  protected readonly seoService = inject(SeoService);
  protected readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly store = inject(RootStore);
  private readonly appStateSelectors = inject(AppStateSelectors);
  private readonly eventStateActions = inject(EventStateActions);
  private readonly finderService = inject(FinderService);
  private readonly view = inject(ChangeDetectorRef);

  private readonly content = viewChild(IonContent);
  private readonly mapContainer = viewChild<ElementRef<HTMLElement>>('mapContainer');

  /** "carryout", "delivery" or "waitlist". */
  readonly currentTab = signal('carryout');
  protected readonly isDelivery = computed(() => this.currentTab() === 'delivery');
  /** Pickup searches by region, delivery by the full address. */
  protected readonly regionOnly = computed(() => !this.isDelivery());
  readonly currentSubTab = signal('nearby');
  protected readonly allSubTabs = [
    new Tab('nearby', 'Common.Labels.Nearby', true),
    new Tab('recents', 'Common.Labels.Recents', false),
    new Tab('favorites', 'Common.Labels.Favorite', false),
  ];
  protected readonly subTabs = computed(() =>
    this.shownThroughModal() ? this.allSubTabs.slice(0, 1) : this.allSubTabs,
  );

  readonly searchTerm = this.search.searchTerm.asReadonly();
  protected readonly authentication = toSignal(this.appStateSelectors.authentication);
  protected readonly activeDrawerLocation = toSignal(this.appStateSelectors.activeDrawerLocation);
  private readonly locationDrawerIsOpen = toSignal(this.appStateSelectors.locationDrawerIsOpen);
  /** The guest has selected a restaurant, and the layout makes room for it. */
  protected readonly selectedLocationActive = signal(false);

  protected readonly isInDialog: boolean = false;
  /** What a brand adds to every order start, such as its own dialogs. */
  protected readonly brandOrderOptions: AttemptOptions = {};

  private startingTab = 'carryout';
  private routeQueryParameter?: string | null;

  /** A finder in a dialog gets no page hooks, so the first visit begins here. */
  ngOnInit(): void {
    this.beginVisit();
  }

  ionViewWillEnter(): void {
    this.beginVisit();
    // During a swipe back the page is visible, but Ionic still has its change detection detached.
    this.visit.follow(this.appStateSelectors.searchLocations.pipe(delay(0)), () => this.view.detectChanges());
    if (!this.inModalView()) this.seoService.addSeoData(this.route);
    this.addSeoData();
  }

  ionViewDidEnter(): void {
    void this.content()?.scrollToTop();
  }

  /** The page's elements go with the visit, since the next finder's have the same ids. */
  ionViewDidLeave(): void {
    this.visit.end();
  }

  onHandoffChange(tab: string): void {
    const wasDelivery = this.isDelivery();
    this.currentTab.set(tab);
    if (this.isDelivery() === wasDelivery) return;
    if (this.isDelivery()) {
      this.search.setLocationsAside();
      this.order.resetDeliveryErrors();
      this.onSubTabChange('nearby');
    } else if (!this.search.restoreLocations()) {
      void this.startSearch();
    }
  }

  onSubTabChange(id: string): void {
    this.currentSubTab.set(id);
  }

  /** Lists the restaurants around the device. Rejects when a phone can't find its position. */
  useMyLocation(): Promise<void> {
    if (environment.enhancedMapFeatures) this.map.requestFlight();
    this.onSubTabChange('nearby');
    this.order.dismissFailure();
    return this.search.aroundDevice();
  }

  /** Acts on a place picked in the search box: delivers to it, or lists the restaurants around it. */
  selectedLocationResult(place: GeocodeResult): void {
    this.order.resetDeliveryErrors();
    this.search.dismissFailure();
    if (this.isDelivery()) return this.order.deliverTo(place, this.orderOptions);
    this.order.endAddressLookUp('overtaken');
    if (['carryout', 'waitlist'].includes(this.currentTab())) {
      this.onSubTabChange('nearby');
      void this.search.aroundPlace(place);
    } else {
      void this.search.aroundAddress(place.address ?? '');
    }
  }

  selectLocation(store: Restaurant): void {
    this.eventStateActions.storeViewed(new StoreViewedEvent({ location: store }));
    this.map.aimAt(store);
    if (this.inModalView()) return;
    this.selectedLocationActive.set(true);
    scrollElementIntoView(this.scroller, `location${store.id}`, 'locationFinderPage');
  }

  makeBasketAt(store: Restaurant, address?: SavedDeliveryAddress): void {
    if (!this.order.ordering()) void this.basketAttempt([store], { address });
  }

  makeCurbsideAt(store: Restaurant): void {
    if (!this.order.ordering()) void this.basketAttempt([store], { handoffMode: 'curbside' });
  }

  async basketAttempt(stores: Restaurant[], options: AttemptOptions): Promise<void> {
    await this.order.basketAttempt(stores, { ...this.orderOptions, ...options });
  }

  geocodeDeliveryAddress(address: SavedDeliveryAddress): void {
    this.order.geocodeDeliveryAddress(address);
  }

  /**
   * The only way in which a pick reaches a finder. The stream that all finders share would also bring the picks of the
   * last finder, which is still there when the next one enters.
   */
  protected onPlacePicked(place: GeocodeResult | null): void {
    if (place) this.selectedLocationResult(place);
    else this.order.endAddressLookUp('failed');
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

  private get orderOptions(): AttemptOptions {
    return { productSlug: this.product(), ...this.brandOrderOptions };
  }

  private beginVisit(): void {
    if (!this.visit.begin()) return;
    // In a dialog the route belongs to the page underneath.
    if (!this.isInDialog) this.readRoute();
    this.search.beginVisit();
    this.map.beginVisit({ container: this.mapContainer, isInDialog: this.isInDialog });
    this.order.beginVisit();
    this.visit.follow(this.appStateSelectors.selectedLocation, () => this.closeDrawer());
    this.visit.follow(this.appStateSelectors.authentication, (guest) => this.onGuestChange(guest));
    this.visit.onEnd(() => this.selectedLocationActive.set(false));
    this.visit.claim(this.finderService, () => this.clearSharedState());
    void this.startSearch();
  }

  private readRoute(): void {
    const { paramMap } = this.route.snapshot;
    const action = paramMap.get('actions') ?? paramMap.get('action') ?? 'pickup';
    this.startingTab = action === 'pickup' ? 'carryout' : action;
    this.currentTab.set(this.startingTab);
    this.routeQueryParameter = paramMap.get('query');
    this.search.searchTerm.set(new SearchText(this.routeQueryParameter ?? ''));
    const product = paramMap.get('product');
    if (product) void this.openProduct(product);
  }

  /** With an open order, goes straight to the product; otherwise the guest chooses a restaurant first. */
  private async openProduct(slug: string): Promise<void> {
    this.product.set(slug);
    const visit = this.visit.current();
    // After a start of the app, nobody knows the basket's restaurant until the basket has been read.
    await knowsLines(this.appStateActions, this.store);
    if (visit.hasEnded() || this.order.ordering()) return;
    const { restaurant } = this.store.getValue().appState.basket ?? {};
    const category = restaurant && findProductCategoryById('slug', slug, restaurant.menu);
    if (!category) return;
    // Left in the history, this address would send a guest who goes back to the product again.
    void this.router.navigate(menuRoute(restaurant, category.slug, slug), {
      replaceUrl: true,
    });
  }

  /** Fills the list without a press: around the route's query, or else around the device. */
  private async startSearch(): Promise<void> {
    if (this.routeQueryParameter) return this.search.aroundAddress(this.routeQueryParameter);
    if (!(await this.search.mayLocateDevice())) return;
    await this.useMyLocation().catch((failure) =>
      console.error('The position could not be found: ', failure),
    );
  }

  private closeDrawer(): void {
    if (this.locationDrawerIsOpen()) this.appStateActions.toggleLocationDrawer(false);
  }

  private onGuestChange(guest?: AuthenticatedUser | null): void {
    if (!guest || this.inModalView()) {
      this.onSubTabChange('nearby');
    } else if (environment.loginRedirectToDashboard && !guest.dashboardseen) {
      void this.router.navigateByUrl('/order/dashboard');
    } else {
      this.places.load();
    }
  }

  /** All finders share the state's map and search results, and the picked place. */
  private clearSharedState(): void {
    this.appStateActions.setMap(null);
    this.appStateActions.clearLocations();
    this.finderService.selectedGeolocationPositionSource.next(null);
  }

  // The platform's interface: nothing in this app uses what follows.

  setupBasket(place: GeocodeResult): Promise<void> {
    return this.order.setupBasket(place, this.orderOptions);
  }
}
