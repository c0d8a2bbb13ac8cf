import { Component, computed, input } from '@angular/core';
import { IconComponent } from './icon.component';

/** How the states of an order look, by their names in lower case. */
const states: Record<string, { look: string; icon: string; text: string }> = {
  scheduled: { look: 'tag--primary-lighter', icon: 'clock-12', text: 'Scheduled' },
  completed: { look: 'tag--secondary', icon: 'check-circle-12', text: 'Completed' },
  'in progress': { look: 'tag--tertiary', icon: 'flame', text: 'In Progress' },
  canceled: { look: 'tag--red', icon: 'cancel', text: 'Canceled' },
};

/** A short tag. The state of an order brings its own look, unless `tagClass` gives one. */
@Component({
  selector: 'app-chip',
  imports: [IconComponent],
  template: `
    <span class="tag {{ tag().look }}">
      @if (tag().icon; as icon) {
        <svg [type]="icon"></svg>
      }
      {{ tag().text }}
    </span>
  `,
})
export class ChipComponent {
  readonly icon = input<string>();
  readonly text = input<string>();
  readonly tagClass = input<string>();

  protected readonly tag = computed(() => {
    const look = this.tagClass();
    const state = states[(this.text() ?? '').trim().toLowerCase()];
    return !look && state
      ? state
      : { look: look || 'tag--primary-light', icon: this.icon(), text: this.text() };
  });
}
