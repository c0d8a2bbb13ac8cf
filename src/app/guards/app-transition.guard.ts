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
const detourMark = 'proxy';

/** Keeps the phone app's pages in the stack of pages that they belong to. */
@Injectable({ providedIn: 'root' })
export class AppTransitionGuard implements CanActivate {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot) {
    if (!environment.isMobileApp) return true;
    const state = this.router.currentNavigation()?.extras.state ?? {};
    const detour = findDetour(url, this.router.url, Object.values(state).includes(detourMark));
    if (!detour) return true;

    // Ionic resets the direction when this navigation is cancelled, so it is set once the redirect starts.
    const starts = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
    starts.pipe(take(1)).subscribe(() => this.navController.setDirection(detour.direction, true));
    return new RedirectCommand(this.router.parseUrl(detour.url), { state: [detourMark] });
  }
}

interface Detour {
  url: string;
  direction: 'forward' | 'root';
}

/** Where the phone app goes in place of `target`; undefined when it goes to `target` as asked. */
export function findDetour(target: string, current: string, isReplay = false): Detour | undefined {
  // During an order the restaurants' pages open under /order, to stay in the same navigation stack.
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
