/*
 * Keeps the settings page in step with the signed-in guest and saves what the guest changes. A
 * visit subscribes to the store: a guest triggers loading, no guest leads to the start page, and
 * arriving contact data refreshes the forms. Saves of the profile read the forms and the store,
 * wait their turn in `SettingsOperations` and report through one of its operations. Which requests
 * carry the contact options depends on the environment's `supportsAPIv5` and `salesForceProfile`.
 * Subclasses must provide `settingsProviders`.
 */
import { Directive, type OnInit, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { IonRefresher } from '@ionic/angular/ion-refresher';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { PasswordChange } from '../../core/models/account/account';
import { ContactDetails, ContactOptions, ContactOptionsUpdate } from '../../core/models/account/contact';
import type { ProfileForm } from '../../core/models/account/profile-form';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { sameGuest } from '../../state/app/same-guest';
import { RootStore } from '../../state/root-state';
import type { ContactOptionsForm } from '../../widgets/forms/contact-options-form';
import { FormService } from '../../widgets/forms/form.service';
import { PhoneFormatter } from '../../widgets/forms/phone-formatter';
import { GuestOrders } from '../../widgets/page/guest-orders';
import { PageVisit } from '../../widgets/page/page-visit';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { DashboardService } from '../dashboard.service';
import { passwordChangeText } from '../password/password-change-text';
import {
  type SaveInputs,
  buildEditedProfile,
  buildSalesforceExtras,
  buildStoredProfile,
} from './forms/profile-updates';
import { type SettingsForm, buildPasswordForm, buildSettingsForm, resetTo } from './forms/settings-form';
import { SavedItems } from './saved-items/saved-items';
import { SettingsOperations } from './settings-operations';
import { SettingsService } from './settings.service';

/** The page-scoped collaborators of `SettingsBase`. */
export const settingsProviders = [PageVisit, SettingsOperations, SavedItems];

/** The account settings: loads the guest's data, holds the three forms and saves them. */
@Directive()
export abstract class SettingsBase extends SeoPageBase implements OnInit {
  protected readonly visit = inject(PageVisit);
  protected readonly operations = inject(SettingsOperations);
  protected readonly savedItems = inject(SavedItems);
  protected readonly store = inject(RootStore);
  protected readonly actions = inject(AppStateActions);
  protected readonly selectors = inject(AppStateSelectors);
  protected readonly router = inject(Router);
  private readonly settingsService = inject(SettingsService);
  private readonly dashboardService = inject(DashboardService);
  private readonly phoneFormatter = inject(PhoneFormatter);

  protected readonly authentication = toSignal(this.selectors.authentication);
  protected readonly contactDetails = toSignal(this.selectors.contactDetails);
  private readonly storedContactOptions = toSignal(this.selectors.contactOptions);
  protected readonly contactOptions = computed(() => this.storedContactOptions() ?? new ContactOptions());
  /**
   * The phone of the contact details wins over that of the session. An empty string there counts
   * as a value and doesn't fall back.
   */
  protected readonly userPhone = computed(
    () => this.contactDetails()?.contactdetails ?? this.authentication()?.phone,
  );

  protected readonly settingsForm = signal<SettingsForm | null>(null);
  protected readonly contactOptionsForm = signal<ContactOptionsForm | null>(null);
  protected readonly passwordForm = buildPasswordForm();
  protected readonly settingsEditMode = signal(false);

  ngOnInit(): void {
    // Ionic can keep a page alive and show it again without a new `ngOnInit`, so both this hook
    // and `ionViewWillEnter` try to begin the visit. The result of `begin` decides which of them
    // subscribes.
    if (this.visit.begin()) this.setSubscriptions();
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    if (this.visit.begin()) this.setSubscriptions();
  }

  ionViewDidLeave(): void {
    this.visit.end();
  }

  /** Every visit starts afresh: the page may come back for another guest. */
  protected setSubscriptions(): void {
    this.operations.clearOutcomes();
    this.passwordForm.reset();
    // Replaces a form that may still be dirty from the previous visit; `refreshSettingsForm` would
    // otherwise refuse to fill in the current guest's data.
    this.closeEditForm();
    // Comes before the guest is followed, since following can lead to `load`, and the addresses
    // need their subscription to be shown.
    this.savedItems.beginVisit();
    this.visit.follow(this.selectors.authentication, (guest) =>
      guest ? this.load() : this.routeUserOnLogout(),
    );
    this.visit.follow(this.selectors.contactDetails, () => this.refreshSettingsForm());
    this.visit.follow(this.selectors.contactOptions, () => void this.showContactOptions());
  }

  protected createSettingsForm(): SettingsForm {
    return buildSettingsForm(this.authentication(), this.phoneFormatter.format(this.userPhone()));
  }

  protected async createContactOptionsForm(): Promise<ContactOptionsForm> {
    return this.settingsService.createContactOptionsForm(this.authentication(), this.contactOptions());
  }

  /** Rebuilds the form from the store, unless that would wipe what the guest has typed. */
  protected refreshSettingsForm(): void {
    const form = this.settingsForm();
    // Also holds when new contact details arrive during editing: the typed text stays until the
    // form is saved or closed.
    if (form?.dirty) return;
    const stored = this.createSettingsForm();
    // An open form keeps its controls: until the next redraw, a keystroke would still go to the old ones.
    if (form && this.settingsEditMode()) resetTo(form, stored);
    else this.settingsForm.set(stored);
  }

  protected closeEditForm(): void {
    this.settingsEditMode.set(false);
    // A new form from the store discards unsaved input, so closing doubles as cancelling.
    this.settingsForm.set(this.createSettingsForm());
  }

  protected toggleSettingsEditMode(): void {
    if (this.settingsEditMode()) this.closeEditForm();
    else this.settingsEditMode.set(true);
  }

  private async showContactOptions(): Promise<void> {
    // Builds the form for the first options that arrive. Later ones are patched into the same
    // form, which keeps its controls bound in the template.
    if (!this.contactOptionsForm()) this.contactOptionsForm.set(await this.createContactOptionsForm());
    else this.adoptStoredOptions();
  }

  /** Reads the store itself, since a save may outlive the page and its signals. */
  protected adoptStoredOptions(): void {
    const { contactOptions, authentication: guest } = this.store.getValue().appState;
    const { optin, emailreceipts, sms_opt_in } = contactOptions ?? new ContactOptions();
    this.contactOptionsForm()?.patchValue(
      environment.supportsAPIv5
        ? { optin, emailreceipts: guest?.emailOptIn, sms_opt_in: guest?.smsOptin }
        : { optin, emailreceipts, sms_opt_in },
    );
  }

  protected onPhoneChange(text: string): void {
    const formatted = this.phoneFormatter.format(text) ?? null;
    // Writing only a changed text ends the cycle: setting the formatted number may report a change
    // again, but that text already equals its formatted form. Where the formatter returns
    // undefined, the control is set to null.
    if (formatted !== text) this.settingsForm()?.controls.contactdetails.setValue(formatted);
  }

  protected reformatBday(keyUp: KeyboardEvent): void {
    const form = this.settingsForm();
    if (form) this.dashboardService.reformatBday(keyUp, form);
  }

  protected isValidForm(): boolean {
    // A form that doesn't exist yet counts as invalid, which keeps `submit` from sending an empty
    // profile.
    return !!this.settingsForm()?.valid;
  }

  protected getUpdateUser(): ProfileForm {
    return buildEditedProfile(this.saveInputs());
  }

  protected getUpdateContactOptionsUser(): ProfileForm {
    // Passes the phone from the store, formatted, so that saving the contact options doesn't
    // depend on the phone typed into the settings form.
    return buildStoredProfile(this.saveInputs(), this.phoneFormatter.format(this.userPhone()));
  }

  protected async submit(event?: Event, { forContactOptions = false } = {}): Promise<void> {
    event?.preventDefault();
    // The validity of the settings form is required for the contact options as well, when they
    // travel in the profile. A second press during a save is ignored, not queued.
    if (!this.isValidForm() || this.operations.isSaving()) return;
    // `saveProfile` is called when its turn comes, so it reads the forms then and not at the press
    // of the button.
    await this.operations.saveInTurn(() => this.saveProfile({ forContactOptions }));
  }

  /** Resolves true when both the profile and the phone are saved. */
  protected async saveProfile({ forContactOptions = false } = {}): Promise<boolean> {
    const { supportsAPIv5, salesForceProfile } = environment;
    // Contact options on their own use the stored profile. With `supportsAPIv5` they are part of
    // the edited one, so `getUpdateUser` serves both cases.
    const profile =
      forContactOptions && !supportsAPIv5 ? this.getUpdateContactOptionsUser() : this.getUpdateUser();
    if (salesForceProfile) profile.zenmur = buildSalesforceExtras(this.saveInputs());
    // Decides where the outcome appears. For example, Salesforce with `forContactOptions` reports
    // under the contact options, while a save with `supportsAPIv5` alone reports as a saved
    // profile.
    const operation =
      salesForceProfile && forContactOptions ? this.operations.contactOptions : this.operations.profile;
    const isSaved = await operation.run(() => this.sendProfile(profile, { withPhone: !supportsAPIv5 }));
    // The fresh form is no longer dirty, so later changes in the store reach it again. After
    // saving contact options the form is kept, as it may hold edits that weren't part of the save.
    if (isSaved && !forContactOptions) this.settingsForm.set(this.createSettingsForm());
    return isSaved;
  }

  protected async sendProfile(profile: ProfileForm, { withPhone }: { withPhone: boolean }): Promise<void> {
    // Must be taken before the first wait. If another guest has signed in by the time the profile
    // is stored, the phone of the former one is not sent to the new session.
    const isSameGuest = sameGuest(this.store);
    await this.actions.updateUser(profile);
    if (!withPhone || !isSameGuest()) return;
    // Runs after the profile has succeeded; a failure here fails the whole operation although the
    // profile is already stored.
    await this.actions.updateContactDetails(new ContactDetails({ contactdetails: profile.contactnumber }));
  }

  protected sendContactOptions(): Promise<void> {
    return this.actions.updateContactOptions(new ContactOptionsUpdate(this.contactOptionsForm()?.value));
  }

  protected saveInputs(): SaveInputs {
    return {
      settings: this.settingsForm()?.getRawValue() ?? {},
      options: this.contactOptionsForm()?.value ?? {},
      state: this.store.getValue().appState,
    };
  }

  private load(): void {
    this.savedItems.load();
    // The actions record their failures, and end a session that the backend refuses.
    void Promise.allSettled([this.actions.getContactOptions(), this.actions.getContactDetails()]);
    // Fills in the new guest without waiting for the requests; their answers refresh the forms
    // through the subscriptions.
    this.refreshSettingsForm();
  }

  private routeUserOnLogout(): void {
    void this.router.navigateByUrl('/');
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly deviceService = inject(DeviceService);
  private readonly orders = inject(GuestOrders);
  private readonly formService = inject(FormService);
  private readonly translate = inject(TranslateService);

  protected async submitContactOptions(event?: Event): Promise<void> {
    event?.preventDefault();
    const { supportsAPIv5, salesForceProfile } = environment;
    if (salesForceProfile || supportsAPIv5)
      await this.submit(undefined, { forContactOptions: !supportsAPIv5 });
    else await this.operations.contactOptions.run(() => this.sendContactOptions());
  }

  protected async submitPassword(event?: Event): Promise<void> {
    event?.preventDefault();
    // An invalid form ends here, before any request.
    if (this.passwordForm.invalid) return this.formService.dirtyForm(this.passwordForm);
    if (this.operations.password.isBusy()) return;
    const isChanged = await this.operations.password.run(
      () => this.actions.updatePassword(new PasswordChange(this.passwordForm.value)),
      (failure) => this.handleUpdatePasswordErr(failure),
    );
    // After a failure the fields keep their content, so the guest can correct it.
    if (isChanged) this.passwordForm.reset();
  }

  protected handleOnLogout(): Promise<void> {
    return this.dashboardService.handleOnLogout();
  }

  protected async doRefresh(refresher: IonRefresher): Promise<void> {
    await this.orders.refresh();
    // Waits for the orders first, so the refresh indicator stays visible while they load.
    await refresher.complete();
  }

  protected openBrowser(address: string): void {
    this.deviceService.launchBrowser(address);
  }

  protected openEmail(mailLink = environment.links.guestRelations): Promise<void> {
    return this.settingsService.openEmail(mailLink);
  }

  /** The ordering backend words a wrong current password as a wrong "email" or password. */
  private handleUpdatePasswordErr(failure: unknown): string {
    const translate = (key: string): string => this.translate.instant(key);
    // The search is case-sensitive. "Invalid email or password" gives the text about the current
    // password; a failure without a message goes on to `passwordChangeText`.
    return extractErrorMessage(failure)?.includes('email')
      ? translate('Error.password.current_password_invalid')
      : passwordChangeText(failure, translate);
  }
}
