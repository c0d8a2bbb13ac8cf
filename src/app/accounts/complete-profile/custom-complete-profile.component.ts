/*
 * Collects a birthday and a favourite restaurant, saves them to the loyalty profile and then
 * brings the app's own favourites into line. The birthday is filled in from the loyalty user in
 * the app's state, the restaurant by the finder through `selectLocation`. `submitForm` leads to
 * `save`, and only after `updateUser` has succeeded does `replaceFavorite` swap the old favourite
 * for the new one. A failed save shows its text and leaves the favourites alone, so the guest can
 * try again.
 */
import { Component, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { failureText } from '../../core/http/failure-text';
import { loggable } from '../../core/http/without-tokens';
import { ProfileForm } from '../../core/models/account/profile-form';
import { PunchhUser } from '../../core/models/loyalty/loyalty';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { CustomEmbeddedLocationFinderComponent } from '../../locations/embedded-finder/custom-embedded-location-finder.component';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { trackValidity } from '../../widgets/fields/control-state';
import { FormFieldComponent } from '../../widgets/fields/form-field.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { IconComponent } from '../../widgets/icon.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { DashboardService } from '../dashboard.service';
import { birthdayMessages, birthdayValidators, toShownBirthday, toStoredBirthday } from '../forms/birthday';
import { addToFavorites } from './add-to-favorites';

/** Asks a signed-in guest for a birthday and a favourite restaurant. Its second slide is the finder. */
@Component({
  selector: 'app-custom-complete-profile',
  templateUrl: './custom-complete-profile.component.html',
  styleUrl: './custom-complete-profile.component.css',
  imports: [
    BusyDirective,
    ButtonComponent,
    CustomEmbeddedLocationFinderComponent,
    DishComponent,
    FormFieldComponent,
    FormNoticeComponent,
    IconComponent,
    ReactiveFormsModule,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class CustomCompleteProfileComponent {
  /** False on the page of its own, where there is nothing to close. */
  readonly isDialog = input(true);

  private readonly actions = inject(AppStateActions);

  private readonly dashboardService = inject(DashboardService);
  private readonly dismiss = injectDismiss();
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');
  /** The restaurant that the guest has exchanged. It stays a favourite until the profile is saved. */
  private formerFavorite?: Restaurant;

  /**
   * `favLocation` holds the restaurant's `extref`, not its `id`, and is set by `selectLocation`.
   * Being required, it keeps the form invalid until a restaurant is chosen.
   */
  protected readonly cpForm = new FormGroup({
    birthday: new FormControl<string | null>(null, [Validators.required, ...birthdayValidators]),
    favLocation: new FormControl<string | null>(null, Validators.required),
  });
  protected readonly isValid = trackValidity(this.cpForm);
  protected readonly birthdayMessages = birthdayMessages;
  /**
   * The whole restaurant, kept beside the control because the calls for favourites need more than
   * the `extref`. `selectLocation` sets both together; setting one alone would save one restaurant
   * and mark another.
   */
  protected readonly favoriteLocation = signal<Restaurant | null>(null);
  /** True on the finder's slide. */
  protected readonly showBackButton = signal(false);
  protected readonly saving = new SingleRequest();
  protected readonly error = signal<string | null>(null);
  protected readonly isSaved = signal(false);

  constructor() {
    const { birthday } = this.cpForm.controls;
    // After a reload the profile may come later than the view.
    inject(AppStateSelectors)
      .punchhUser.pipe(takeUntilDestroyed())
      .subscribe((user) => {
        // `setValue` leaves the control pristine, so later profiles still update the field. Once
        // the guest has typed, it is dirty and the typed text stays.
        if (birthday.pristine) birthday.setValue(toShownBirthday(user?.birthday));
      });
  }

  protected slidePrev(): void {
    this.showSlide({ isFinder: false });
  }

  protected slideNext(): void {
    this.showSlide({ isFinder: true });
  }

  protected async submitForm(): Promise<void> {
    const store = this.favoriteLocation();
    if (store && this.cpForm.valid) await this.saving.run(() => this.save(store));
  }

  protected reformatDate(keyUp: KeyboardEvent, controlName: string): void {
    this.dashboardService.reformatDate(keyUp, this.cpForm, controlName);
  }

  protected selectLocation(store: Restaurant): void {
    this.favoriteLocation.set(store);
    this.cpForm.controls.favLocation.setValue(store.extref);
    this.slidePrev();
  }

  protected changeFavoriteLocation(store: Restaurant): void {
    // Keeps the first restaurant of several exchanges. Going from A to B and then to C before
    // saving leaves A here, so the save removes A and adds C; B never became a favourite.
    this.formerFavorite ??= store;
    this.slideNext();
  }

  protected dismissModal(result?: boolean): void {
    if (this.isDialog()) this.dismiss(result);
  }

  private async save(store: Restaurant): Promise<void> {
    const { birthday, favLocation } = this.cpForm.getRawValue();
    // The form is valid by now, so `favLocation` is not null and `String` can't yield 'null'.
    const changes = { favourite_location_ids: String(favLocation), birthday: toStoredBirthday(birthday) };
    // Clears the outcome of an earlier try, so that an old error or success does not stand beside
    // the new request.
    this.error.set(null);
    this.isSaved.set(false);
    try {
      await this.actions.updateUser(new ProfileForm(new PunchhUser(changes)));
    } catch (failure) {
      console.error(loggable(failure));
      this.error.set(failureText(failure));
      // Leaves before `replaceFavorite`, so `formerFavorite` is still there for the next try.
      return;
    }
    // Not awaited, so closing does not wait for the favourites. Both steps catch their own
    // failures, which keeps the dropped promise from rejecting.
    void this.replaceFavorite(store);
    this.isSaved.set(true);
    this.dismissModal();
  }

  private async replaceFavorite(store: Restaurant): Promise<void> {
    const former = this.formerFavorite;
    // Taken and cleared before the first await, so that an exchange made after this save, in a
    // form that is still open, is noted afresh.
    this.formerFavorite = undefined;
    // Going from A to B and back to A ends with the same id, and then A must not be deleted.
    // Otherwise the deletion settles first, and the new favourite is added even if it failed.
    if (former && !sameId(former.id, store.id)) await this.deleteFavoriteLocation(former);
    await addToFavorites(this.actions, store);
  }

  /** A failure is only logged: the profile is saved. */
  private async deleteFavoriteLocation(store: Restaurant): Promise<void> {
    await this.actions.deleteFavoriteLocation(store).catch((failure) => console.error(loggable(failure)));
  }

  /** The pressed button leaves with its slide, so the focus goes to the title, which names the new one. */
  private showSlide({ isFinder }: { isFinder: boolean }): void {
    this.showBackButton.set(isFinder);
    this.title().nativeElement.focus();
  }
}
