import { inject, Injectable } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type CanActivate,
  NavigationStart,
  RedirectCommand,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, take } from 'rxjs';
import { environment } from '../core/settings/environment';

/** Marks a navigation that already took its detour. */
const mark = 'proxy';

/** Keeps the phone app's pages in the stack of pages that they belong to. */
@Injectable({ providedIn: 'root' })
export class AppTransitionGuard implements CanActivate {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot) {
    if (!environment.isMobileApp) return true;
    const state = this.router.currentNavigation()?.extras.state ?? {};
    const detour = findDetour(url, this.router.url, Object.values(state).includes(mark));
    if (!detour) return true;

    // The navigation that ends here takes its direction with it, so the next one gets its own.
    const starts = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
    starts.pipe(take(1)).subscribe(() => this.navController.setDirection(detour.direction, true));
    return new RedirectCommand(this.router.parseUrl(detour.url), { state: [mark] });
  }
}

interface Detour {
  url: string;
  direction: 'forward' | 'root';
}

/** Where the phone app goes in place of `target`; undefined when that is the way. */
export function findDetour(target: string, current: string, isReplay = false): Detour | undefined {
  // Whoever is ordering stays in the order section, which has all pages of the restaurants too.
  if (!isReplay && target.startsWith('/location') && current.includes('order')) {
    return { url: target.replace('location', 'order'), direction: 'forward' };
  }
  if (!isReplay && target.includes('my-bag') && current.includes('menu')) {
    // A step back would drop the menu from the stack, and the phone's back button would then leave the app.
    return { url: target, direction: 'forward' };
  }
  const [, page] = /^\/order(\/(?:recents|favorites|rewards)(?:\?.*)?)$/.exec(target) ?? [];
  return page ? { url: `/home${page}`, direction: 'root' } : undefined;
}
