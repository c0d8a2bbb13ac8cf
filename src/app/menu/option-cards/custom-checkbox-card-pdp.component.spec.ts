/*
 * Clicks real cards bound to a live product form and compares what the inputs show with what the
 * form holds. `show` mounts one card for each of three options and returns helpers that click by
 * letter and read the ticks back. The cases cover selection limits, the quantity selector and the
 * dialog for nested groups.
 */
import { ApplicationRef, createComponent } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { liveForm, rawGroup, rawOption } from '../../../testing/live-form';
import { provideRootState } from '../../state/root-state';
import { CustomCheckboxCardPdpComponent } from './custom-checkbox-card-pdp.component';

describe('An option card', () => {
  /** Cards for the options A, B and C of one group. */
  function show(bounds: object, inputs: object = {}) {
    TestBed.configureTestingModule({ providers: [provideRootState()] });
    const productForm = liveForm(
      rawGroup('Group', bounds, ...['A', 'B', 'C'].map((name) => rawOption(name))),
    );
    const [group] = productForm.productFormGroup.groups;
    const application = TestBed.inject(ApplicationRef);
    const openModal = vi.fn();
    // The cards share one form element in the document because radio buttons of one name exclude
    // each other within a form, and an input fires change only while connected.
    const host = document.body.appendChild(document.createElement('form'));
    onTestFinished(() => host.remove());
    for (const control of group.options) {
      const card = createComponent(CustomCheckboxCardPdpComponent, {
        environmentInjector: application.injector,
      });
      for (const [name, value] of Object.entries({ productForm, control, ...inputs }))
        card.setInput(name, value);
      card.instance.openModal.subscribe(openModal);
      host.append(card.location.nativeElement);
      application.attachView(card.hostView);
    }
    // The inputs exist only after this first rendering, so the query has to follow it.
    TestBed.tick();
    const boxes = [...host.querySelectorAll('input')];
    const tap = (names: string) => {
      for (const name of names) {
        boxes['ABC'.indexOf(name)].click();
        // Renders after every click, so that the next one meets inputs already updated, for
        // instance disabled by a full group.
        TestBed.tick();
      }
    };
    // Relies on each input's id starting with the option's name.
    const ticked = () => boxes.flatMap(({ checked, id }) => (checked ? id[0] : [])).join('');
    return { host, group, productForm, boxes, openModal, tap, ticked };
  }

  const counted = { supportschoicequantities: true, maxaggregatequantity: 2 };

  // Each row runs in both layouts. In 'ABCAC' the first two clicks reach the total of 2, C is
  // refused, the second A frees a place and the last C takes it, which leaves BC. In 'ABB' B
  // replaces A, and clicking B again doesn't untick it.
  it.each(
    [
      ['a required group', { mandatory: true }, 'radio', 'AB', 'B'],
      [
        'a required pick-one group',
        { mandatory: true, minselects: 1, maxselects: 1 },
        'checkbox',
        'ABB',
        'B',
      ],
      ['a full group', { maxselects: 2 }, 'checkbox', 'ABC', 'AB'],
      ['a group at its total', counted, 'checkbox', 'ABCAC', 'BC'],
      ['a required group that counts', { ...counted, mandatory: true }, 'checkbox', 'ABA', 'B'],
      [
        'a shared-out group',
        { ...counted, metadata: [{ key: 'distribute', value: 'auto' }] },
        'checkbox',
        'ABC',
        'AB',
      ],
    ].flatMap((row) => ['default', 'accordionLayout'].map((layout) => [layout, ...row])) as [
      string,
      string,
      object,
      string,
      string,
      string,
    ][],
  )('in the layout %s shows what the form holds in %s', (layout, _, bounds, type, taps, chosen) => {
    const { group, boxes, tap, ticked } = show(bounds, { layout });
    tap(taps);
    expect([boxes[0].type, ticked(), group.value.subText.join('')]).toEqual([type, chosen, chosen]);
  });

  // With `maxselects` 1 the selector disappears, unless a minimum above 1, such as 2 here, makes
  // the guest take several of that option.
  it.each([
    [counted, 1],
    [{ ...counted, maxselects: 1 }, 0],
    [{ ...counted, maxselects: 1, minchoicequantity: 2 }, 1],
    [{ mandatory: true }, 0],
  ])('offers a quantity only where the group takes one: %o', (bounds, steppers) => {
    const { host, tap } = show(bounds);
    tap('A');
    expect(host.querySelectorAll('app-custom-quantity-selector')).toHaveLength(steppers);
  });

  it.each([
    ['default', {}, 1, 'A'],
    ['accordionLayout', {}, 0, ''],
    ['accordionLayout', { mandatory: true }, 1, 'A'],
  ])(
    'with nested groups, chosen in the layout %s of %o, asks for the dialog %i times',
    (layout, bounds, times, left) => {
      const { group, productForm, openModal, tap, ticked } = show(bounds, { layout, enableModalClick: true });
      // A is already chosen when it is tapped. An accordion checkbox then unticks without a
      // dialog, while a radio button can't be unticked and asks for the dialog again, as the
      // default layout does.
      productForm.select(group.options[0]);
      TestBed.tick();
      tap('A');
      expect([openModal.mock.calls.length, ticked()]).toEqual([times, left]);
    },
  );
});
