/*
 * Runs the settings page against the backend of HeadlessApp. Each test signs a guest in, prepares
 * the faults it needs, creates the page and acts on its DOM; the result is read from the notice,
 * the app state or the backend itself. Requests are held, refused, cut off or robbed of their
 * answers by pattern, which fixes the order of events instead of leaving it to timing.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { installFakePlugins } from '../../../testing/fake-plugins';
import { HeadlessApp } from '../../../testing/headless-app';
import { ProfileForm } from '../../core/models/account/profile-form';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import { CustomSettingsComponent } from './custom-settings.component';

describe('The settings page', () => {
  let app: HeadlessApp;
  let page: ComponentFixture<CustomSettingsComponent>;

  // The type leaves out null, yet a selector without a match gives null. Tests for absence rely on
  // that.
  const find = <T extends HTMLElement = HTMLInputElement>(selector: string): T =>
    page.nativeElement.querySelector(selector);
  const text = (): string => page.nativeElement.textContent;
  const emailBox = () => find('[type=checkbox]');
  // The push box sits in the label that directly follows another label; the e-mail box is simply
  // the first checkbox on the page.
  const pushBox = () => find('label + label [type=checkbox]');
  const updateButton = () => find<HTMLButtonElement>('[type=submit]');
  const sent = (pattern: RegExp) => app.backend.sent.filter((call) => pattern.test(call));
  // A save is over when the notice reads `banner` and nothing is busy. One poll checks both, so a
  // notice that stands while a request still runs doesn't count.
  const settled = async (banner = 'Your profile has been updated') => {
    await page.whenStable();
    await vi.waitFor(() =>
      expect([find('app-form-notice')?.textContent?.trim(), find('.is-busy')]).toEqual([banner, null]),
    );
    await page.whenStable();
  };
  // Asks the backend directly, past the app's state, to prove what was stored and not just what
  // the page believes.
  const readBackend = async (list: string) =>
    (await fetch(`${environment.apiBaseUrl}/users/${app.state.authentication!.authtoken}/${list}`)).json();

  // The part before the plus picks the guest, and the tests depend on the difference: ann has a
  // phone, dana has none but has three addresses. The random part keeps the accounts of the tests
  // apart.
  const signIn = (name: string) =>
    app.signIn({ email: `${name}+${crypto.randomUUID()}@vellani.example`, password: 'Welcome1!' });
  const changeProfile = (changes: object) => app.actions.updateUser(new ProfileForm(new PunchhUser(changes)));

  // "Ending in" belongs to a saved card, so the page counts as open once the payment methods are
  // read. Other reads may still be under way.
  async function open() {
    page = TestBed.createComponent(CustomSettingsComponent);
    await vi.waitFor(() => expect(text()).toContain('Ending in'));
  }

  // Opens the edit form if its button is there, then sets the value and sends the event that
  // Angular's forms listen to. The class ng-dirty shows that the control has taken the value in.
  async function type(selector: string, value: string) {
    find('[aria-label="Edit Contact Information"]')?.click();
    await vi.waitFor(() => expect(find(selector)).toBeTruthy());
    find(selector).value = value;
    find(selector).dispatchEvent(new Event('input', { bubbles: true }));
    await vi.waitFor(() => expect(find(selector).classList).toContain('ng-dirty'));
  }

  beforeEach(() => {
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([{ path: '**', children: [] }]),
    ]);
    // The tests share this object and one of them turns the value on, so each starts from false.
    environment.isMobileApp = false;
  });
  afterEach(() => app.close());

  it('reads the contact options before it saves them', async () => {
    await signIn('dana');
    // The page's first read fails, so the click comes while the options are unknown. The save has
    // to read them first, or it could overwrite `optin` when only `emailreceipts` was changed.
    app.backend.disconnect(/GET .*contactoptions/);
    await open();
    app.backend.recover();
    emailBox().click();
    await settled();
    expect(await readBackend('contactoptions')).toMatchObject({ emailreceipts: 'false', optin: 'true' });
  });

  it('keeps the contact options when the guest leaves before they are read', async () => {
    await signIn('dana');
    const release = app.backend.hold(/GET .*contactoptions/);
    await open();
    emailBox().click();
    await vi.waitFor(() => expect(sent(/punchhv2\/update/)).toHaveLength(1));
    // The read is still held here, so the spy is in place before the options can be saved. Once
    // the page is destroyed there is no notice to wait for, and the spy is what tells when the
    // save is done.
    const saves = vi.spyOn(app.actions, 'updateContactOptions');
    page.destroy();
    release();
    await vi.waitFor(() => expect(saves).toHaveResolved());
    expect(await readBackend('contactoptions')).toMatchObject({ emailreceipts: 'false', optin: 'true' });
  });

  it('saves an opt-out while the edit form is invalid, with the stored name', async () => {
    await signIn('ann');
    await open();
    // An empty first name makes the edit form invalid. The opt-out must still go out, with "Ann"
    // from the store, and the field must stay as the guest left it.
    await type('#firstname', '');
    emailBox().click();
    await settled();
    expect(app.state.punchhUser).toMatchObject({
      marketing_email_subscription: false,
      first_name: 'Ann',
      phone: '7735550110',
    });
    expect(find('#firstname').value).toBe('');
  });

  it('saves a box that is changed while the last save is under way', async () => {
    await signIn('ann');
    await open();
    // The second click falls while the first update is held. It must lead to a second request and
    // not be dropped like a double press.
    const release = app.backend.hold(/punchhv2\/update/);
    emailBox().click();
    await vi.waitFor(() => expect(sent(/punchhv2\/update/)).toHaveLength(1));
    pushBox().click();
    release();
    await vi.waitFor(() => expect(sent(/punchhv2\/update/)).toHaveLength(2));
    await settled();
    expect(app.state.punchhUser).toMatchObject({
      marketing_email_subscription: false,
      marketing_pn_subscription: true,
    });
    expect([emailBox().checked, pushBox().checked]).toEqual([false, true]);
  });

  it('shows a box as saved when only a later step of the save failed', async () => {
    await signIn('ann');
    await open();
    // This step follows the update of the profile, so the backend already has the opt-out when it
    // fails. The box shows what was stored, though the notice reports the failure.
    app.backend.refuse(/getorcreate/, 'Try later');
    emailBox().click();
    await settled('Try later');
    expect(emailBox().checked).toBe(false);
  });

  it('lets the guest try again when the profile was saved but the phone was not', async () => {
    await signIn('ann');
    await open();
    // The profile is saved and only the phone's own request fails. The form must still count as
    // changed, or the update button would be disabled with the phone unsaved.
    app.backend.refuse(/PUT .*contactdetails/, 'No such phone');
    await type('#contactdetails', '3125550148');
    updateButton().click();
    await settled('No such phone');
    expect(find('#contactdetails').value).toBe('(312) 555 0148');
    expect(updateButton().disabled).toBe(false);
  });

  it('counts a removal as done when only its answer was lost', async () => {
    await signIn('dana');
    await open();
    vi.spyOn(TestBed.inject(Alerts), 'confirm').mockResolvedValue(true);
    // The backend removes the card but its answer never arrives, so the request looks like a
    // failure. The page must find the card gone and show no error.
    app.backend.loseAnswers(/DELETE .*billingaccounts/);
    find('[aria-label^="Remove Gift Card"]').click();
    await vi.waitFor(() => expect([text().includes('Gift Card'), find('.is-busy')]).toEqual([false, null]));
    expect(find('app-form-notice')).toBeNull();
  });

  // Each row cuts off one read as the page opens. The retry must appear in the section with that
  // title, and the entry proves that the second read arrived there.
  it.each([
    ['Saved Addresses', /GET .*userdeliveryaddresses/, '612 W Wellington'],
    ['Payment Methods', /GET .*billingaccounts/, 'Ending in'],
    ['Favorite Location', /GET .*byref/, '3140 N Broadway'],
  ])('says that it could not read the %s, and reads them again', async (title, request, entry) => {
    await signIn('ann');
    app.backend.disconnect(request);
    page = TestBed.createComponent(CustomSettingsComponent);
    const retry = await vi.waitUntil(() => find('app-retry-notice button'));
    const section = retry.closest('section')!;
    expect(section.textContent).toContain(title);

    app.backend.recover();
    retry.focus();
    retry.click();
    await vi.waitFor(() => expect(section.textContent).toContain(entry));
    // The retry button goes away with its notice. Without a new place the focus would fall back to
    // the body of the document.
    expect(document.activeElement).toBe(section);
  });

  it('leaves the guest where they have gone during a slow sign-out', async () => {
    await signIn('ann');
    await open();
    vi.spyOn(TestBed.inject(Alerts), 'confirm').mockResolvedValue(true);
    const router = TestBed.inject(Router);
    // The page goes to /order while the sign-out is still held. The guest then moves on to the
    // login page, and the late answer must not take them away from it.
    const release = app.backend.hold(/DELETE/);
    find('.settings__end app-button + app-button button').click();
    await vi.waitFor(() => expect(router.url).toBe('/order'));
    await router.navigateByUrl('/account/login');
    release();
    await vi.waitFor(() => expect(app.state.logout).toBe(true));
    expect(router.url).toBe('/account/login');
  });

  it('saves a first birthday, and no contact details without a phone', async () => {
    await signIn('dana');
    await open();
    await type('#settings-birthday', '03/08/1990');
    updateButton().click();
    await settled();
    // Typed month first and stored year first: 03/08/1990 becomes 1990-03-08.
    expect(app.state.punchhUser?.birthday).toBe('1990-03-08');
    // With no number in the profile, saveProfile passes `withPhone` as false, so the request for
    // the phone is left out.
    expect(sent(/PUT .*contactdetails/)).toEqual([]);
  });

  it('keeps a first keystroke that comes together with an update from the backend', async () => {
    await signIn('ann');
    await open();
    find('[aria-label="Edit Contact Information"]').click();
    await vi.waitFor(() => expect(find('#lastname')).toBeTruthy());
    // The new user object makes the page refresh its form, and the keystroke follows before
    // anything is awaited. The refresh must not write the stored name over "Lee".
    TestBed.inject(RootStore).dispatch('PUNCHH_USER', new PunchhUser({ ...app.state.punchhUser }));
    find('#lastname').value = 'Lee';
    find('#lastname').dispatchEvent(new Event('input', { bubbles: true }));
    await page.whenStable();
    expect(find('#lastname').value).toBe('Lee');
  });

  it('leaves an unusual stored phone and zip code as they are', async () => {
    await signIn('ann');
    const unusual = { phone: '7731550110' };
    await changeProfile(unusual);
    // The zip code goes into the store alone, not to the backend. The guest edits neither this nor
    // the phone, so neither may keep a change of the last name from being saved.
    TestBed.inject(RootStore).dispatch(
      'PUNCHH_USER',
      new PunchhUser({ ...app.state.punchhUser, zip_code: '60657-1234' }),
    );
    await open();
    await type('#lastname', 'Lee');
    updateButton().click();
    await settled();
    expect(app.state.punchhUser).toMatchObject({ ...unusual, last_name: 'Lee' });
  });

  // The three addresses share a street, two in Chicago and one in Evanston, and the page shows
  // that street once in either case. With deletion on, one of the Chicago pair is also removed, so
  // two stay and one DELETE is sent; with it off, three stay and none is sent.
  it.each([
    [true, ['Chicago', 'Evanston']],
    [false, ['Chicago', 'Chicago', 'Evanston']],
  ])('shows one of three addresses with one street; with deletion %s, %j stay', async (isOn, cities) => {
    environment.autoDeleteDuplicateAddresses = isOn;
    await signIn('dana');
    await open();
    await vi.waitFor(() => expect(app.state.addresses?.map(({ city }) => city)).toEqual(cities));
    await vi.waitFor(() => expect(text().match(/Merchandise/g)).toHaveLength(1));
    expect(sent(/DELETE/)).toHaveLength(Number(isOn));
  });

  // The numbers come as one text with commas. In "nowhere," plus the guest's own number the last
  // entry decides; "nowhere" alone matches nothing, and the first favourite takes its place. Both
  // ways lead to the same restaurant.
  it.each([
    ['the last of several store numbers', (own: string) => `nowhere,${own}`],
    ['the first favourite restaurant when the number is unknown', () => 'nowhere'],
  ])('shows %s', async (_, numbers) => {
    await signIn('ann');
    await changeProfile({ favourite_location_ids: numbers(app.state.punchhUser!.favourite_store_numbers!) });
    await open();
    await vi.waitFor(() => expect(text()).toContain('3140 N Broadway'));
  });

  // Two values are kept apart: the setting of the device follows the phone's answer, while the
  // wish in the profile is saved as true even when the phone says no.
  it.each([
    ['granted', true],
    ['denied', false],
  ] as const)('saves the wish for pushes when the phone answers "%s"', async (receive, isEnabled) => {
    const requestPermissions = vi.fn(async () => ({ receive }));
    installFakePlugins({
      PushNotifications: { checkPermissions: async () => ({ receive: 'prompt' }), requestPermissions },
    });
    await signIn('ann');
    await open();
    // Turned on only now, so the page has opened as in a browser and the click is what asks for
    // the permission.
    environment.isMobileApp = true;
    pushBox().click();
    await settled();
    expect(requestPermissions).toHaveBeenCalledOnce();
    expect(app.state.mobileAppSettings?.enablePushNotifications).toBe(isEnabled);
    expect(app.state.punchhUser?.marketing_pn_subscription).toBe(true);
  });

  it('keeps a member who starts offline, and shows the profile once it can be read', async () => {
    await signIn('ann');
    app.restart();
    app.backend.disconnect();
    // The load is not awaited, so the page is created while it runs. Being offline must not count
    // as being signed out: Log Out stays on offer and the address stays "/".
    void TestBed.inject(StoreConfigLoader).load();
    page = TestBed.createComponent(CustomSettingsComponent);
    await vi.waitFor(() => expect(text()).toContain('We couldn’t load your profile'));
    expect(find('.settings__end:not([hidden])')?.textContent).toContain('Log Out');
    expect(TestBed.inject(Router).url).toBe('/');

    app.backend.recover();
    find('app-retry-notice button').click();
    await vi.waitFor(() => expect(text()).toContain('Ann Moreno'));
    expect(emailBox().checked).toBe(true);
  });

  it('shows a name that was changed elsewhere, and leaves the next such change alone', async () => {
    // Writes to the backend with the guest's token but past the app, so the store keeps the old
    // name until it reads the profile again.
    const renameElsewhere = (first_name: string) =>
      fetch(`${environment.apiBaseUrl}/punchhv2/update`, {
        method: 'PUT',
        headers: { Authorization: `Bearer ${app.state.authenticationOauth!.access_token}` },
        body: JSON.stringify({ user: { first_name } }),
      });
    await signIn('ann');
    await renameElsewhere('Anna');
    await app.actions.getPunchhUser();
    await open();
    expect(text()).toContain('Anna Moreno');

    // The store still holds "Anna" when the box is saved. The save must not send that name back,
    // or "Annika" would be lost.
    await renameElsewhere('Annika');
    emailBox().click();
    await settled();
    expect(text()).toContain('Annika Moreno');
  });
});
