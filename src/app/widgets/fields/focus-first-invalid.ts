/** Moves the focus to the first invalid input within `form`, once the event at hand is over. */
export function focusFirstInvalid(form: HTMLElement): void {
  setTimeout(() => form.querySelector<HTMLElement>('input.ng-invalid')?.focus());
}
