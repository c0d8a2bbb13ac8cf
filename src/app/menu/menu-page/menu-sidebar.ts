import { DOCUMENT, Injectable, effect, inject, signal } from '@angular/core';
import { Router, isActive } from '@angular/router';
import { fromEvent } from 'rxjs';
import type { Category } from '../../core/models/menu/category';

/** For layouts that list the categories in a sidebar, which a `.sidebar-toggle-btn` opens on narrow screens. */
@Injectable()
export class MenuSidebar {
  readonly isSidebarMenuActive = signal(false);

  constructor() {
    const clicks = fromEvent(inject(DOCUMENT), 'click');
    effect((onCleanup) => {
      if (!this.isSidebarMenuActive()) return;
      const closing = clicks.subscribe(({ target }) => {
        if (!(target as Element).closest('.sidebar-toggle-btn')) this.isSidebarMenuActive.set(false);
      });
      onCleanup(() => closing.unsubscribe());
    });
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly router = inject(Router);

  /** The slug of the category under the pointer. */
  readonly hoveredCat = signal<string | null>(null);

  toggleSidebarMenu(): void {
    this.isSidebarMenuActive.update((isOpen) => !isOpen);
  }

  isHovered({ slug }: Category): boolean {
    return !!slug && slug === this.hoveredCat();
  }

  /** The classes to append to an entry while its route is the active one or, unless `exact`, leads to that. */
  isActive(commands: unknown[], classes: string | string[], exact = false): string {
    const match = exact ? 'exact' : 'subset';
    const isCurrent = isActive(this.router.createUrlTree(commands), this.router, {
      paths: match,
      queryParams: match,
    });
    return isCurrent() ? ` ${[classes].flat().join(' ')}` : '';
  }
}
