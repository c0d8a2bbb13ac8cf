import { Directive, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { dismissTop } from './sheets/inject-dismiss';

/** "https://…", "mailto:…", "tel:…" and the like, also inside a longer address. */
const outsideAddress = /^[a-z][a-z\d+.-]*:|^\/\/|:\/\//i;

/**
 * Shows markup from outside. It passes the framework's sanitizer, and its links within the app go through the
 * router, after the dialog that they may stand in is closed.
 */
@Directive({
  selector: '[cmsData]',
  host: { '[innerHTML]': 'cmsData() ?? ""', '(click)': 'follow($event)' },
})
export class CmsDataDirective {
  readonly cmsData = input.required<string | null | undefined>();

  private readonly router = inject(Router);
  private readonly dialogs = inject(ModalController);

  protected async follow(event: MouseEvent): Promise<void> {
    const target = (event.target as Element).closest('a')?.getAttribute('href');
    if (!target || outsideAddress.test(target)) return;
    event.preventDefault();
    const [path, fragment] = target.split('#');
    await dismissTop(this.dialogs);
    const url = this.router.parseUrl(`/${path.replace(/^\/+/, '')}`);
    url.fragment = fragment || null;
    await this.router.navigateByUrl(url);
  }
}
