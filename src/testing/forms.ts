import { TestBed } from '@angular/core/testing';

/** Types into the input with that id and leaves it, as a guest would. */
export function fill(id: string, value: string): void {
  const input = document.getElementById(id) as HTMLInputElement;
  input.value = value;
  input.dispatchEvent(new Event('input', { bubbles: true }));
  input.dispatchEvent(new Event('blur'));
  TestBed.tick();
}

/** Submits the form on the screen, as Enter does. */
export function submit(): void {
  document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }));
  TestBed.tick();
}

/** The texts of the elements that match. */
export function textsOf(selector: string): string[] {
  TestBed.tick();
  return [...document.querySelectorAll(selector)].map(({ textContent }) =>
    textContent.trim().replace(/ +/g, ' '),
  );
}
