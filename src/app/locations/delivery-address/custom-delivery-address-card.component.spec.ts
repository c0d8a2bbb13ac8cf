/*
 * Clicks the card's two buttons and records what both outputs emit in one list, so that an extra
 * event from the wrong button would show up as well.
 */
import { TestBed } from '@angular/core/testing';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { CustomDeliveryAddressCardComponent } from './custom-delivery-address-card.component';

it('chooses an address or starts an order there, never both at once', async () => {
  const card = TestBed.createComponent(CustomDeliveryAddressCardComponent);
  const address = new SavedDeliveryAddress({ streetaddress: '2210 W Leland Ave' });
  card.componentRef.setInput('address', address);
  card.componentRef.setInput('selectButtonText', 'Start Order');
  const heard: unknown[] = [];
  card.componentInstance.activeAddressChange.subscribe((chosen) => heard.push(['chosen', chosen]));
  card.componentInstance.activeAddressConfirmed.subscribe((confirmed) => heard.push(['order', confirmed]));
  await card.whenStable();

  // The second button exists because selectButtonText was set above; without a text there would be
  // just the choice.
  const [choice, start]: HTMLButtonElement[] = card.nativeElement.querySelectorAll('button');
  start.click();
  expect(heard).toEqual([['order', address]]);
  choice.click();
  choice.click();
  // The second click takes the choice back, which is reported as undefined.
  expect(heard.slice(1)).toEqual([
    ['chosen', address],
    ['chosen', undefined],
  ]);
});
