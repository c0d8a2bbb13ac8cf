/*
 * Offers an account to a guest who has none: a list of perks for the template to show and one
 * method that leads to signing up or logging in. It keeps no state of its own.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { IconComponent } from '../../widgets/icon.component';

/** Tells a guest without an account what the loyalty programme gives, and leads into it. */
@Component({
  selector: 'app-guest-home',
  templateUrl: './guest-home.component.html',
  styles: ':host { display: block; }',
  host: { class: 'c-guest-home narrow' },
  imports: [ButtonComponent, DishComponent, IconComponent, TranslatePipe],
})
export class GuestHomeComponent {
  private readonly router = inject(Router);

  /**
   * A template sees only the members of its class, so the imported enum is handed on here.
   */
  protected readonly ButtonType = ButtonType;
  /**
   * `text` holds translation keys, which need the translate pipe to become words.
   */
  protected readonly perks = [
    { icon: 'present-24', text: 'Loyalty_Info.home_guest.item_redeemable_rewards' },
    { icon: 'cake-24', text: 'Loyalty_Info.home_guest.item_birthday_treat' },
    { icon: 'cup-24', text: 'Loyalty_Info.home_guest.item_weekly_promotion' },
    { icon: 'rewards-24', text: 'Loyalty_Info.home_guest.item_exclusive_reward' },
    { icon: 'scan-home-32', text: 'Loyalty_Info.home_guest.scan_to_pay' },
  ];

  /**
   * 'signup' leads to /account/signup. The type admits just these two pages, and the outcome of
   * the navigation isn't awaited.
   */
  protected open(page: 'signup' | 'login'): void {
    void this.router.navigate(['/account', page]);
  }
}
