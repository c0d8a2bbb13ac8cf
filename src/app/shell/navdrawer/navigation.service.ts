import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { BehaviorSubject } from 'rxjs';

/** Whether the navigation drawer is open. Every navigation closes it. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly navdrawerIsOpen = new BehaviorSubject(false);
  readonly drawerOpen = this.navdrawerIsOpen.asObservable();

  constructor() {
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe(() => this.toggleNavdrawer(false));
  }

  toggleNavdrawer(open: boolean): void {
    this.navdrawerIsOpen.next(open);
  }
}
