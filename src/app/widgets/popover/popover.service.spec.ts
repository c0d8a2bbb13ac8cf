/*
 * Presents one notice through a fake controller, so no real popover element is built, and checks
 * the options passed on and the moment of closing.
 */
import { TestBed } from '@angular/core/testing';
import { PopoverController } from '@ionic/angular/popover-controller';
import { PopoverService } from './popover.service';

it('shows a notice for three seconds, with a gift unless told otherwise', async () => {
  // Must come before the notice is shown, or its closing would be set on the real clock.
  vi.useFakeTimers();
  // A real EventTarget, since the service adds a listener to the popover before presenting it.
  const popover = Object.assign(new EventTarget(), {
    present: vi.fn(async () => undefined),
    dismiss: vi.fn(async () => true),
  });
  const create = vi.fn(async (_options: object) => popover);
  TestBed.configureTestingModule({ providers: [{ provide: PopoverController, useValue: { create } }] });

  await TestBed.inject(PopoverService).presentPopover(null, 'Reward Redeemed', 'You redeemed a reward.');
  expect(create.mock.calls[0][0]).toMatchObject({
    componentProps: { icon: 'gift' },
    cssClass: 'anchor-top-right',
  });
  expect(popover.present).toHaveBeenCalledOnce();
  vi.advanceTimersByTime(2999);
  expect(popover.dismiss).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(popover.dismiss).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
