/*
 * Checks the price and calorie lines and the lookups of nested groups on nodes taken from live
 * forms, so that selection states come from the form itself. Only the translator is stubbed.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { liveForm, rawGroup, rawOption } from '../../../testing/live-form';
import { CustomPdpService } from './custom-pdp.service';

describe('CustomPdpService', () => {
  let service: CustomPdpService;
  beforeEach(() => {
    // Answers '$' for the currency symbol and otherwise the last part of the key, so the expected
    // words need no translation file.
    const instant = (key: string) => (key.endsWith('currencySymbol') ? '$' : key.split('.').at(-1));
    TestBed.configureTestingModule({ providers: [{ provide: TranslateService, useValue: { instant } }] });
    service = TestBed.inject(CustomPdpService);
  });

  const optionWith = (fields: object) =>
    liveForm(rawGroup('Top', {}, rawOption('A', fields))).productFormGroup.groups[0].options[0];
  // Being a default, B starts out selected, which makes its cost and calories count towards the
  // option above it.
  const below = (fields: object, group = {}) => [
    rawGroup('Below', group, rawOption('B', { isdefault: true, ...fields })),
  ];
  const inDialog = { metadata: [{ key: 'layout', value: 'render-children-modal' }] };

  // In the fourth row 100 and 20.5 calories make 120.5, cut to 120, while the short label keeps to
  // the option's own 100. In the last row the nested 0.75 is left out because its group opens in a
  // dialog.
  it.each([
    [{ cost: 1.5, basecalories: 120 }, '+$1.50 | 120 Cal', '+$1.50, adds 120 cal.'],
    [{ cost: -1, basecalories: -50 }, '-50 Cal', '-$1.00'],
    [{ maxcalories: 300 }, '', 'removes 0 cal.'],
    [{ basecalories: 100, modifiers: below({ cost: 2, basecalories: 20.5 }) }, '100 Cal', 'adds 120 cal.'],
    [{ cost: 0.5, modifiers: below({ cost: -1.25 }) }, '+$0.50', '+$0.75'],
    [{ cost: 1.5, modifiers: below({ cost: 0.75 }, inDialog) }, '+$1.50', '+$1.50'],
  ])('labels an option of %o', (fields, short, full) => {
    const option = optionWith(fields);
    expect([service.basicCalorieAndPriceInfo(option), service.customGetSubLabel(option)]).toEqual([
      short,
      full,
    ]);
  });

  it("tells the calories less another option's", () => {
    const [light, rich] = [150, 200].map((basecalories) => optionWith({ basecalories }));
    // 150 less 200 gives -50, which replaces only the second word of the label.
    expect(service.customGetSubLabel(light, rich)).toBe('adds -50 cal.');
  });

  it('lists nested groups once by name, and only those of a selected option', () => {
    const asChild = rawGroup('Child', { metadata: [{ key: 'layout', value: 'render-option-as-child' }] });
    // Both groups share a name, so the ids tell which of them was kept.
    const sauce = (id: number) => rawGroup('Sauce', { id });
    const form = liveForm(
      rawGroup(
        'Top',
        {},
        rawOption('A', { modifiers: [sauce(1), asChild] }),
        rawOption('B', { modifiers: [sauce(2)] }),
      ),
    );
    const [group] = form.productFormGroup.groups;
    const listIds = (onlySelected = false) =>
      service.findChildGroupings(group, onlySelected).map(({ value }) => value.id);
    // With nothing selected both options are searched: the child layout is dropped, and the second
    // Sauce as a repeated name. Asking for selected ones only finds none.
    expect([listIds(), listIds(true), service.firstSideNotSelected(group)]).toEqual([[1], [], true]);
    form.select(group.options[1]);
    expect([listIds(), service.modifierSelectedOptionIndex(group)]).toEqual([[2], 1]);
  });
});
