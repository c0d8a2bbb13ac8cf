/*
 * Plays an alert's end against KitAlert with a fake AlertController, whose alert closes through a
 * Subject instead of Ionic's overlay. Each row of the table checks one ending by its three effects
 * together: the text that `show` returns, the argument of the callback and the calls to the app
 * state. A last case covers an alert that can't be created.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { Subject, firstValueFrom } from 'rxjs';
import { AlertContent } from '../core/models/screen';
import { AppStateActions } from '../state/app/app-state-actions';
import { KitAlert } from './kit-alert';

describe('KitAlert', () => {
  const create = vi.fn();
  const actions = { confirmAlert: vi.fn(), closeAlertModal: vi.fn() };

  beforeEach(() => {
    // The mocks are shared by the whole suite, so that calls left from an earlier row would break
    // the counts below.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        { provide: AlertController, useValue: { create } },
        { provide: AppStateActions, useValue: actions },
      ],
    });
  });

  it.each([
    { pressed: 'Yes', swapped: false, confirmed: true, result: 'Closed with: true' },
    { pressed: 'No', swapped: false, confirmed: false, result: 'Closed with: false' },
    { pressed: 'No', swapped: true, confirmed: true, result: 'Closed with: true' },
    { pressed: 'Yes', swapped: true, confirmed: false, result: 'Closed with: true' },
    { pressed: null, swapped: false, confirmed: false, result: 'Closed with: undefined' },
  ])('tells the end by $pressed (swapped: $swapped)', async ({ pressed, swapped, confirmed, result }) => {
    const end = new Subject<{ data?: boolean; role?: string }>();
    create.mockResolvedValue({
      present: async () => {},
      dismiss: async (data: boolean, role: string) => end.next({ data, role }),
      onDidDismiss: () => firstValueFrom(end),
    });
    const callback = vi.fn();
    const content = {
      button: 'Yes',
      closeButton: 'No',
      hasCloseButton: true,
      cancelTriggersCallback: swapped,
    };
    const shown = TestBed.inject(KitAlert).show(new AlertContent({ ...content, callback }));
    // `show` subscribes to the end only after `create` and `present` have resolved. A Subject
    // doesn't replay, so a button pressed earlier would be lost and `shown` would never settle.
    await vi.waitFor(() => expect(end.observed).toBe(true));
    // With `pressed: null` no button matches, and the alert ends as by a tap on the backdrop: with
    // a role but without data.
    const button = create.mock.calls[0][0].buttons.find(({ text }: { text: string }) => text === pressed);
    if (button) button.handler();
    else end.next({ role: 'backdrop' });

    expect(await shown).toBe(result);
    expect(callback).toHaveBeenCalledExactlyOnceWith(confirmed);
    expect(actions.confirmAlert).toHaveBeenCalledTimes(confirmed ? 1 : 0);
    expect(actions.closeAlertModal).toHaveBeenCalledOnce();
  });

  it('gives null when it cannot be shown', async () => {
    create.mockRejectedValue(new Error('no'));
    expect(await TestBed.inject(KitAlert).show(new AlertContent())).toBeNull();
  });
});
