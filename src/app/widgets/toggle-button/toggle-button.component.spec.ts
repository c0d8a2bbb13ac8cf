/*
 * Drives the switch by mouse and by keys and checks that the checkbox, the label's ARIA state and
 * the emitted values agree after every act.
 */
import { TestBed } from '@angular/core/testing';
import { ToggleButtonComponent } from './toggle-button.component';

describe('ToggleButtonComponent', () => {
  it('answers to a click, Enter and the blank', async () => {
    const fixture = TestBed.createComponent(ToggleButtonComponent);
    fixture.componentRef.setInput('toggleId', 'pay');
    fixture.componentRef.setInput('checked', true);
    const states: boolean[] = [];
    fixture.componentInstance.changed.subscribe((state) => states.push(state));
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();

    // Relies on the template's order: checkbox first, label second.
    const [box, label] = fixture.nativeElement.children as [HTMLInputElement, HTMLLabelElement];
    for (const act of [
      () => label.click(),
      () => label.dispatchEvent(new KeyboardEvent('keyup', { key: 'Enter' })),
      () => label.dispatchEvent(new KeyboardEvent('keyup', { key: ' ' })),
    ]) {
      act();
      // The bindings are written during change detection, so the DOM shows the new state only
      // after this wait.
      await fixture.whenStable();
      expect(box.checked).toBe(states.at(-1));
      expect(label.ariaChecked ?? label.getAttribute('aria-checked')).toBe(`${box.checked}`);
    }
    // From `true` three acts must give false, true, false. A further entry would mean that one act
    // had emitted twice.
    expect(states).toEqual([false, true, false]);
  });
});
