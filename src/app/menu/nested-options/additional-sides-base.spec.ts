/*
 * Drives the nested-options dialog as a guest would, by taps, confirmations and cancellations, and
 * checks which choices reach the working copy and the live form. The component under test has an
 * empty template, so slides are observed through the dialog's signals and no carousel takes part.
 * Each test calls open() for a fresh form and dialog, then advances fake timers past the pauses
 * that delay a slide's move.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { liveForm, optionIn, rawGroup, rawOption } from '../../../testing/live-form';
import { type FormNode, listGroups } from '../product-form/form-nodes';
import { AdditionalSidesComponent } from './additional-sides.component';

/**
 * The names chosen in the node's groups at every depth, outer ones first, as in Potatoes, Fries,
 * Aioli.
 */
const chosenIn = (node: FormNode) => listGroups(node).flatMap(({ value }) => value.subText);

describe('The nested-options dialog', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function open(bounds = {}) {
    const dips = rawGroup('Dip', {}, rawOption('Aioli'));
    const form = liveForm(
      rawGroup(
        'Sides',
        bounds,
        rawOption('Potatoes', {
          modifiers: [rawGroup('Cut', {}, rawOption('Fries', { modifiers: [dips] }), rawOption('Wedges'))],
        }),
        rawOption('Soup', {
          modifiers: [rawGroup('Kind', { minselects: 2 }, rawOption('Miso'), rawOption('Pea'))],
        }),
      ),
    );
    const dismiss = vi.fn().mockResolvedValue(true);
    TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { dismiss } }] });
    const { componentRef, componentInstance: dialog } = TestBed.createComponent(AdditionalSidesComponent);
    // This is the form's own group, while the dialog edits the copy passed as `data`; the tests
    // compare the two to see when a choice is handed over.
    const [source] = form.productFormGroup.groups;
    componentRef.setInput('productForm', form);
    componentRef.setInput('baseData', source);
    componentRef.setInput('data', form.copyFormControl(source));
    // Slide 0 has no entry in nestedSlides, so index 0 looks up -1, finds undefined and falls back
    // to the dialog's own data.
    const shown = () => dialog.nestedSlides()[dialog.activeIndex() - 1] ?? dialog.data();
    // The default pause equals the delay before a forward move, so the new slide is shown when tap
    // returns. A shorter one leaves the move pending.
    const tap = (name: string, pause = 500) => {
      dialog.handleNextSlide(optionIn(shown(), name));
      vi.advanceTimersByTime(pause);
    };
    const confirm = () => {
      dialog.submit();
      vi.advanceTimersByTime(300);
    };
    return { dialog, source, dismiss, tap, confirm };
  }

  it('hands choices back slide by slide, and to the form only from the first', () => {
    const { dialog, source, dismiss, tap, confirm } = open();
    // Potatoes and Fries each open a slide, but Aioli has no groups, so three taps end on slide 2.
    for (const name of ['Potatoes', 'Fries', 'Aioli']) tap(name);
    expect(dialog.activeIndex()).toBe(2);
    confirm();
    expect(chosenIn(dialog.data())).toEqual(['Potatoes']);
    confirm();
    expect(chosenIn(source)).toEqual([]);
    confirm();
    expect(chosenIn(source)).toEqual(['Potatoes', 'Fries', 'Aioli']);
    expect(dismiss.mock.calls).toEqual([[source]]);
  });

  it.each([
    ['keeps the option that opened it', 'Potatoes', 'Wedges', ['Potatoes']],
    ['drops the option that lacks a required choice', 'Soup', 'Miso', []],
  ])("drops a cancelled slide's choices and %s", (_, option, nested, kept) => {
    const { dialog, source, dismiss, tap } = open();
    tap(option);
    tap(nested);
    dialog.dismissModal(false);
    vi.advanceTimersByTime(300);
    // Soup's group needs two choices and the cancelled copy held the only one, so Soup itself is
    // deselected; Potatoes requires nothing and stays.
    expect([dialog.activeIndex(), chosenIn(dialog.data())]).toEqual([0, kept]);
    expect(dialog.getDisabledState()).toBe(false);
    dialog.dismissModal(false);
    expect(chosenIn(source)).toEqual([]);
    expect(dismiss.mock.calls).toEqual([[false]]);
  });

  it('takes a double press as one', () => {
    const { dialog, dismiss, tap, confirm } = open();
    tap('Potatoes');
    tap('Fries');
    dialog.submit();
    // The second submit falls within the 300 ms of leaving and is ignored; otherwise the dialog
    // would go back two slides.
    confirm();
    vi.advanceTimersByTime(1000);
    expect(dialog.activeIndex()).toBe(1);
    confirm();
    dialog.submit();
    confirm();
    expect(dismiss).toHaveBeenCalledOnce();
  });

  it.each([
    ['the same option again', 'Potatoes', 0, []],
    ['another option', 'Soup', 1, ['Soup']],
  ])('follows a tap on %s before the slide has moved', (_, name, index, slides) => {
    const { dialog, tap } = open();
    // After 100 ms of the 500 the slide is waiting but not shown, so the next tap still lands on
    // the first slide.
    tap('Potatoes', 100);
    tap(name, 1000);
    expect(dialog.activeIndex()).toBe(index);
    expect(dialog.nestedSlides().map(({ value }) => value.id)).toEqual(slides);
  });

  it('lets a pick-one group be changed, and reopens the slide of its choice', () => {
    const { dialog, tap, confirm } = open({ mandatory: true, minselects: 1, maxselects: 1 });
    expect(dialog.getDisabledState()).toBe(true);
    // The second tap on Potatoes tries to deselect it, the rules refuse, and the slide opens
    // again.
    for (const name of ['Soup', 'Potatoes', 'Potatoes']) {
      tap(name);
      expect([dialog.activeIndex(), chosenIn(dialog.data())]).toEqual([1, [name]]);
      confirm();
    }
    expect(dialog.getDisabledState()).toBe(false);
  });

  it("disables the button while the shown slide breaks its group's rules", () => {
    const { dialog, tap } = open();
    tap('Soup');
    expect(dialog.getDisabledState()).toBe(true);
    tap('Miso');
    expect(dialog.getDisabledState()).toBe(true);
    tap('Pea');
    expect(dialog.getDisabledState()).toBe(false);
  });
});
