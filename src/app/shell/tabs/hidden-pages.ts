import { type ComponentRef, Injectable, afterRenderEffect, computed, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AppStateSelectors } from '../../state/app/app-state-selectors';

/**
 * Redraws every page when the guest signs out. Ionic keeps hidden pages in the document without redrawing them, so
 * they would hold the guest's name, orders and addresses for the next person at the device.
 */
@Injectable()
export class HiddenPages {
  private readonly pages = new Set<ComponentRef<unknown>>();
  private readonly authentication = toSignal(inject(AppStateSelectors).authentication);
  private readonly isSignedIn = computed(() => !!this.authentication());

  constructor() {
    afterRenderEffect(() => {
      if (!this.isSignedIn()) untracked(() => this.redraw());
    });
  }

  /** To be called with every page that enters. */
  add(page: ComponentRef<unknown>): void {
    if (this.pages.has(page) || page.hostView.destroyed) return;
    this.pages.add(page);
    page.onDestroy(() => this.pages.delete(page));
  }

  private redraw(): void {
    for (const page of this.pages) page.changeDetectorRef.detectChanges();
  }
}
