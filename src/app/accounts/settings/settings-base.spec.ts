/*
 * Checks which requests a save of the contact options sends under three environment settings, and
 * in which order. A bare page built on `SettingsBase` runs against a headless app with a signed-in
 * guest, and spies record what the actions receive instead of sending it.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { SettingsBase, settingsProviders } from './settings-base';

/**
 * The base class injects its page-scoped collaborators, so the page must provide them itself. The
 * fields below open protected members to the test.
 */
@Component({ template: '', providers: settingsProviders })
class PlainSettings extends SettingsBase {
  readonly options = this.contactOptionsForm;
  readonly saveOptions = () => this.submitContactOptions();
}

describe('Saving the contact options without a loyalty profile', () => {
  let app: HeadlessApp;

  afterEach(() => app.close());

  it.each([
    ['on their own', {}, { updateContactOptions: { optin: true } }],
    [
      'as Salesforce fields of the profile',
      { salesForceProfile: true },
      {
        updateUser: { firstname: 'Ann', zenmur: { emailOptIn: true, smsOptIn: true } },
        updateContactDetails: {},
      },
    ],
    [
      'in the profile of version 5',
      { supportsAPIv5: true },
      { updateUser: { contactnumber: '7735550110', marketing_pn_subscription: true } },
    ],
  ])('sends them %s', async (_, settings, expected) => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular(), provideRouter([])]);
    await app.signIn();
    app.state.authentication!.phone = '7735550110';
    // Set before the page is created, because the contact options form is built differently with
    // `salesForceProfile`.
    Object.assign(environment, settings);
    const sent: Record<string, unknown> = {};
    for (const name of ['updateUser', 'updateContactDetails', 'updateContactOptions'] as const)
      vi.spyOn(app.actions, name).mockImplementation(async (update: unknown) => void (sent[name] = update));
    const fixture = TestBed.createComponent(PlainSettings);
    const page = fixture.componentInstance;
    const isLoaded = () => page.options() && app.state.contactOptions && app.state.contactDetails;
    // The form is built asynchronously, and saving before the stored options and details have
    // arrived would test a half-loaded page.
    await vi.waitFor(() => expect(isLoaded()).toBeTruthy());

    page.options()!.patchValue({ optin: true, marketing_pn_subscription: true });
    await page.saveOptions();

    expect(sent).toMatchObject(expected);
    // `toMatchObject` ignores surplus keys, so this catches an additional request. It also fixes
    // the order, as keys keep the order in which they were recorded: the profile goes before the
    // phone.
    expect(Object.keys(sent)).toEqual(Object.keys(expected));
  });
});
