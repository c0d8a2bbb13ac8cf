import { DecimalPipe } from '@angular/common';
import { Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PunchhLoyaltyService } from '../../state/loyalty/punchh-loyalty.service';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { DishComponent } from '../../widgets/dish.component';
import { injectGuestList } from '../../widgets/page/guest-list';
import { KeepFocusDirective } from '../../widgets/page/keep-focus.directive';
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
  imports: [DecimalPipe, DishComponent, KeepFocusDirective, RetryNoticeComponent, TranslatePipe],
})
export class CustomLoyaltyProgressComponent implements OnInit {
  /** The first name to greet. */
  readonly name = input<string | null>();

  private readonly configLoader = inject(StoreConfigLoader);
  private readonly loyalty = inject(PunchhLoyaltyService);
  private readonly account = injectAccountBalance();
  private readonly accounts = injectGuestList(
    computed(() => [this.account()].filter(Boolean)),
    () => this.readBalance(),
  );

  protected readonly status = this.accounts.status;
  protected readonly readAgain = () => this.accounts.load();
  protected readonly goal = pointsGoal;
  protected readonly loyaltyPoints = computed(() => Number(this.account()?.unbanked_points) || 0);
  protected readonly balance = computed(() => formatBankedDollars(this.account()?.banked_currency));
  protected readonly progress = computed(() => measureProgress(this.loyaltyPoints()));

  ngOnInit(): void {
    if (!this.account()) void this.accounts.load();
  }

  /** The start of the app reads the points too, so they may be on their way. */
  private async readBalance(): Promise<void> {
    await this.configLoader.refreshed;
    if (this.account()) return;
    const { balance } = await this.loyalty.getLoyaltyProfile();
    if (!balance) throw new Error('The points could not be read.');
  }
}
