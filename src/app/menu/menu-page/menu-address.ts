import { Injectable, inject } from '@angular/core';
import { ActivatedRoute, type ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { type Observable, distinctUntilChanged, filter, map, startWith } from 'rxjs';

/** What the address says of the menu. */
export interface MenuParams {
  slug?: string;
  category?: string;
  product?: string;
  /** The address is that of a product which opens as a dialog. */
  modal: boolean;
  wantsCurbside: boolean;
  /** The guest chose the category on the page, and didn't come by a link or a step in the history. */
  isChoice: boolean;
}

type Slug = string | null | undefined;

const segmentsOf = (route: ActivatedRouteSnapshot) =>
  route.pathFromRoot.flatMap(({ url }) => url.map(({ path }) => path));

const leafOf = (route: ActivatedRouteSnapshot): ActivatedRouteSnapshot =>
  route.firstChild ? leafOf(route.firstChild) : route;

/** Reads and writes the address for one menu page. Ionic keeps a page for each restaurant and section. */
@Injectable()
export class MenuAddress {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly segments = segmentsOf(this.route);
  /** Marks this page's own navigations. One may lead to another menu page, which has yet to load its menu. */
  private readonly choice = Symbol('a category chosen on the page');

  /** At once and after every navigation; null while the address is another page's. */
  readonly params$: Observable<MenuParams | null> = this.router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
    startWith(null),
    map(() => this.router.routerState.snapshot),
    distinctUntilChanged(),
    map(({ root }) => this.read(leafOf(root))),
  );

  /** Adds a category's address to the history, or the main menu's. */
  choose(storeSlug: Slug, categorySlug: Slug): Promise<boolean> {
    return this.router.navigate(this.pathTo(storeSlug, categorySlug), { info: this.choice });
  }

  /** Puts a category's address in place of the present one. */
  redirect(storeSlug: Slug, categorySlug: Slug): Promise<boolean> {
    return this.router.navigate(this.pathTo(storeSlug, categorySlug), { replaceUrl: true });
  }

  /** Stays in the page's section: the phone app has the menu under "/order", too. */
  private pathTo(storeSlug: Slug, categorySlug: Slug): Slug[] {
    return ['/', this.segments[0], storeSlug, 'menu', categorySlug].filter(Boolean);
  }

  private read(leaf: ActivatedRouteSnapshot): MenuParams | null {
    const page = leaf.pathFromRoot.find(({ routeConfig }) => routeConfig === this.route.routeConfig);
    if (!page || segmentsOf(page).join('/') !== this.segments.join('/')) return null;
    return {
      ...Object.assign({}, ...leaf.pathFromRoot.map(({ params }) => params)),
      modal: this.segments.includes('modal'),
      wantsCurbside: leaf.queryParams['mode'] === 'curbside',
      isChoice: this.router.currentNavigation()?.extras.info === this.choice,
    };
  }
}
