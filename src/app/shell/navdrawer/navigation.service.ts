import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationSkipped, NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, filter } from 'rxjs';

/** Whether the navigation drawer is open. Every navigation closes it, also one to the page that shows already. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly navdrawerIsOpen = new BehaviorSubject(false);
  readonly drawerOpen = this.navdrawerIsOpen.asObservable();

  constructor() {
    // The router also emits events without a navigation, such as while it preloads sections.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart || event instanceof NavigationSkipped),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.toggleNavdrawer(false));
  }

  toggleNavdrawer(open: boolean): void {
    this.navdrawerIsOpen.next(open);
  }
}
