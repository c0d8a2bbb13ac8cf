import { Directive, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { SeoService } from '../../device/seo.service';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';

/** A page for guests who are signed out: sign-in and sign-up. The brand page lists `PageVisit` in its `providers`. */
@Directive()
export abstract class SignInPageBase {
  protected readonly environment = environment;
  protected readonly visit = inject(PageVisit);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly seoService = inject(SeoService);
  private readonly store = inject(RootStore);

  /** Each visit has a new form, so that no password stays behind in a hidden page. */
  protected readonly showForm = this.visit.isActive;

  ionViewWillEnter(): void {
    const { authentication, redirect } = this.store.getValue().appState;
    // Left in the history, this page would stop every step back.
    if (authentication) void this.router.navigateByUrl(redirect || '/', { replaceUrl: true });
    this.visit.begin();
    this.seoService.addSeoData(this.route);
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }
}
