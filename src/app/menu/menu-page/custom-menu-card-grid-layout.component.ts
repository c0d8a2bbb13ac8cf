import {
  Component,
  type ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { animationFrameScheduler, delay, timer } from 'rxjs';
import type { Category } from '../../core/models/menu/category';
import type { Menu } from '../../core/models/menu/menu';
import { environment } from '../../core/settings/environment';
import { onBackButton } from '../../device/on-back-button';
import { injectOrderEnd } from '../../state/app/order-end';
import { CustomLocationErrorComponent } from '../../widgets/busy/custom-location-error.component';
import { DishComponent } from '../../widgets/dish.component';
import { FoodComponent } from '../../widgets/food.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { ignoreStrayClicks } from '../../widgets/ignore-stray-clicks';
import { Breakpoint } from '../../widgets/page/breakpoint';
import { WindowWidth } from '../../widgets/page/window-width';
import { CustomTopLevelCategoriesComponent } from '../category-grid/custom-top-level-categories.component';
import { CustomOrderInfoComponent } from '../order-info/custom-order-info.component';
import { CategoryNavComponent } from './category-nav.component';
import { gradualCount } from './gradual-count';
import { MenuCardGridLayoutBase, menuPageProviders } from './menu-card-grid-layout-base';
import { allItemsSlug, isHiddenCategory, withAllItems } from './menu-categories';
import { MenuSearchBoxComponent } from './menu-search-box.component';
import { CustomProductListComponent } from './custom-product-list.component';
import { CustomProductSectionsComponent } from './custom-product-sections.component';

/** Above leaving the page or the app, below everything that lies over the page. */
const backToMainMenuPriority = 10;

/** The menu in three views: the main menu, one category, and all items. */
@Component({
  selector: 'app-custom-menu-card-grid-layout',
  templateUrl: './custom-menu-card-grid-layout.component.html',
  styleUrl: './custom-menu-card-grid-layout.component.css',
  imports: [
    CategoryNavComponent,
    CustomFooterComponent,
    CustomOrderInfoComponent,
    CustomTopLevelCategoriesComponent,
    DishComponent,
    FoodComponent,
    IonContent,
    MenuSearchBoxComponent,
    CustomLocationErrorComponent,
    CustomProductListComponent,
    CustomProductSectionsComponent,
    TranslatePipe,
  ],
  providers: menuPageProviders,
})
export class CustomMenuCardGridLayoutComponent extends MenuCardGridLayoutBase {
  private readonly injector = inject(Injector);
  private readonly windowWidth = inject(WindowWidth).pixels;
  private readonly content = viewChild.required(IonContent);
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  private readonly isNarrow = computed(() => this.windowWidth() < Breakpoint.lg);
  /** The view changed or the order ended while the page was hidden, and a hidden page can't be scrolled. */
  private isScrollDue = false;

  protected readonly view = computed(() => {
    const category = this.selectedCategory();
    if (!category) return 'main';
    return category.slug === allItemsSlug ? 'allItems' : 'category';
  });
  protected readonly filteredCategories = computed(
    () => this.selectedMenu()?.categories.filter((category) => !isHiddenCategory(category)) ?? [],
  );
  /** The list on wide screens has the hidden categories, too. */
  protected readonly navCategories = computed(() =>
    this.isNarrow() ? this.filteredCategories() : (this.selectedMenu()?.categories ?? []),
  );
  protected readonly allItems = computed(() =>
    this.filteredCategories().filter(({ slug }) => slug !== allItemsSlug),
  );
  protected readonly drawnCount = gradualCount(() => this.selectedCategory()?.products ?? []);

  constructor() {
    super();
    ignoreStrayClicks();
    onBackButton(
      () => this.visit.isActive() && this.selectedCategory(),
      () => this.onCategoryChange(),
      backToMainMenuPriority,
    );

    // Whoever is reading the menu at that moment keeps their place, also on the way back from a dish.
    injectOrderEnd().subscribe(() =>
      this.visit.onEnd(() => (this.isScrollDue ||= !this.router.url.includes('/menu/'))),
    );

    let shownSlug = this.categorySlug();
    effect(() => {
      if (this.categorySlug() === shownSlug) return;
      shownSlug = this.categorySlug();
      untracked(() => this.startView());
    });
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    if (this.isScrollDue) void this.scrollToTopOfPage('instant');
  }

  /** Without a category it leads to the main menu. */
  protected onCategoryChange(category?: Category): void {
    if (category?.slug === this.selectedCategory()?.slug) return;
    this.categorySlug.set(category?.slug);
    // The screen answers first, and the address follows once that frame is painted.
    const nextPaint = timer(0, animationFrameScheduler).pipe(delay(0));
    this.visit.follow(
      nextPaint,
      () => void this.address.choose(this.selectedLocation()?.slug, category?.slug),
    );
  }

  protected override prepareMenu(menu: Menu): Menu {
    return withAllItems(menu);
  }

  protected override addSeoData(): void {
    this.seoService.setCustomMetaData({
      title: 'Browse our Menu | Vellani',
      description: this.selectedCategory()
        ? 'Explore your favorite menu items and specials for delivery or pick-up from your nearest Vellani!'
        : 'Explore the nutritional Vellani menu items made for you, from our signature drinks to our bowls and specials.',
      keywords: [environment.seoKeywords, ...this.getCategoriesNames()].join(', '),
      robots: '',
    });
  }

  private startView(): void {
    this.search.reset();
    afterNextRender(
      () => {
        // What the guest pressed may have gone with the last view.
        const focused = document.activeElement;
        if (focused === document.body || focused?.closest('[hidden]'))
          this.heading().nativeElement.focus({ preventScroll: true });
        // The browser's own animation gives way to a finger; Ionic's would fight it.
        const isAnimated = !matchMedia('(prefers-reduced-motion: reduce)').matches;
        void this.scrollToTopOfPage(isAnimated ? 'smooth' : 'instant');
      },
      { injector: this.injector },
    );
  }

  /** On a phone the category bar takes the top, with the strip just out of view. */
  private async scrollToTopOfPage(behavior: ScrollBehavior): Promise<void> {
    const scroller = await this.content().getScrollElement();
    const top = this.isNarrow() && this.selectedCategory() ? this.strip().nativeElement.offsetHeight : 0;
    this.isScrollDue = !scroller.clientHeight;
    scroller.scrollTo({ top, behavior });
  }
}
