/*
 * Shows a switch whose state follows the `checked` input but can also be changed by the guest. A
 * click on the label reaches the checkbox through its id and comes back as a `change` event, while
 * Enter and the blank flip the state directly; all three end in `emitChange`. The blank's keydown
 * is stopped because it would scroll the page.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';

/** An on/off switch. The label over the checkbox takes finger and keys and speaks for both. */
@Component({
  selector: 'app-toggle-button',
  styleUrl: './toggle-button.component.css',
  host: { class: 'toggle-button' },
  template: `
    <input
      type="checkbox"
      role="checkbox"
      tabindex="-1"
      #box
      [id]="toggleId()"
      [checked]="state()"
      [attr.aria-label]="name()"
      (change)="emitChange(box.checked)"
    />
    <label
      class="toggle-button-switch"
      role="switch"
      [for]="toggleId()"
      [tabindex]="isFocusable() ? 0 : -1"
      [attr.aria-checked]="state()"
      [attr.aria-label]="name()"
      (keyup.enter)="emitChange(!state())"
      (keydown.space)="$event.preventDefault()"
      (keyup.space)="emitChange(!state())"
    ></label>
    <span class="toggle-button__text" aria-hidden="true"><span>ON</span><span>OFF</span></span>
  `,
})
export class ToggleButtonComponent {
  /**
   * Gives each switch an id of its own ("toggle-0", "toggle-1"). With a shared id a label would
   * work the wrong checkbox.
   */
  private static count = 0;
  readonly toggleId = input(`toggle-${ToggleButtonComponent.count++}`);
  readonly isFocusable = input(true);
  /**
   * Takes any value by its truthiness: undefined becomes false, but the text "false" becomes true.
   */
  readonly checked = input(false, { transform: (value: unknown) => !!value });
  /** What the switch is for, in the words a screen reader says. */
  readonly label = input<string>();
  /**
   * Fires for what the guest does, not when `checked` changes from outside.
   */
  readonly changed = output<boolean>();

  /**
   * Can be written to, and starts afresh when `checked` changes. If the parent keeps its value
   * after a click, the clicked state stays.
   */
  protected readonly state = linkedSignal(() => this.checked());
  /**
   * An empty label counts as none, so the name is then "ON" or "OFF".
   */
  protected readonly name = computed(() => this.label() || (this.state() ? 'ON' : 'OFF'));

  /**
   * Listeners are called synchronously, before `state` takes the new value.
   */
  emitChange(state: boolean) {
    this.changed.emit(state);
    this.state.set(state);
  }
}
