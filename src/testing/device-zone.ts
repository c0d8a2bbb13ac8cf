/** Lets the device of each test in this block stand in another time zone. */
export function setDeviceZone(zone: string) {
  const own = process.env['TZ'];
  beforeEach(() => {
    process.env['TZ'] = zone;
  });
  afterEach(() => {
    if (own === undefined) delete process.env['TZ'];
    else process.env['TZ'] = own;
  });
}
