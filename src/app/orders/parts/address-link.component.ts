import { Component, computed, input } from '@angular/core';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';

/** A restaurant or a delivery address. */
export type PostalAddress = Partial<
  Record<'streetaddress' | 'building' | 'city' | 'state' | 'zip' | 'zipcode', string | null>
>;

const join = (separator: string, ...parts: (string | null | undefined)[]) =>
  parts.filter(Boolean).join(separator);

/**
 * An address as a link to the map: `<a [addressOf]="address" [directions]="store.directionsURL"></a>`. What is placed
 * inside, such as an icon, stands before it.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the link is the anchor element itself
  selector: 'a[addressOf]',
  template: '<ng-content />{{ text() }}',
  hostDirectives: [{ directive: OutsideLinkDirective, inputs: ['appOutsideLink: directions'] }],
  host: { '[attr.aria-label]': 'label()' },
})
export class AddressLinkComponent {
  readonly addressOf = input.required<PostalAddress>();

  /** City, state and zip code stay on one line. */
  protected readonly text = computed(() => {
    const { streetaddress, building, city, state, zip, zipcode } = this.addressOf();
    const place = join(' ', join(', ', city, state), zip ?? zipcode).replaceAll(' ', '\u00a0');
    return join(', ', streetaddress, building?.toUpperCase(), place);
  });

  protected readonly label = computed(() => {
    const { streetaddress, city, state, zip, zipcode } = this.addressOf();
    return `${join(' ', streetaddress, join(', ', city, state), zip ?? zipcode)}; Click to open map`;
  });
}
