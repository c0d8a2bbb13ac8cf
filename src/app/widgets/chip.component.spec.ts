/*
 * Runs one table of inputs through the chip and compares its class, icon and text with what each
 * row expects. The first row shows that a state is found despite case and outer spaces, and that
 * its flame replaces the given gift. "Cancelled" with two l's is no known state, so it keeps its
 * own icon and the default look.
 */
import { TestBed } from '@angular/core/testing';
import { ChipComponent } from './chip.component';

describe('ChipComponent', () => {
  it.each([
    [{ text: ' in PROGRESS ', icon: 'gift' }, 'tag tag--tertiary', 'flame', 'In Progress'],
    [{ text: 'Cancelled', icon: 'cancel' }, 'tag tag--primary-light', 'cancel', 'Cancelled'],
    [{ text: 'Completed', icon: 'gift', tagClass: 'tag--label' }, 'tag tag--label', 'gift', 'Completed'],
    [{ text: '$25' }, 'tag tag--primary-light', undefined, '$25'],
  ])('shows %o', async (inputs, look, icon, text) => {
    const fixture = TestBed.createComponent(ChipComponent);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    const tag: HTMLElement = fixture.nativeElement.firstElementChild;
    expect(tag.className).toBe(look);
    // Without an icon both sides are undefined.
    expect(tag.querySelector('use')?.getAttribute('href')).toBe(icon && `assets/images/sprite.svg#${icon}`);
    expect(tag.textContent?.trim()).toBe(text);
  });
});
