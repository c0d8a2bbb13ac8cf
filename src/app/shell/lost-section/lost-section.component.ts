import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CustomMarkComponent } from '../../widgets/custom-mark.component';
import { SeoPageBase } from '../../widgets/page/seo-page-base';

/**
 * Stands in for a section whose files didn't arrive: the connection broke, or a new release has replaced them. The
 * browser asks for such files again only in a fresh page.
 */
@Component({
  selector: 'app-lost-section',
  templateUrl: './lost-section.component.html',
  imports: [ButtonComponent, CustomMarkComponent, TranslatePipe],
})
export class LostSectionComponent extends SeoPageBase {
  protected readonly isTrying = signal(false);

  constructor() {
    super();
    // Reloads by itself, but not again right after a reload, which would be a loop: then it waits for the guest. Files can
    // take longer than a minute to fail, so the reloaded page's first section always waits.
    const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    const isFirst = !inject(Router).lastSuccessfulNavigation();
    const isJustReloaded = visit?.type === 'reload' && (isFirst || performance.now() < 60_000);
    if (!isJustReloaded) void this.reloadPage();
  }

  protected async reloadPage(): Promise<void> {
    this.isTrying.set(true);
    try {
      // Checks the connection first: offline, a reload would show the browser's own error page.
      await fetch(location.href, { method: 'HEAD', cache: 'no-store' });
      location.reload();
    } catch {
      this.isTrying.set(false);
    }
  }
}
