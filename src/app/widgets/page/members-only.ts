import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { PageVisit } from './page-visit';

/**
 * Sends a guest away from a page that is for members. Create it in a field of the page, and call `leaveOnSignOut` after
 * `PageVisit.begin`; the watch ends with that visit.
 */
export class MembersOnly {
  private readonly visit = inject(PageVisit);
  private readonly selectors = inject(AppStateSelectors);
  private readonly router = inject(Router);

  leaveOnSignOut(address = '/'): void {
    this.visit.follow(this.selectors.authentication, (guest) => {
      if (!guest) void this.router.navigateByUrl(address);
    });
  }
}
