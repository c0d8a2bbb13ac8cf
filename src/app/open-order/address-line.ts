type AddressParts = Partial<Record<'streetaddress' | 'city' | 'state' | 'zip' | 'zipcode', string | null>>;

/** "12 Main St, Chicago, IL 60614", of a restaurant or a delivery address. Missing parts are left out. */
export function addressLine({ streetaddress, city, state, zip, zipcode }: AddressParts): string {
  const region = [state, zip ?? zipcode].filter(Boolean).join(' ');
  return [streetaddress, city, region].filter(Boolean).join(', ');
}
