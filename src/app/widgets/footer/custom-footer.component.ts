/*
 * Supplies the footer's template with its visibility, the app store links, the brand's addresses
 * and the year. These are plain fields filled at construction, mostly from the environment, so a
 * later change of a setting doesn't show or hide a footer that exists.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../core/settings/environment';
import { getNow } from '../../core/time/store-time';
import { IconComponent } from '../icon.component';
import { OutsideLinkDirective } from '../outside-link.directive';
import { CustomSocialLinksComponent } from './custom-social-links.component';

/** The foot of the web site's pages. */
@Component({
  selector: 'app-custom-footer',
  templateUrl: './custom-footer.component.html',
  imports: [CustomSocialLinksComponent, IconComponent, OutsideLinkDirective, RouterLink, TranslatePipe],
})
export class CustomFooterComponent {
  /** Leaves room below for pages with controls of their own there. */
  readonly extendedFooter = input(false);

  /**
   * Both settings must agree: with `showGlobalFooter` true and `isMobileApp` true, this is still
   * false.
   */
  protected readonly isShown = environment.showGlobalFooter && !environment.isMobileApp;
  protected readonly stores = [
    { name: 'Google Play', icon: 'google-play', url: environment.androidAppLink },
    { name: 'Apple App Store', icon: 'app-store', url: environment.iosAppLink },
  ];
  protected readonly links = environment.links;
  protected readonly year = getNow().year;
}
