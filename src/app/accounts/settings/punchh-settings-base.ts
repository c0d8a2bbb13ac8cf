import { Directive, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import type { IonRefresher } from '@ionic/angular/ion-refresher';
import type { ProfileForm } from '../../core/models/account/profile-form';
import { PermissionState } from '../../core/models/enums';
import type { PunchhUser } from '../../core/models/loyalty/loyalty';
import { MobileAppSettings } from '../../core/models/mobile-app-settings';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { PushNotificationService } from '../../device/push-notification.service';
import { PunchhService } from '../../loyalty/punchh.service';
import { sameGuest } from '../../state/app/same-guest';
import { Alerts } from '../../widgets/alerts/alerts';
import type { ContactOptionsForm } from '../../widgets/forms/contact-options-form';
import { monthDayValidator } from '../../widgets/forms/month-day-validator';
import { exactLength } from '../forms/account-validators';
import { toShownBirthday, toStoredBirthday } from '../forms/birthday';
import { phoneDigits } from '../forms/phone-number';
import { type SettingsForm, changedValues } from './forms/settings-form';
import { SettingsBase } from './settings-base';

type Subscriptions = Pick<PunchhUser, 'marketing_email_subscription' | 'marketing_pn_subscription'>;

/** The settings of a guest with a loyalty profile, which holds names, phone, zip code, birthday and two subscriptions. */
@Directive()
export abstract class PunchhSettingsBase extends SettingsBase {
  private readonly punchhService = inject(PunchhService);
  private readonly pushNotificationService = inject(PushNotificationService);

  protected readonly punchhUser = toSignal(this.selectors.punchhUser);
  protected override readonly userPhone = computed(
    () => this.punchhUser()?.phone || this.contactDetails()?.contactdetails,
  );
  protected readonly userZip = computed(() => this.punchhUser()?.zip_code ?? null);
  protected readonly userBday = computed(() => toShownBirthday(this.punchhUser()?.birthday));

  constructor() {
    super();
    // The boxes show what is saved, except while a save is under way or waiting: so a failed one is taken back.
    effect(() => {
      const user = this.punchhUser();
      const form = this.contactOptionsForm();
      if (this.operations.isSaving()) return;
      untracked(() => {
        form?.patchValue({
          marketing_email_subscription: user?.marketing_email_subscription ?? null,
          marketing_pn_subscription: user?.marketing_pn_subscription ?? null,
        });
        form?.markAsPristine();
      });
    });
  }

  protected override setSubscriptions(): void {
    super.setSubscriptions();
    this.returnPunchhUserSubscription();
  }

  protected returnPunchhUserSubscription(): void {
    this.visit.follow(this.selectors.punchhUser, (user) => {
      this.refreshSettingsForm();
      if (user) void this.handlePushServices();
    });
  }

  protected override createSettingsForm(): SettingsForm {
    const form = super.createSettingsForm();
    const user = this.punchhUser();
    // The guest's record at the ordering backend is not read again after a start, and may have a former name.
    if (user) form.patchValue({ firstname: user.first_name, lastname: user.last_name });
    const birthdayValidators = [...exactLength(environment.sessionm ? 5 : 10), monthDayValidator];
    form.addControl('zip', new FormControl(this.userZip(), exactLength(5)));
    form.addControl('birthday', new FormControl(this.userBday(), birthdayValidators));
    return form;
  }

  protected override createContactOptionsForm(): Promise<ContactOptionsForm> {
    return this.punchhService.createContactOptionsForm(this.authentication(), this.contactOptions());
  }

  /** Only what the guest has changed: the rest may have been changed elsewhere since it was read. */
  protected override getUpdateUser(): ProfileForm {
    const { firstname, lastname, contactdetails, birthday } = changedValues(this.settingsForm());
    return this.punchhService.updateUser({
      first_name: firstname,
      last_name: lastname,
      phone: contactdetails === undefined ? undefined : phoneDigits(contactdetails),
      birthday: toStoredBirthday(birthday),
      ...this.changedSubscriptions(),
    });
  }

  /** The subscriptions go to the loyalty profile, the other options to the ordering account. */
  protected override async submitContactOptions(event?: Event): Promise<void> {
    event?.preventDefault();
    void this.handlePushServices();
    if (environment.salesForceProfile) return this.submit(undefined, { forContactOptions: true });
    await this.operations.saveInTurn(async () => {
      const [isProfileSaved] = await Promise.all([
        this.isValidForm() ? this.saveProfile() : this.saveSubscriptions(),
        this.operations.contactOptions.run(() => this.sendContactOptions()),
      ]);
      return isProfileSaved;
    });
  }

  /** Until the stored options have come, the form holds defaults, which would overwrite them. */
  protected override async sendContactOptions(): Promise<void> {
    const isSameGuest = sameGuest(this.store);
    if (!this.store.getValue().appState.contactOptions) await this.actions.getContactOptions();
    if (!isSameGuest()) return;
    // The form follows the store only during a visit, and the guest may have left meanwhile.
    this.adoptStoredOptions();
    await super.sendContactOptions();
  }

  /** Asks for the phone's permission when the guest wants pushes that the app may not send yet. */
  protected async handlePushServices(): Promise<void> {
    const appSettings = () => this.store.getValue().appState.mobileAppSettings;
    const wantsPushes = this.contactOptionsForm()?.value.marketing_pn_subscription;
    if (!environment.isMobileApp || !wantsPushes || appSettings()?.enablePushNotifications) return;
    // A phone that can't be asked has not granted it; the preference is saved either way.
    const answer = await this.pushNotificationService.requestPushPermissions().catch(() => undefined);
    const enablePushNotifications = answer === PermissionState.granted;
    this.actions.setMobileAppSettings(new MobileAppSettings({ ...appSettings(), enablePushNotifications }));
  }

  protected override async doRefresh(refresher: IonRefresher): Promise<void> {
    this.punchhService.doRefresh();
    await refresher.complete();
  }

  /** Keeps a change of the boxes from being lost while the edit form holds something that can't be saved. */
  private saveSubscriptions(): Promise<boolean> {
    const profile = this.punchhService.updateUser(this.changedSubscriptions());
    return this.operations.profile.run(() => this.actions.updateUser(profile));
  }

  /** The other contact options have no field on the page, so they never count as changed. */
  private changedSubscriptions() {
    return changedValues(this.contactOptionsForm()) as Subscriptions;
  }

  // The platform's interface: nothing in this app uses what follows.

  protected readonly alerts = inject(Alerts);
  protected readonly userAnneversary = computed(() => this.punchhUser()?.anniversary ?? null);

  protected async removeLocation(store: Restaurant): Promise<void> {
    if (await this.deleteFavoriteModal({ confirm: true }))
      await this.savedItems.deleteFavoriteLocation(store);
  }

  /** Asks whether to delete a favourite or, without `confirm`, says that the last one must stay. */
  protected async deleteFavoriteModal({ confirm }: { confirm: boolean }): Promise<boolean> {
    const button = 'Common.Labels.Ok';
    if (confirm) {
      return this.alerts.confirm({
        title: 'Alert_Action.delete_fav_alert.title',
        description: 'Alert_Action.delete_fav_alert.description',
        button,
        closeButton: 'Common.Labels.Cancel',
      });
    }
    await this.alerts.confirm({
      title: 'Location.favorite_location',
      description: 'Location.must_have_favorite',
      button,
    });
    return false;
  }
}
