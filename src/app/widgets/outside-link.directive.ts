import { Directive, inject, input, output } from '@angular/core';
import { DeviceService } from '../device/device.service';

/** A link to a page outside the app, which opens beside it. */
@Directive({
  selector: 'a[appOutsideLink]',
  host: {
    target: '_blank',
    rel: 'noopener noreferrer',
    '[href]': 'appOutsideLink()',
    '(click)': 'launchBrowser($event)',
  },
})
export class OutsideLinkDirective {
  readonly appOutsideLink = input.required<string>();
  /** Comes before the page opens: on a phone the app then rests. */
  readonly opening = output();

  private readonly deviceService = inject(DeviceService);

  protected launchBrowser(event: Event): void {
    event.preventDefault();
    this.opening.emit();
    this.deviceService.launchBrowser(this.appOutsideLink());
  }
}
