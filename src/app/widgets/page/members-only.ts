import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { from, switchMap } from 'rxjs';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { PageVisit } from './page-visit';

/**
 * Sends a guest away from a page that is for members. Create it in a field of the page, and call one of its methods
 * after `PageVisit.begin`; the watch ends with that visit.
 */
export class MembersOnly {
  private readonly visit = inject(PageVisit);
  private readonly selectors = inject(AppStateSelectors);
  private readonly configLoader = inject(StoreConfigLoader);
  private readonly router = inject(Router);

  leaveOnSignOut(): void {
    this.visit.follow(this.selectors.authentication, (guest) => {
      if (!guest) void this.router.navigateByUrl('/');
    });
  }

  leaveWithoutProfile(): void {
    // The loyalty profile is not kept over a reload, and may arrive after the first view.
    const profiles = from(this.configLoader.refreshed).pipe(switchMap(() => this.selectors.punchhUser));
    this.visit.follow(profiles, (profile) => {
      if (!profile) void this.router.navigateByUrl('/order');
    });
  }
}
