import {
  Component,
  type ElementRef,
  Injector,
  afterNextRender,
  inject,
  input,
  viewChildren,
} from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { formatTime } from '../../core/time/format-time';
import { AnimationComponent } from '../animation.component';
import { BusyDirective } from '../busy/busy.directive';
import { RetryNoticeComponent } from '../busy/retry-notice.component';
import { ButtonComponent } from '../button/button.component';
import { DishComponent } from '../dish.component';
import type { PagedHistory } from './paged-history';

/** What a history page shows: its head, and the months with their records or an invitation to order. */
@Component({
  selector: 'app-history',
  templateUrl: './history.component.html',
  styleUrl: './history.component.css',
  imports: [
    AnimationComponent,
    BusyDirective,
    ButtonComponent,
    DishComponent,
    RetryNoticeComponent,
    TranslatePipe,
  ],
})
export class HistoryComponent {
  readonly history = input.required<PagedHistory>();
  /** Translation keys of the page's title and of the heading over an empty history. */
  readonly heading = input.required<string>();
  readonly emptyHeading = input.required<string>();

  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly lines = viewChildren<ElementRef<HTMLElement>>('line');

  protected readonly formatTime = formatTime;
  protected readonly skeletonWidths = [152, 184, 128, 168];

  /** The focus goes on to the first new record: the button moves out of sight, or disappears with the last page. */
  protected loadMore(): void {
    const firstNew = this.lines().length;
    this.history().loadMore();
    const focus = () => this.lines().at(firstNew)?.nativeElement.focus({ preventScroll: true });
    afterNextRender(focus, { injector: this.injector });
  }

  protected startOrder(): void {
    void this.router.navigateByUrl('/order');
  }
}
