/*
 * Checks which parts of the message appear for which inputs. Every test draws the component
 * through `show`, which sets the inputs by name, waits for the view and returns a finder limited
 * to the component's element.
 */
import { TestBed } from '@angular/core/testing';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomLocationErrorComponent } from './custom-location-error.component';

describe('The message in place of a list', () => {
  async function show(inputs: Record<string, string>) {
    TestBed.configureTestingModule({ providers: [provideTexts()] });
    const message = TestBed.createComponent(CustomLocationErrorComponent);
    for (const [name, text] of Object.entries(inputs)) message.componentRef.setInput(name, text);
    await message.whenStable();
    const element: HTMLElement = message.nativeElement;
    return { message, find: (selector: string) => element.querySelector<HTMLElement>(selector) };
  }

  it('is said at once when it has a name', async () => {
    const { find } = await show({ header: 'No Vellanis Nearby', locationFinderErrorId: 'none' });
    // The id, the role and the live setting all hang on `locationFinderErrorId`, so one selector
    // checks them together.
    expect(find('#none[role="alert"][aria-live="assertive"]')?.textContent).toContain('No Vellanis Nearby');
  });

  it('has only what it was given', async () => {
    const { find } = await show({ header: '', body: 'Try another area.', buttonText: '' });
    // Empty texts count as absent, and the selector list finds nothing only if every one of these
    // attributes and elements is missing.
    expect(find('[id], [role], [aria-live], h2, button')).toBeNull();
  });
});
