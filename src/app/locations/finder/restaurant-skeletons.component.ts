import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Placeholders for the list of restaurants while a search is under way. */
@Component({
  selector: 'app-restaurant-skeletons',
  template: `
    <p class="sr-only" role="status">{{ 'Common.Labels.search_in_progress' | translate }}</p>
    <ul aria-hidden="true">
      @for (name of [150, 190, 130, 170]; track name) {
        <li class="restaurant skeleton">
          <p class="restaurant__name"><i [style.--w.px]="name"></i></p>
          <p class="restaurant__hours"><i style="--w: 150px"></i></p>
          <p class="restaurant__distance"><i style="--w: 96px"></i></p>
          <p class="restaurant__address"><i style="--w: 240px"></i></p>
          <p class="restaurant__foot">
            <i style="--w: 140px"></i>
            <i class="is-box" style="--w: 108px; --h: 44px"></i>
          </p>
        </li>
      }
    </ul>
  `,
  imports: [TranslatePipe],
})
export class RestaurantSkeletonsComponent {}
