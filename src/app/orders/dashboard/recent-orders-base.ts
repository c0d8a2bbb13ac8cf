import { Directive, ElementRef, type OnInit, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import type { IonRefresher } from '@ionic/angular/ion-refresher';
import { TranslateService } from '@ngx-translate/core';
import { skip } from 'rxjs';
import { DashboardService } from '../../accounts/dashboard.service';
import { sameId } from '../../core/models/ids';
import type { FavoriteOrder } from '../../core/models/order/favorite-order';
import { Tab } from '../../core/models/screen';
import { environment } from '../../core/settings/environment';
import { UtilService } from '../../core/util.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { CarouselDirective } from '../../widgets/carousel/carousel.directive';
import { MembersOnly } from '../../widgets/page/members-only';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { followArrowKey } from '../../widgets/page/tab-keys';
import { OrderService } from '../order.service';
import { OrderLists } from './order-lists';

/** A signed-in guest's recent and favourite orders, in tabs. The page provides `PageVisit` and `OrderLists`. */
@Directive()
export abstract class RecentOrdersBase extends SeoPageBase implements OnInit {
  protected readonly actions = inject(AppStateActions);
  protected readonly translate = inject(TranslateService);
  protected readonly utilService = inject(UtilService);
  protected readonly visit = inject(PageVisit);
  protected readonly lists = inject(OrderLists);
  private readonly router = inject(Router);
  private readonly membersOnly = new MembersOnly();
  private readonly selectors = inject(AppStateSelectors);
  private readonly orderService = inject(OrderService);
  private readonly dashboardService = inject(DashboardService);
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;

  protected readonly content = viewChild(IonContent);
  private readonly carousel = viewChild(CarouselDirective);

  readonly isDashboard = !!inject(ActivatedRoute).snapshot.data['isDashboard'];
  readonly startingTab = this.getStartingTab();
  readonly tabs = signal([
    new Tab('recents', this.translate.instant('Common.Labels.Recents'), true),
    new Tab('favorites', this.translate.instant('Common.Labels.Favorites'), false),
  ]);
  readonly currentTab = computed(() => this.tabs().find(({ selected }) => selected));

  readonly authentication = toSignal(this.selectors.authentication);
  readonly selectedLocation = toSignal(this.selectors.selectedLocation);
  readonly recentOrders = this.lists.recent.entries;
  readonly favoriteOrders = this.lists.favorites.entries;
  readonly greeting = signal<string>(this.translate.instant('Common.Labels.Welcome'));

  /** The first rendering comes before the page enters, and shall show the right tab already. */
  ngOnInit(): void {
    this.onTabChange(this.startingTab);
    if (this.isDashboard) this.actions.setDashboardSeen();
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    if (!this.visit.begin()) return;
    this.onTabChange(this.startingTab, 0);
    this.membersOnly.leaveOnSignOut();
    // The refresh reads the menu of the restaurant that is selected now.
    this.visit.follow(this.selectors.selectedLocation.pipe(skip(1)), () => void this.fetchSelectedMenu());
    void this.doRefresh();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  getStartingTab(): string {
    return this.lastPathSegment() || (environment.isMobileApp ? 'rewards' : 'recents');
  }

  /** An id that names no tab selects the first. `duration` is that of the slide, in milliseconds. */
  onTabChange(id: string, duration?: number): void {
    const index = Math.max(
      0,
      this.tabs().findIndex((tab) => tab.id === id),
    );
    this.tabs.update((tabs) => tabs.map((tab, position) => new Tab(tab.id, tab.label, position === index)));
    if (!this.utilService.isIe11()) void this.carousel()?.adapter.slideTo(index, duration);
  }

  async slideChanged(): Promise<void> {
    const tab = this.tabs()[(await this.carousel()?.adapter.getActiveIndex()) ?? -1];
    if (tab && !tab.selected) this.onTabChange(tab.id);
  }

  /** Never fails. The lists follow the store when their answers arrive. */
  async doRefresh(refresher?: Pick<IonRefresher, 'complete'>): Promise<void> {
    void this.lists.load();
    this.greeting.set(this.getGreeting());
    await this.fetchSelectedMenu();
    await refresher?.complete();
  }

  getGreeting(): string {
    return this.dashboardService.getGreeting();
  }

  trackByFav(_index: number, { id }: FavoriteOrder) {
    return id;
  }

  /** Arrow keys go round the tabs. Other dashboards may be alive, so only this page's buttons count. */
  tabsAccessibilitySupport(event: KeyboardEvent, className: string): void {
    const tabs = this.tabs();
    const current = tabs.findIndex(({ selected }) => selected);
    const index = followArrowKey(event, current, tabs.length);
    if (index === null) return;
    this.onTabChange(tabs[index].id);
    this.host.querySelectorAll<HTMLElement>(`.${className}`)[index]?.focus();
  }

  protected lastPathSegment(): string {
    const [path] = this.router.url.split(/[?#;]/);
    return path.slice(path.lastIndexOf('/') + 1);
  }

  private async fetchSelectedMenu(): Promise<void> {
    // Nothing on this page needs the menu; the menu page reads it again and reports a failure.
    await this.orderService.fetchSelectedMenu(this.selectedLocation()).catch(() => {});
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly isFavoriteTab = false;
  readonly selectedMenu = toSignal(this.selectors.selectedMenu);

  isAFavoriteOrder({ id }: FavoriteOrder): FavoriteOrder | undefined {
    return this.favoriteOrders().find((favorite) => sameId(favorite.id, id));
  }
}
