import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Breakpoint } from '../page/breakpoint';
import { ButtonType } from './button-type';
import { WindowWidth } from '../page/window-width';

/** The one button of pages and dialogs. Its label is `text`, or what is placed inside the element. */
@Component({
  selector: 'app-button',
  imports: [TranslatePipe],
  template: `
    <button
      class="btn {{ cssClass() }} {{ smallClassName() }}"
      [type]="buttonType()"
      [disabled]="disabled()"
      [tabindex]="focusable() ? 0 : -1"
      (click)="clicked.emit($event)"
    >
      @if (text(); as text) {
        {{ text | translate }}
      } @else {
        <ng-content />
      }
    </button>
  `,
})
export class ButtonComponent {
  readonly type = input(ButtonType.primary);
  readonly text = input<string | null>();
  readonly buttonType = input('button');
  readonly disabled = input(false);
  readonly focusable = input(true);
  /** Takes the small form of the look in windows narrower than `adjustBreakpoint`. */
  readonly autoadjust = input(false);
  readonly adjustBreakpoint = input(Breakpoint.lg);
  readonly clicked = output<MouseEvent>();

  private readonly windowWidth = inject(WindowWidth);
  protected readonly cssClass = computed(() => `btn--${this.type()}`);
  protected readonly smallClassName = computed(() =>
    this.autoadjust() && this.windowWidth.pixels() < this.adjustBreakpoint() ? `${this.cssClass()}--sm` : '',
  );
}
