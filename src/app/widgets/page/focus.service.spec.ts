/*
 * Sends made-up key and pointer events to the body, moves the real focus on and off a button, and
 * reads the origin after each step.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FocusService } from './focus.service';

it('knows what moved the focus', async () => {
  const { origin } = TestBed.inject(FocusService);
  const button = document.body.appendChild(document.createElement('button'));
  const press = (event: string) => document.body.dispatchEvent(new Event(event, { bubbles: true }));

  press('keydown');
  button.focus();
  expect(origin()).toBe('keyboard');
  button.blur();
  expect(origin()).toBeNull();
  press('pointerdown');
  button.focus();
  expect(origin()).toBe('pointer');
  button.blur();
  // The service forgets the press in a timer queued earlier, which has run once this one fires.
  await new Promise((next) => setTimeout(next));
  button.focus();
  expect(origin()).toBe('program');
  // As when a template disables the button.
  computed(() => button.blur())();
  // A signal write inside computed() is refused unless untracked, and the origin would have stayed
  // "program".
  expect(origin()).toBeNull();
});
