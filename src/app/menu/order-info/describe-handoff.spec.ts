/*
 * Checks the label and the address line for pickup, delivery and unsupported modes against one
 * store and one delivery address.
 */
import { Basket } from '../../core/models/basket/basket';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { describeHandoff } from './describe-handoff';

describe('The order strip', () => {
  // The empty state shows that a blank part leaves no stray comma in the line.
  const store = new Restaurant({ streetaddress: '1 Main St', city: 'Chicago', state: '', zip: '60614' });
  // The state is filled in here, yet the expected line has no "IL", because describeHandoff
  // doesn't pass it on.
  const deliveryaddress = { streetaddress: '9 Elm St', city: 'Evanston', state: 'IL', zipcode: '60201' };

  it.each([
    ['curbside', 'Common.Labels.curbside_order', '1 Main St, Chicago, 60614'],
    ['drivethru', 'Common.Labels.drive_thru_order', '1 Main St, Chicago, 60614'],
    ['dispatch', 'Common.Labels.delivery_order', '9 Elm St, Evanston, 60201'],
    ['dinein', undefined, undefined],
  ])('describes a %s order', (deliverymode, modeLabel, address) => {
    const handoff = describeHandoff(new Basket({ deliverymode, deliveryaddress }), store);
    expect([handoff?.modeLabel, handoff?.address]).toEqual([modeLabel, address]);
  });
});
