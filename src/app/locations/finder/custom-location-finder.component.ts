import { DOCUMENT, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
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
import { delay, filter } from 'rxjs';
import { loadPart } from '../../core/load-part';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { Tab } from '../../core/models/screen';
import type { MapPoint } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { Breakpoint } from '../../widgets/page/breakpoint';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { IconComponent } from '../../widgets/icon.component';
import { sheetOf } from '../../widgets/sheets/sheets';
import { WindowWidth } from '../../widgets/page/window-width';
import { CustomDeliveryAddressCardComponent } from '../delivery-address/custom-delivery-address-card.component';
import { CustomLocationErrorComponent } from '../location-error/custom-location-error.component';
import type { AttemptOptions } from '../order-start/order-attempt';
import { CustomLocationSearchComponent } from '../search/custom-location-search.component';
import { CustomLocationCardComponent } from '../store-card/custom-location-card.component';
import { CustomLocationDetailDrawerComponent } from '../store-drawer/custom-location-detail-drawer.component';
import { LocationFinderBase } from './location-finder-base';
import { RestaurantSkeletonsComponent } from './restaurant-skeletons.component';

/** How far a key moves through tabs. */
const steps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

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
    IconComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    NgTemplateOutlet,
    RestaurantSkeletonsComponent,
    TranslatePipe,
  ],
})
export class CustomLocationFinderComponent extends LocationFinderBase {
  protected override readonly confirmationModalOverride = async () =>
    (await loadPart(() => import('../order-start/dialogs/custom-item-availability-confirmation.component')))
      .CustomItemAvailabilityConfirmationComponent;
  protected override readonly tabs = [
    new Tab('nearby', 'Common.Labels.Nearby', true),
    new Tab('recents', 'Common.Labels.Recent', false),
    new Tab('favorites', 'Common.Labels.Favorite', false),
  ];
  protected readonly handoffTabs = [
    new Tab('carryout', 'Common.Labels.Pickup', true),
    new Tab('delivery', 'Common.Labels.Delivery', false),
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
  protected readonly carouselConfig = {
    slidesPerView: 1,
    spaceBetween: 16,
    allowTouchMove: inject(Platform).is('mobile'),
    // A list that comes into view changes the height; taken for a resize, that would end the swipe.
    resizeObserver: false,
  };

  /** A place was picked that may still have to be looked up. */
  protected readonly locationSelectionLoading = signal(false);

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
    // Another width brings another container.
    effect(() => {
      this.isWide();
      untracked(() => this.unmountMapInstance());
    });
    // Wide windows have room for the map. It comes after everything that the guest waits for.
    afterRenderEffect(() => {
      if ((environment.canDisableMap && !this.isWide()) || !this.hasEntered() || !this.locations()?.length)
        return;
      const whenIdle = this.window.requestIdleCallback ?? setTimeout;
      whenIdle(() => this.hasEntered() && void this.enableMap());
    });
    // A tab brings its slide, and who swipes to a slide has chosen its tab.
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

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.hasEntered.set(true);
  }

  override ionViewDidLeave(): void {
    this.hasEntered.set(false);
    super.ionViewDidLeave();
  }

  override useMyLocation(): Promise<void> {
    this.searchBox()?.clear();
    return super.useMyLocation();
  }

  override onHandoffChange(tab: string): void {
    super.onHandoffChange(tab);
    this.searchBox()?.clear();
  }

  /** The restaurants near the address stay. The focus moves along: the button that had it is gone. */
  protected switchToPickup(): void {
    this.currentTab.set('carryout');
    this.tabButtons()[0].nativeElement.focus();
  }

  protected orderNow(store: Restaurant): void {
    this.makeBasketAt(store);
  }

  protected refreshLoad(): void {
    this.locationSelectionLoading.set(true);
    setTimeout(() => this.locationSelectionLoading.set(false), 500);
  }

  /** The restaurants are always up to date. */
  protected doRefresh(refresher: IonRefresher): void {
    void refresher.complete();
  }

  protected async toggleMapLocal(): Promise<void> {
    await this.toggleMap();
    if (environment.isMobileApp) setTimeout(() => this.flyTo(this.mapCenter), 300);
  }

  protected toggleLocationMap(): void {
    if (this.locations()?.length || this.favLocations()?.length) return void this.enableMap();
    const title = this.translate.instant('Error.something_wrong');
    this.appStateActions.openAlertModalWith(
      title,
      'Please search for locations before viewing the map',
      'Ok',
    );
  }

  protected locationTabsAccessibilitySupport(event: KeyboardEvent): void {
    if (!steps[event.key]) return;
    event.preventDefault();
    this.onHandoffChange(this.handoffTabs[1 - this.activeTabIndex()].id);
    this.tabButtons()[this.activeTabIndex()].nativeElement.focus();
  }

  protected locationSubTabsAccessibilitySupport(event: KeyboardEvent): void {
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    const tabs = this.subTabs();
    this.onSubTabChange(tabs.at((this.activeSubTabIndex() + step) % tabs.length)!.id);
    this.subTabButtons()[this.activeSubTabIndex()].nativeElement.focus();
  }

  protected override open(): void {
    if (this.isOpen()) return;
    super.open();
    const picked = this.finderService.selectedGeolocationPosition.pipe(
      filter((place) => !!place),
      // By then the restaurants around it are usually there.
      delay(1000),
    );
    this.follow(picked, ({ latitude: lat, longitude: lng }) =>
      this.flyTo(this.locations()?.length ? this.centerOfLocations() : { lat, lng }),
    );
  }

  /** A scheduled order that moves to another restaurant keeps its time. */
  protected override async startOrder(stores: Restaurant[], options: AttemptOptions): Promise<void> {
    const before = this.basket;
    await super.startOrder(stores, { ...options, dialogOptions: sheetOf(0.75) });
    const { basket } = this;
    // An order at a closed restaurant is for later too, but nobody has chosen a time yet.
    const time = before?.inLaterMode() && before.timewanted;
    if (environment.alwaysRequireTimeSelection || !time || !basket) return;
    if (!sameId(basket.vendorid, before?.vendorid)) await this.appStateActions.setTimeWanted(time);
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

  private get basket() {
    return this.store.getValue().appState.basket;
  }

  private flyTo(point: MapPoint): void {
    this.lookAt(point);
    this.mapProviderService.flyToMyLocation(point.lng, point.lat);
    // It keeps the zoom, at which the restaurants there may lie over one another or out of sight.
    this.locationStateActions.requestFlyToLocation(true);
    this.mapProviderService.focusMap(point, this.mapZoom);
  }
}
