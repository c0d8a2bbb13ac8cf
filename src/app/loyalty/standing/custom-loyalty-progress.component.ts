import { DecimalPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DishComponent } from '../../widgets/dish.component';
import { injectAccountBalance } from './inject-account-balance';
import { formatBankedDollars, measureProgress, pointsGoal } from './standing';

/**
 * The member's points on their way to the next reward, as the head of a page. What is placed inside the element stands
 * beside its closing sentence.
 */
@Component({
  selector: 'app-custom-loyalty-progress',
  templateUrl: './custom-loyalty-progress.component.html',
  styleUrl: './custom-loyalty-progress.component.css',
  host: { class: 'c-loyalty-progress', '[class.no-points]': 'loyaltyPoints() === 0' },
  imports: [DecimalPipe, DishComponent, TranslatePipe],
})
export class CustomLoyaltyProgressComponent {
  /** The first name to greet. */
  readonly name = input<string | null>();

  private readonly account = injectAccountBalance();

  protected readonly goal = pointsGoal;
  protected readonly loyaltyPoints = computed(() => Number(this.account()?.unbanked_points) || 0);
  protected readonly balance = computed(() => formatBankedDollars(this.account()?.banked_currency));
  protected readonly progress = computed(() => measureProgress(this.loyaltyPoints()));
}
