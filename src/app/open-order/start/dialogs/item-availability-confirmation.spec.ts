/*
 * Runs the same checks on both views of the question about unavailable lines, which share a base
 * class but differ in their wording and in the name they list. Each test renders a view with two
 * lines, then reads the list or clicks a button and looks at the modal's result and the
 * availability flag.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { BasketProduct } from '../../../core/models/basket/basket-product';
import { provideTexts } from '../../../core/texts/provide-texts';
import { AvailabilityService } from '../../availability/availability.service';
import { CustomItemAvailabilityConfirmationComponent } from './custom-item-availability-confirmation.component';
import type { ItemAvailabilityConfirmationBase } from './item-availability-confirmation-base';
import { ItemAvailabilityConfirmationComponent } from './item-availability-confirmation.component';

/**
 * The two names of a line differ, to show which one a view prints. Only the first star is removed,
 * so "French Toast**" is listed as "French Toast*".
 */
const invalids = [
  new BasketProduct({ name: 'Toast*', categoryProduct: { name: 'French Toast**' } }),
  new BasketProduct({ name: 'Tea', categoryProduct: { name: 'Green Tea' } }),
];

describe.each([
  [ItemAvailabilityConfirmationComponent, ['• French Toast*', '• Green Tea'], 'Yes', 'No'],
  [CustomItemAvailabilityConfirmationComponent, ['Toast', 'Tea'], 'Yes, please remove it', 'Cancel'],
])('%o', (view, names, yes, no) => {
  const dismiss = vi.fn().mockResolvedValue(true);
  const availability = { locationIsClosed: true };
  let page: HTMLElement;

  beforeEach(async () => {
    // Forgets earlier clicks but keeps the resolved value, as the mock is shared by the tests of a
    // view.
    dismiss.mockClear();
    availability.locationIsClosed = true;
    TestBed.configureTestingModule({
      providers: [
        provideTexts(),
        { provide: ModalController, useValue: { dismiss } },
        { provide: AvailabilityService, useValue: availability },
      ],
    });
    const fixture = TestBed.createComponent<ItemAvailabilityConfirmationBase>(view);
    fixture.componentRef.setInput('invalids', invalids);
    await fixture.whenStable();
    page = fixture.nativeElement;
  });

  it('lists what would have to go', () => {
    expect([...page.querySelectorAll('li')].map((line) => line.textContent?.trim())).toEqual(names);
  });

  // The empty label finds the close button, which has no text; it gives no answer and leaves the
  // flag true.
  it.each([
    [yes, true, false],
    [no, false, false],
    ['', undefined, true],
  ])('answers to "%s" with %s', async (label, answer, isClosed) => {
    const button = [...page.querySelectorAll('button')].find(
      ({ textContent }) => textContent!.trim() === label,
    );
    button!.click();
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(answer);
    // The flag changes only after the awaited dismissal, so it can't be checked right after the
    // click.
    await vi.waitFor(() => expect(availability.locationIsClosed).toBe(isClosed));
  });
});
