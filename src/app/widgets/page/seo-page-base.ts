import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { SeoService } from '../../device/seo.service';

/** A page that shows its route's title and describes itself by its route's tags. */
@Directive()
export abstract class SeoPageBase {
  protected readonly environment = environment;
  protected readonly seoService = inject(SeoService);
  private readonly route = inject(ActivatedRoute);

  ionViewWillEnter(): void {
    this.seoService.addSeoData(this.route);
  }
}
