import { Directive, type OnInit, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { IonRefresher } from '@ionic/angular/ion-refresher';
import { filter } from 'rxjs';
import { provesNothing } from '../../core/http/failures';
import { loggable } from '../../core/http/without-tokens';
import { sameId } from '../../core/models/ids';
import type { FavoriteOrder } from '../../core/models/order/favorite-order';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { LocationService } from '../../locations/location.service';
import { GlobalService } from '../../open-order/start/global.service';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { SingleRequest } from '../../widgets/busy/single-request';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { OrderService } from '../order.service';
import { handoffHeadings } from './order-status';
import { ShownOrder } from './shown-order';

/** The page-scoped services of an order's details, for the `providers` of the page or sheet. */
export const orderDetailsProviders = [PageVisit, ShownOrder];

/** One placed order, or one favourite, as a page or as a sheet. */
@Directive()
export abstract class OrderDetailsBase extends SeoPageBase implements OnInit {
  /** Of the order or the favourite. A page takes it from its route. */
  readonly id = input<string | number>();
  readonly isModalView = input(false);
  /** Without it, the address tells. */
  readonly orderType = input<'favorite' | 'recent'>();

  protected readonly shown = inject(ShownOrder);
  private readonly selectors = inject(AppStateSelectors);
  private readonly router = inject(Router);
  private readonly visit = inject(PageVisit);
  private readonly orderService = inject(OrderService);
  private readonly locationService = inject(LocationService);
  private readonly globalService = inject(GlobalService);
  private readonly dismiss = injectDismiss();
  private readonly request = new SingleRequest();

  private readonly openedAt = this.router.url;
  private readonly routeParameters = toSignal(inject(ActivatedRoute).paramMap);
  private readonly shownId = computed(() =>
    this.isModalView() ? this.id() : (this.routeParameters()?.get('id') ?? this.id()),
  );
  private readonly showsFavorite = computed(() => (this.orderType() ?? this.openedAt).includes('favorite'));

  readonly authentication = toSignal(this.selectors.authentication);
  readonly favOrders = toSignal(this.selectors.favoriteOrders);
  readonly order = this.shown.order.asReadonly();
  readonly selectedLocation = this.shown.restaurant.asReadonly();
  readonly selectedMenu = this.shown.menu.asReadonly();
  readonly fav = computed(() =>
    this.showsFavorite() ? this.favOrders()?.find(({ id }) => sameId(id, this.shownId())) : undefined,
  );

  readonly isFavorite = computed(() => {
    const order = this.order();
    return order && this.orderService.isFavorite(order);
  });
  /** While an action of the guest is under way. */
  readonly orderBusy = this.request.isPending;

  readonly deliveryModeLocationMessage = computed(() => handoffHeadings(this.order())?.place);
  readonly handoffInstructions = computed(() => this.selectedLocation() && this.findHandoffInstructions());
  readonly waitTimeLabel = computed(() => {
    const [order, store] = [this.order(), this.selectedLocation()];
    return order && store && this.globalService.getWaitTimeLabel(store, order);
  });

  /** Ionic tells a sheet of its entering only once it is on its way in, and the order can be read meanwhile. */
  ngOnInit(): void {
    this.beginVisit();
  }

  override ionViewWillEnter(): void {
    if (!this.isModalView()) super.ionViewWillEnter();
    this.beginVisit();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  async doRefresh(refresher?: Pick<IonRefresher, 'complete'>): Promise<void> {
    const lists = this.orderService.doRefresh();
    // A favourite is looked up in its list. An order needs the lists only for its heart, and doesn't wait for them.
    if (this.showsFavorite()) await lists.then(() => this.shown.readRestaurant(this.fav()?.vendorid));
    else await Promise.all([lists, this.findOrderById(this.shownId())]);
    await refresher?.complete();
  }

  getDateForOrder(order: Order, timeOnly: boolean, store?: Restaurant): string {
    return this.orderService.getDateForOrder(order, timeOnly, store);
  }

  findHandoffInstructions(): string | undefined {
    const order = this.order();
    return order && this.orderService.findHandoffInstructions(order);
  }

  async handleFavorite(order: Order): Promise<void> {
    await this.request.run(() => this.orderService.toggleFavorite(order));
  }

  /** The sheet closes once the bag is there, and stays when the order can't be repeated. */
  async checkIfBasket(order: Order | FavoriteOrder): Promise<void> {
    await this.request.run(async () => {
      if (await this.orderService.orderAgain(order)) this.dismissModal(true);
    });
  }

  async cancelOrder(order: Order): Promise<void> {
    await this.request.run(async () => {
      const isCancelled = await this.orderService.cancelOrder(order).catch(() => this.catchUp());
      if (!isCancelled) return;
      this.shown.order.set(order.asCancelled());
      if (!this.isModalView()) await this.doRefresh();
    });
  }

  async modifyOrder(order: Order): Promise<void> {
    await this.request.run(async () => {
      if (await this.orderService.modifyOrder(order).catch(() => this.catchUp())) this.dismissModal();
    });
  }

  directionsClick(): void {
    const store = this.selectedLocation();
    if (store) this.locationService.directionsClick(store);
  }

  /** Closes this sheet and no other dialog; does nothing on a page. */
  dismissModal(result?: true): void {
    if (this.isModalView()) this.dismiss(result);
  }

  private beginVisit(): void {
    if (!this.visit.begin()) return;
    const signOuts = this.selectors.authentication.pipe(filter((guest) => !guest));
    if (this.openedAt.includes('favorite')) this.visit.follow(signOuts, () => this.leave());
    void this.doRefresh();
  }

  private async findOrderById(id: string | number | undefined): Promise<void> {
    if (!id) return;
    const visit = this.visit.current();
    await this.shown.read(id).catch((failure) => {
      console.log('error: ', loggable(failure));
      // An outage doesn't prove that there is no such order, and an order that shows already stays.
      if (this.shown.isMissing() && !provesNothing(failure) && !visit.hasEnded()) this.leave();
    });
  }

  /** After a failed change, which the service has reported: the kitchen may have begun, or only the answer got lost. */
  private catchUp(): void {
    // If this read fails too, the order stays as it is shown.
    this.shown.read(this.shownId()!).catch(() => {});
  }

  /** Takes the page's place in the history, or a step back would lead here again. */
  private leave(): void {
    this.dismissModal();
    void this.router.navigateByUrl('/', { replaceUrl: !this.isModalView() });
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly favoriteOfOrder = computed(() => {
    const order = this.order();
    return order && this.orderService.favoriteOf(order);
  });

  readonly orders = toSignal(this.selectors.recent);
  readonly driverData = this.shown.driver;
  readonly favoriteName = computed(() => this.favoriteOfOrder()?.name ?? '');
  readonly deliveryModeTimeMessage = computed(() => handoffHeadings(this.order())?.time);

  timeTilReady(timeOnly: boolean): string {
    const order = this.order();
    return order ? this.getDateForOrder(order, timeOnly) : '';
  }

  /** Replaces an open bag without asking. */
  async createBasketFromOrder(order: Order | FavoriteOrder): Promise<void> {
    const isInBag = await this.orderService.createBasketFromOrder(order).then(
      () => true,
      (failure) => this.orderService.processCreateBasketError(failure, order),
    );
    if (isInBag) this.dismissModal(true);
  }
}
