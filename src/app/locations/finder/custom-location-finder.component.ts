import { DOCUMENT, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
  viewChildren,
  ViewEncapsulation,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Platform } from '@ionic/angular/platform';
import { TranslatePipe } from '@ngx-translate/core';
import { timer } from 'rxjs';
import { lazyView } from '../../core/load-part';
import { MapContainerId } from '../../core/models/enums';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { Tab } from '../../core/models/screen';
import { environment } from '../../core/settings/environment';
import { customOrderTypeViews } from '../../open-order/order-type/custom-order-type-views';
import type { AttemptOptions } from '../../open-order/start/order-attempt';
import { Alerts } from '../../widgets/alerts/alerts';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { CustomLocationErrorComponent } from '../../widgets/busy/custom-location-error.component';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { DishComponent } from '../../widgets/dish.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { IconComponent } from '../../widgets/icon.component';
import { Breakpoint } from '../../widgets/page/breakpoint';
import { followArrowKey } from '../../widgets/page/tab-keys';
import { WindowWidth } from '../../widgets/page/window-width';
import { sheetOf } from '../../widgets/sheets/sheets';
import { CustomDeliveryAddressCardComponent } from '../delivery-address/custom-delivery-address-card.component';
import { CustomLocationSearchComponent } from '../search/custom-location-search.component';
import { CustomLocationCardComponent } from '../store-card/custom-location-card.component';
import { CustomLocationDetailDrawerComponent } from '../store-drawer/custom-location-detail-drawer.component';
import { LocationFinderBase, finderProviders } from './location-finder-base';
import { RestaurantSkeletonsComponent } from './restaurant-skeletons.component';

const modeSelectionComponentOverride = customOrderTypeViews.modeSelection;
const confirmationModalOverride = lazyView(
  () => import('../../open-order/start/dialogs/custom-item-availability-confirmation.component'),
  'CustomItemAvailabilityConfirmationComponent',
);

/** Where guests find a restaurant and start their order: the first page of the web site. */
@Component({
  selector: 'app-custom-location-finder',
  templateUrl: './custom-location-finder.component.html',
  styleUrl: './custom-location-finder.component.css',
  encapsulation: ViewEncapsulation.None,
  imports: [
    BusyDirective,
    CarouselDirective,
    CarouselSlideDirective,
    CustomDeliveryAddressCardComponent,
    CustomFooterComponent,
    CustomLocationCardComponent,
    CustomLocationDetailDrawerComponent,
    CustomLocationErrorComponent,
    CustomLocationSearchComponent,
    DishComponent,
    IconComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    NgTemplateOutlet,
    RestaurantSkeletonsComponent,
    TranslatePipe,
  ],
  providers: finderProviders,
})
export class CustomLocationFinderComponent extends LocationFinderBase {
  protected override readonly brandOrderOptions: AttemptOptions = {
    modeDialog: modeSelectionComponentOverride,
    confirmationDialog: confirmationModalOverride,
    dialogOptions: sheetOf(0.75),
  };
  protected readonly mapboxDesktopContainer = MapContainerId.desktop;
  protected readonly mapboxMobileContainer = MapContainerId.mobile;
  protected override readonly allSubTabs = [
    new Tab('nearby', 'Common.Labels.Nearby', true),
    new Tab('recents', 'Common.Labels.Recent', false),
    new Tab('favorites', 'Common.Labels.Favorite', false),
  ];
  protected readonly handoffTabs = [
    new Tab('carryout', 'Common.Labels.Pickup', true),
    new Tab('delivery', 'Common.Labels.Delivery', false),
  ];
  /** The sub-tabs beside "nearby", with what each says when it is empty. */
  protected readonly guestLists = [
    {
      id: 'recents',
      list: this.places.recents,
      header: 'Common.Empty_State.recent_locations.header',
      body: 'Common.Labels.start_your_first_search',
    },
    {
      id: 'favorites',
      list: this.places.favLocations,
      header: 'Common.Empty_State.fav_locations.header',
      body: 'Common.Empty_State.fav_locations.message',
    },
  ];
  protected readonly activeTabIndex = computed(() => (this.currentTab() === 'carryout' ? 0 : 1));
  protected readonly activeSubTabIndex = computed(() =>
    this.subTabs().findIndex(({ id }) => id === this.currentSubTab()),
  );
  protected readonly hasSubTabs = computed(
    () =>
      this.currentTab() === 'carryout' &&
      !!this.authentication() &&
      this.showSubtabs() &&
      !this.inModalView(),
  );
  private readonly isTouchDevice = inject(Platform).is('mobile');
  protected readonly carouselConfig = {
    slidesPerView: 1,
    spaceBetween: 16,
    allowTouchMove: this.isTouchDevice,
    // The next list changes the height as it slides in. Swiper would take that for a resize and end the swipe.
    resizeObserver: false,
  };

  /** True for a moment after a pick, while the search box may still be looking the place up. */
  protected readonly locationSelectionLoading = signal(false);

  private readonly alerts = inject(Alerts);
  private readonly injector = inject(Injector);
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly windowWidth = inject(WindowWidth);
  protected readonly isWide = computed(() => this.windowWidth.pixels() >= Breakpoint.lg);
  private readonly hasEntered = signal(false);

  private readonly searchBox = viewChild(CustomLocationSearchComponent);
  private readonly carousel = viewChild(CarouselDirective);
  private readonly column = viewChild<ElementRef<HTMLElement>>('column');
  private readonly tabButtons = viewChildren<ElementRef<HTMLElement>>('tabButton');
  private readonly subTabButtons = viewChildren<ElementRef<HTMLElement>>('subTabButton');

  constructor() {
    super();
    this.manageMapByWidth();
    this.syncCarouselWithSubTabs();
    this.order.deliveryFailed.subscribe(() => this.recoverFocusSoon());
  }

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.hasEntered.set(true);
    this.visit.onEnd(() => this.hasEntered.set(false));
  }

  override useMyLocation(): Promise<void> {
    this.searchBox()?.clear();
    return super.useMyLocation();
  }

  override onHandoffChange(tab: string): void {
    super.onHandoffChange(tab);
    this.searchBox()?.clear();
  }

  /** The map flies to the place a second later, when the restaurants around it have usually arrived. */
  override selectedLocationResult(place: GeocodeResult): void {
    super.selectedLocationResult(place);
    this.visit.follow(timer(1000), () =>
      this.map.flyToResults({ lat: place.latitude, lng: place.longitude }),
    );
  }

  /** Keeps the restaurants found near the address. The pressed button disappears, so the focus moves to the tab. */
  protected switchToPickup(): void {
    this.currentTab.set('carryout');
    this.tabButtons()[0].nativeElement.focus();
  }

  protected orderNow(store: Restaurant): void {
    this.makeBasketAt(store);
  }

  /** The pressed button goes with its message. */
  protected tryAgain(retry: () => unknown): void {
    retry();
    this.recoverFocusSoon();
  }

  protected refreshLoad(): void {
    this.locationSelectionLoading.set(true);
    setTimeout(() => this.locationSelectionLoading.set(false), 500);
  }

  /** Ends the pull at once: the lists follow the state and need no reload. */
  protected doRefresh(refresher: IonRefresher): void {
    void refresher.complete();
  }

  protected async toggleMapLocal(): Promise<void> {
    await this.map.toggleMap();
    if (environment.isMobileApp) setTimeout(() => this.map.flyTo(), 300);
  }

  protected toggleLocationMap(): void {
    if (this.search.locations()?.length || this.places.favLocations.entries().length)
      return void this.map.enableMap();
    void this.alerts.ask({
      title: 'Error.something_wrong',
      description: 'Please search for locations before viewing the map',
      button: 'Ok',
    });
  }

  protected locationTabsAccessibilitySupport(event: KeyboardEvent): void {
    const index = followArrowKey(event, this.activeTabIndex(), this.handoffTabs.length);
    if (index === null) return;
    this.onHandoffChange(this.handoffTabs[index].id);
    this.tabButtons()[this.activeTabIndex()].nativeElement.focus();
  }

  protected locationSubTabsAccessibilitySupport(event: KeyboardEvent): void {
    const index = followArrowKey(event, this.activeSubTabIndex(), this.subTabs().length);
    if (index === null) return;
    this.onSubTabChange(this.subTabs()[index].id);
    this.subTabButtons()[this.activeSubTabIndex()].nativeElement.focus();
  }

  protected override addSeoData(): void {
    const title = this.router.url.includes('location')
      ? 'Select a location to start your order | Vellani'
      : 'Start your order | Vellani';
    const description = 'Order your favorite menu items for delivery or pick-up from your nearest Vellani!';
    this.seoService.setCustomMetaData({ title, description, keywords: this.keywords, robots: '' }, false);
  }

  /** In wide windows the list scrolls by itself, beside the map. */
  protected override get scroller() {
    const column = this.column()?.nativeElement;
    if (!column || !this.isWide()) return super.scroller;
    const scrollToPoint = async (_x: unknown, y: number | null | undefined, duration?: number) =>
      column.scrollBy({ top: Number(y) - column.offsetTop, behavior: duration ? 'smooth' : 'instant' });
    return { scrollToPoint };
  }

  private recoverFocusSoon(): void {
    afterNextRender(() => this.recoverFocus(), { injector: this.injector });
  }

  /** The control that began a delivery was inert meanwhile, or is gone. */
  private recoverFocus(): void {
    const { activeElement, body } = this.window.document;
    // A dialog that opened meanwhile has no element to return the focus to. Ionic removes it right after this event.
    activeElement
      ?.closest('ion-modal')
      ?.addEventListener('didDismiss', () => setTimeout(() => this.recoverFocus()), { once: true });
    if (activeElement !== body) return;
    // In the field, the focus would bring up a keyboard that covers the message.
    if (this.isTouchDevice) this.tabButtons()[this.activeTabIndex()]?.nativeElement.focus();
    else this.searchBox()?.focus();
  }

  private manageMapByWidth(): void {
    // The wide and the narrow layout have different map containers.
    effect(() => {
      this.isWide();
      untracked(() => this.map.unmountMapInstance());
    });
    // Wide windows show the map without a press. It loads when the browser is idle, so that it delays nothing.
    afterRenderEffect(() => {
      if (environment.canDisableMap && !this.isWide()) return;
      if (!this.hasEntered() || !this.search.locations()?.length) return;
      const whenIdle = this.window.requestIdleCallback ?? setTimeout;
      whenIdle(() => this.hasEntered() && void this.map.enableMap());
    });
  }

  /** Choosing a sub-tab slides to its list, and swiping to a list chooses its sub-tab. */
  private syncCarouselWithSubTabs(): void {
    const slide = computed(() => this.carousel()?.at().active);
    const isDrawn = computed(() => !!this.carousel()?.at().stops);
    effect(() => {
      const index = this.activeSubTabIndex();
      if (isDrawn() && untracked(slide) !== index) void this.carousel()!.adapter.slideTo(index);
    });
    effect(() => {
      const tab = this.subTabs()[slide() ?? -1];
      if (tab) this.currentSubTab.set(tab.id);
    });
  }
}
