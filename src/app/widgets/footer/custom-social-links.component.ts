/*
 * Renders one link for each social network and logs a "share" event when a link announces that it
 * is opening. The network's name ties the parts together: it finds the address, picks the icon,
 * tracks the list item and is the payload of the event.
 */
import { Component, inject } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { EventLog } from '../../analytics/event-log';
import { IconComponent } from '../icon.component';
import { OutsideLinkDirective } from '../outside-link.directive';

/** The brand in the social networks. */
@Component({
  selector: 'app-custom-social-links',
  imports: [IconComponent, OutsideLinkDirective],
  template: `
    <ul class="social">
      @for (link of links; track link.network) {
        <li>
          <a
            [appOutsideLink]="addresses[link.network]"
            [attr.aria-label]="'Link to ' + link.name + ' will open new tab'"
            (opening)="eventLog.keep('share', link.network)"
          >
            <svg [type]="link.network"></svg>
          </a>
        </li>
      }
    </ul>
  `,
})
export class CustomSocialLinksComponent {
  protected readonly eventLog = inject(EventLog);
  protected readonly addresses = environment.links;
  /**
   * `as const` keeps each `network` a literal type instead of a string, so the lookup in
   * `addresses` is checked by name.
   */
  protected readonly links = [
    { network: 'tiktok', name: 'Tiktok' },
    { network: 'facebook', name: 'Facebook' },
    { network: 'instagram', name: 'Instagram' },
    { network: 'twitter', name: 'Twitter' },
    { network: 'youtube', name: 'Youtube' },
  ] as const;
}
