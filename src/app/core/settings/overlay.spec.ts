// Runs each build's overlay and checks that its values reach the settings object.
describe('the builds', () => {
  // Imported modules are cached; without the reset, the second build would write into the settings
  // the first had already changed.
  beforeEach(() => vi.resetModules());

  it.each([
    ['web', () => import('./overlay.web'), { isMobileApp: false, showComponentFooter: true }],
    ['phone', () => import('./overlay.phone'), { isMobileApp: true, showComponentFooter: false }],
  ])('%s lays its values over the shipped settings', async (_name, build, expected) => {
    await build();
    const { environment } = await import('./environment');
    expect(environment).toMatchObject({ ...expected, pxEnabled: false, vendorName: 'Vellani' });
    expect(environment.apiBaseUrl).toBe(location.origin + '/api');
  });
});
