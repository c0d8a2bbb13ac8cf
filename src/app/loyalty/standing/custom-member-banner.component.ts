import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { injectAccountBalance } from './inject-account-balance';
import { describeLevel } from './standing';

/** The member's level and what it earns. It is the top of a page's head, and `app-custom-loyalty-progress` the rest. */
@Component({
  selector: 'app-custom-member-banner',
  template: `
    <p
      class="c-member-banner"
      [class.champion]="level().isChampion"
      [style.visibility]="account() ? null : 'hidden'"
    >
      @if (level().hasHomeIcon) {
        <svg class="icon--20" type="home-active-32"></svg>
      }
      @if (level().isChampion) {
        <svg class="icon--20" type="champion-32"></svg>
      }
      <b>{{ membershipLevelName() }}</b>
      &ngsp;
      <span>
        {{ 'Common.Labels.earn' | translate }} {{ level().pointsPerDollar }}
        {{ 'Common.Labels.points_per' | translate }} $1
      </span>
    </p>
  `,
  styleUrl: './custom-member-banner.component.css',
  host: { class: 'head' },
  imports: [IconComponent, TranslatePipe],
})
export class CustomMemberBannerComponent {
  /** Until it is known, nobody is told a level that may be lower than theirs. */
  protected readonly account = injectAccountBalance();

  protected readonly membershipLevelName = computed(
    () => this.account()?.current_membership_level_name || 'Orbello',
  );
  protected readonly level = computed(() => describeLevel(this.membershipLevelName()));
}
