/*
 * Ties the parts of the settings page together: the profile form, the contact options, the
 * favourite restaurant, the password and the sign-out. The user in the store feeds the form, and
 * each new user refreshes it. A snapshot of the form's first values tells a real change from a
 * mere keystroke. Subscriptions made here follow the current visit, and saves and dialogs run
 * through `operations`, while the base classes supply the form, the sending and the closing of the
 * edit form.
 */
import { Component, ElementRef, Injector, afterNextRender, computed, inject, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { showKeyboardBar } from '../../native/screen/keyboard';
import { LogOut } from '../../widgets/account/log-out';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { trackControl } from '../../widgets/fields/control-state';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { IconComponent } from '../../widgets/icon.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';
import { injectFocusRestorer } from '../../widgets/page/focus-restorer';
import { injectMemberProfile } from '../../widgets/page/member-profile';
import { MembersOnly } from '../../widgets/page/members-only';
import { Sheets, sheetOf } from '../../widgets/sheets/sheets';
import { CompleteProfileDialog } from '../complete-profile/custom-complete-profile-dialog';
import { toShownBirthday } from '../forms/birthday';
import { PasswordDialog } from '../password/custom-password-dialog';
import { CustomLightweightLocationFinderComponent } from './favorite-store/custom-lightweight-location-finder.component';
import { FavoriteStore } from './favorite-store/favorite-store';
import { CustomContactFormComponent } from './forms/custom-contact-form.component';
import {
  type SettingsValues,
  applyBrandRules,
  describeProfileFailure,
  differsFrom,
  isValidSettings,
} from './forms/custom-settings-rules';
import type { SettingsForm } from './forms/settings-form';
import { PhonePipe } from './phone.pipe';
import { PunchhSettingsBase } from './punchh-settings-base';
import { CustomSavedItemsComponent } from './saved-items/custom-saved-items.component';
import { settingsProviders } from './settings-base';

/** The page behind the Account tab. */
@Component({
  selector: 'app-custom-settings',
  templateUrl: './custom-settings.component.html',
  styleUrl: './custom-settings.component.css',
  imports: [
    BusyDirective,
    ButtonComponent,
    CustomContactFormComponent,
    CustomFooterComponent,
    CustomSavedItemsComponent,
    DishComponent,
    FormNoticeComponent,
    IconComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    OutsideLinkDirective,
    PhonePipe,
    ReactiveFormsModule,
    RetryNoticeComponent,
    TranslatePipe,
  ],
  providers: [settingsProviders, FavoriteStore],
})
export class CustomSettingsComponent extends PunchhSettingsBase {
  private readonly activatedRoute = inject(ActivatedRoute);
  private readonly membersOnly = new MembersOnly();
  private readonly sheets = inject(Sheets);
  private readonly completeProfileDialog = inject(CompleteProfileDialog);
  private readonly passwordDialog = inject(PasswordDialog);
  private readonly logOut = inject(LogOut);
  private readonly injector = inject(Injector);
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly editButton = viewChild<ElementRef<HTMLElement>>('editButton');
  private readonly favoriteHeading = viewChild<ElementRef<HTMLElement>>('favoriteHeading');
  private readonly restoreFocus = injectFocusRestorer();
  /**
   * The base class sets its fields before these, so settingsForm already exists here.
   */
  private readonly formState = trackControl(this.settingsForm);
  /**
   * The values of the form as it was last created. Undefined until then, which keeps the update
   * button disabled.
   */
  private initialSettings?: SettingsValues;

  protected readonly ButtonType = ButtonType;
  protected readonly dataRemovalLink = environment.links.dataRemoval;
  protected readonly accountDeletionHref = computed(() => this.getAccountDeletionHref());
  protected readonly favorite = inject(FavoriteStore);
  protected readonly profile = injectMemberProfile();
  /**
   * The mask has no year, so a birthday stored as 1990-03-08 reads 03/08.
   */
  protected override readonly userBday = computed(() =>
    toShownBirthday(this.punchhUser()?.birthday, 'MM/DD'),
  );
  /**
   * A dirty form isn't enough: a guest who types a letter and deletes it again leaves the form
   * dirty but equal to its first values. So the values are compared as well, and only then is the
   * form's validity asked for.
   */
  protected readonly isUpdatedProfileButtonDisabled = computed(() => {
    const form = this.settingsForm();
    // The values and the validity of a form are not signals. formState() is read first on every
    // run, so that a change in the form can bring about a new result.
    if (!this.formState()?.dirty || !form || !this.initialSettings) return true;
    return !differsFrom(this.initialSettings, form.getRawValue()) || !this.isValidForm();
  });

  constructor() {
    super();
    showKeyboardBar();
  }

  protected override setSubscriptions(): void {
    super.setSubscriptions();
    this.favorite.beginVisit();
    this.visit.follow(this.activatedRoute.queryParamMap, (query) => {
      // The address can ask for the dialog with ?force=complete-profile. A subscriber can't wait
      // for it, hence the `void`.
      if (query.get('force') === 'complete-profile') void this.openCompleteProfile();
    });
  }

  protected override returnPunchhUserSubscription(): void {
    // Follows the user before the load below starts, so what the load brings reaches the form.
    // Without a user the form stays as it is.
    this.visit.follow(this.selectors.punchhUser, (user) => {
      if (user) this.refreshSettingsForm();
    });
    this.membersOnly.leaveOnSignOut('/order');
    void this.profile.load();
  }

  protected override createSettingsForm(): SettingsForm {
    const form = applyBrandRules(super.createSettingsForm());
    // Taken after the brand rules, so whatever they do to the values doesn't count as an edit by
    // the guest. getRawValue includes disabled controls, and the update button must compare with
    // the same call.
    this.initialSettings = form.getRawValue();
    return form;
  }

  /**
   * Without a form there is nothing to save, which counts as invalid.
   */
  protected override isValidForm(): boolean {
    const form = this.settingsForm();
    return !!form && isValidSettings(form);
  }

  /**
   * A changed contact box sends a profile of its own and not the one for the edit form, so a
   * half-typed name doesn't go along with it. The phone is sent only if the profile has a number:
   * an empty one gives `withPhone: false`. A failure is put into words by describeProfileFailure,
   * and the caller gets false.
   */
  protected override async saveProfile({ forContactOptions = false } = {}): Promise<boolean> {
    const profile = forContactOptions ? this.getUpdateContactOptionsUser() : this.getUpdateUser();
    const isSaved = await this.operations.profile.run(
      () => this.sendProfile(profile, { withPhone: !!profile.contactnumber }),
      describeProfileFailure,
    );
    // Nothing is closed after a failure, so the entries stay for another try.
    if (isSaved) this.closeEditForm();
    return isSaved;
  }

  /** The focus goes back to the button that opened the form, unless the guest has moved it elsewhere. */
  protected override closeEditForm(): void {
    // Has to be read before the form closes, since the focus is lost together with the field that
    // holds it.
    const hasFocus = !!document.activeElement?.closest('app-custom-contact-form');
    super.closeEditForm();
    const focus = () => this.editButton()?.nativeElement.focus({ preventScroll: true });
    // The edit button may not be drawn until the form has gone, so the focus waits for the next
    // render. This runs outside an injection context, which is why the injector is passed along.
    if (hasFocus) afterNextRender(focus, { injector: this.injector });
  }

  /** The button goes with the notice, so the focus moves on to what takes its place. */
  protected readonly readProfileAgain = async (): Promise<void> => {
    await this.profile.load();
    // The button is looked up by a function and not beforehand, because it may not exist until the
    // loaded profile has been drawn.
    await this.restoreFocus(() => this.host.querySelector<HTMLElement>('.settings button'));
  };

  protected async openLightweightLocFinder(): Promise<void> {
    const closing = await this.operations.prompt.run(() =>
      this.sheets.open<Restaurant | false>(
        CustomLightweightLocationFinderComponent,
        { cssClass: 'fav-location' },
        sheetOf(1),
      ),
    );
    // Closing the finder without a choice gives false or no data at all, and then nothing is saved
    // and the focus isn't moved.
    if (!closing?.data) return;
    // The first favourite replaces the button that opened the dialog.
    void this.restoreFocus(() => this.favoriteHeading()?.nativeElement);
    // The focus change above is not awaited, so it doesn't hold up the save.
    await this.favorite.save(closing.data);
  }

  protected async handleChangeMyPassword(): Promise<void> {
    // openReset empties the form once the dialog closes, so the same passwordForm can be handed
    // over again the next time.
    await this.operations.prompt.run(() => this.passwordDialog.openReset(this.passwordForm));
    // The dialog has given the document its own title.
    if (this.visit.isActive()) this.seoService.addSeoData(this.activatedRoute, false);
  }

  protected override handleOnLogout(): Promise<void> {
    return this.logOut.handleOnLogout();
  }

  /**
   * Without a signed-in guest there is no link.
   */
  private getAccountDeletionHref(): string | undefined {
    return this.authentication() ? environment.links.accountDeletion : undefined;
  }

  private async openCompleteProfile(): Promise<void> {
    // Taken before the dialog opens, so that hasEnded() asks about the visit that opened it and
    // not about a later one.
    const visit = this.visit.current();
    await this.operations.prompt.run(async () => {
      await this.completeProfileDialog.open({ id: 'completeProfileModal', cssClass: 'fav-location' });
      // A guest who has left in the meantime stays where they are. Otherwise the way leads to the
      // stored redirect, or to /location if that is missing or empty.
      if (visit.hasEnded()) return;
      // This address is replaced, or going back would open the dialog again.
      void this.router.navigateByUrl(this.store.getValue().appState.redirect || '/location', {
        replaceUrl: true,
      });
    });
  }

  // The platform's interface: nothing in this app uses what follows.

  /** The favourite can be changed, but not removed. */
  protected override async removeLocation(): Promise<void> {
    // Agreeing opens the finder to choose another restaurant; cancelling leaves the favourite as
    // it is.
    const wantsAnother = await this.alerts.confirm({
      title: 'Location.favorite_location',
      description: 'Location.must_have_favorite',
      button: 'Location.change_favorite_location',
      closeButton: 'Common.Labels.Cancel',
    });
    if (wantsAnother) await this.openLightweightLocFinder();
  }
}
