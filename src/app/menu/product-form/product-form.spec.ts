/*
 * Drives a ProductForm without Angular's injector or a backend: small groups are built from plain
 * rules, short strings of moves stand for the guest's taps, and the outcome is read back as an
 * equally short string. The tests follow a form from its first choices through the rules that
 * correct each tap to validation, prices and the choices that are sent. The last ones work on a
 * copy of a group or an option, which reaches the form only when it is written back.
 */
import type { TranslateService } from '@ngx-translate/core';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { ModifierGroup } from '../../core/models/menu/modifiers';
import type { GroupNode } from './form-nodes';
import type { ProductAdder } from './product-adder';
import { ProductForm } from './product-form';

/**
 * A limit of 0 means no limit, so a test names only the rules that it is about.
 */
const unbounded = { minselects: 0, maxselects: 0, maxchoicequantity: 0, maxaggregatequantity: 0 };
const counted = { supportschoicequantities: true };
const marked = (key: string, value: string) => ({ metadata: [{ key, value }] });

/** An option is its name, which is its id too; a "*" makes it a default. */
const option = (name: string, more = {}) => ({
  id: name[0],
  name: name[0],
  isdefault: name.endsWith('*'),
  ...more,
});
/**
 * The given rules override the unbounded ones. A string becomes an option, so `...'ABC'` makes
 * three; an object is taken as it is, for options with prices or groups below them.
 */
const group = (rules: object, ...options: (string | object)[]) => ({
  ...unbounded,
  ...rules,
  options: options.map((entry) => (typeof entry === 'string' ? option(entry) : entry)),
});

/**
 * The adder is an empty object, so a form from here can't be added to the bag. The translator
 * gives back the last part of the key, which is what the expected hints contain. Without a line
 * the form is for a new one; with a line, even one that has no choices, it edits.
 */
function build(groups: object[], line?: object) {
  const translate = { instant: (key: string) => key.split('.').at(-1) };
  const form = new ProductForm({} as ProductAdder, translate as TranslateService);
  const product = new CategoryProduct({ id: 1, cost: 5, basecalories: 100 });
  form.productForm(
    product,
    groups.map((raw) => new ModifierGroup(raw)),
    true,
    line && new BasketProduct(line),
  );
  return { form, top: form.productFormGroup.groups[0], find: (id: string) => form.optionListMap.get(id)! };
}

/** "A" taps the card of option A, and "A3" steps it to 3. */
function play(node: GroupNode, moves: string) {
  // Takes a move apart by its characters, so a quantity has one digit. The filter drops the empty
  // move that splitting an empty string leaves.
  for (const [name, quantity] of moves.split(' ').filter(Boolean)) {
    const target = node.options.find(({ value }) => value.name === name)!;
    // The quantity is still text here, so "0" counts as given and deselects the option instead of
    // tapping its card.
    if (quantity) target.patchValue({ quantity: Number(quantity), selected: quantity !== '0' });
    else target.controls.selected.setValue(!target.value.selected);
  }
}

/** "A2 C1": the options that are selected or have a quantity. */
const chosen = ({ value }: GroupNode) =>
  value.options
    .filter(({ selected, quantity }) => selected || quantity)
    .map(({ name, selected, quantity }) => `${name}${quantity}${selected ? '' : ' unselected'}`)
    .join(' ');

const sent = (form: ProductForm) =>
  form
    .buildBasketOptions(form.productFormGroup.value.modifiers, new BasketProduct())
    .choices.map(({ choiceid, quantity }) => `${choiceid}${quantity}`)
    .join(' ');

/**
 * The total of 2 stands for two sides: one option alone gets 2, and two options get 1 each.
 */
const halves = { ...counted, ...marked('sides', 'half-whole'), maxaggregatequantity: 2 };
const shared = (most: number) => ({
  ...counted,
  ...marked('distribute', 'auto'),
  maxaggregatequantity: most,
});
/**
 * The total stays at 4 while options come and go. After A and B each has 2; C then takes 1 of A's,
 * which gives A1 B2 C1, and D takes 1 of B's. With four options at 1 none has a half to spare, so
 * E is refused. When B leaves A1 B2 C1, its 2 go to A, which makes A3 C1.
 */
const halfSides = { ...counted, ...marked('sides', 'half-side'), maxaggregatequantity: 4 };

describe('Choosing in a group', () => {
  // Each row has the group's rules, the moves and the choices left at the end. A move that breaks
  // a limit leaves what was there before: with a total of 3, A1 B2 is full, so the step to B3
  // changes nothing. Automatic sharing gives what doesn't divide evenly to the earlier choice, so
  // 4 among three becomes 2, 1 and 1.
  it.each([
    ['a tap gives quantity 1, a second none', {}, 'A B A', 'B1'],
    ['a step to 0 deselects', counted, 'A A2 A0', ''],
    ['a mandatory group holds one choice', { mandatory: true }, 'A B', 'B1'],
    ['and keeps its last one', { mandatory: true }, 'A A', 'A1'],
    ['one that asks for two holds both', { mandatory: true, minselects: 2 }, 'A B', 'A1 B1'],
    ['an optional pick-one group can be changed back', { maxselects: 1 }, 'A B A', 'A1'],
    ['a required group with quantities can be emptied', { ...counted, mandatory: true }, 'A A', ''],
    ['one option too many is taken back', { ...counted, maxselects: 2 }, 'A B C', 'A1 B1'],
    ['a step over the limit of an option', { ...counted, maxchoicequantity: 3 }, 'A A3 A4', 'A3'],
    ['a step below its minimum', { ...counted, minchoicequantity: 2 }, 'A A2 A1', 'A2'],
    ['a first tap may stay below the minimum', { ...counted, minchoicequantity: 2 }, 'A', 'A1'],
    ['a step over the limit of the group', { ...counted, maxaggregatequantity: 3 }, 'A B B2 B3', 'A1 B2'],
    ['a tap over it ends unselected', { ...counted, maxaggregatequantity: 2 }, 'A A2 B', 'A2'],
    ['and can be made once there is room', { ...counted, maxaggregatequantity: 2 }, 'A A2 B A1 B', 'A1 B1'],
    ['limits of 0 limit nothing', counted, 'A A9', 'A9'],
    ['one side is whole', halves, 'A', 'A2'],
    ['a third side finds no room', halves, 'B C A', 'B1 C1'],
    ['the side that is left becomes whole', halves, 'A B A', 'B2'],
    ['the new option gets the smaller share', shared(3), 'B A', 'A1 B2'],
    ['four among three', shared(4), 'A B C', 'A2 B1 C1'],
    ['nothing is shared without a maximum', shared(0), 'A B', 'A1 B1'],
    ['a half side takes half of the first that can spare it', halfSides, 'A B C', 'A1 B2 C1'],
    ['and leaves its share to the first', halfSides, 'A B C B', 'A3 C1'],
    ['a step of a half side moves its partner', halfSides, 'A B B1', 'A3 B1'],
    ['a step that leaves the partner less than nothing', halfSides, 'A B C C3', 'A1 B2 C1'],
    ['a fifth half side finds no room', halfSides, 'A B C D E', 'A1 B1 C1 D1'],
  ])('%s', (_, rules, moves, outcome) => {
    const { top } = build([group(rules, ...'ABCDE')]);
    play(top, moves);
    expect(chosen(top)).toBe(outcome);
  });

  // An option is blocked only if choosing it would find no room. A required pick-one group swaps
  // its choice, so it stays open. Half and half has its total of 2 after one side, but that side
  // can shrink to 1 for another; after the second side nothing can give way.
  it.each([
    ['a full optional group', { maxselects: 2 }, 'A B', true],
    ['one that has room again', { maxselects: 2 }, 'A B A', false],
    ['a group at its total', { ...counted, maxaggregatequantity: 2 }, 'A A2', true],
    ['a required pick-one group', { mandatory: true, minselects: 1, maxselects: 1 }, 'A', false],
    ['half and half after the first side', { ...halves, maxselects: 2 }, 'A', false],
    ['half and half after the second', { ...halves, maxselects: 2 }, 'A B', true],
  ])('whether %s blocks another option', (_, rules, moves, isBlocked) => {
    const { form, top, find } = build([group(rules, ...'ABC')]);
    play(top, moves);
    expect(form.isBlocked(find('C'))).toBe(isBlocked);
  });

  it("tells of a tap once, with its outcome, and leaves a radio button's 1 in place", () => {
    // A starts out chosen, so the tap on B also takes A back. Listeners must get both changes in
    // one message, never a state with two choices or none.
    const { form, find } = build([group({ mandatory: true }, 'A*', 'B')]);
    const heard: string[][] = [];
    form.productFormGroup.valueChanges.subscribe(({ modifiers }) => heard.push(modifiers[0].subText));
    // A radio button writes 1 instead of true, and the rules must not replace it, as the last
    // expected value shows.
    find('B').controls.selected.setValue(1);
    expect([heard, form.revision(), find('B').value.selected]).toEqual([[['B']], 1, 1]);
  });

  it('applies no rules after its release', () => {
    const { form, top } = build([group({}, 'A')]);
    form.killSubs();
    play(top, 'A');
    // The control still takes the tap, but no rule gives the option its quantity, hence "A0".
    expect([chosen(top), form.revision()]).toEqual(['A0', 0]);
  });
});

describe('The first choices of a form', () => {
  const hidden = marked('display', 'hidden');
  const line = (...choices: [string, number][]) => ({
    choices: choices.map(([optionid, quantity]) => ({ optionid, quantity })),
  });

  // An edited line that lacks a default shows that the guest took it off, so the default isn't put
  // back. A required hidden group is the exception, because the guest couldn't answer it; there
  // the default steps in only while the line has no choice of that group.
  it.each([
    ['a new line has the defaults', {}, undefined, 'A1'],
    ['an edited one its own choices', {}, line(['B', 2]), 'B2'],
    ['and none where the guest took the default off', {}, line(), ''],
    ['nor in a hidden group, which some forms show', hidden, line(), ''],
    ['a "super-hidden" one, which guests see, has none', marked('display', 'super-hidden'), line(), ''],
    ['a required hidden group takes them', { ...hidden, mandatory: true }, line(), 'A1'],
    ['but none beside its answer', { ...hidden, minselects: 1 }, line(['B', 1]), 'B1'],
  ])('%s', (_, rules, edited, outcome) => {
    expect(chosen(build([group(rules, 'A*', 'B')], edited).top)).toBe(outcome);
  });

  it('have the defaults below an option that the edited line lacks, and its own choices below the others', () => {
    // The nested group's one option has the small letter as its id and is a default.
    const nested = (id: string) => option(id, { modifiers: [group({}, `${id}*`.toLowerCase())] });
    const { find } = build([group({}, nested('A'), nested('B'))], line(['A', 1]));
    // The line has A without "a", so "a" was taken off and stays off. It says nothing about what
    // lies below B, so "b" is ready in case the guest chooses B.
    expect(['A', 'B'].map((id) => chosen(find(id).groups[0]))).toEqual(['', 'b1']);
  });

  it('leave a required group open when the menu no longer has what the edited line chose', () => {
    // C isn't among the options any more. Falling back on the default A would order something that
    // the guest didn't choose, so the form can't be added until the group is answered.
    const { form, top } = build([group({ mandatory: true }, 'A*', 'B')], line(['C', 1]));
    expect([chosen(top), form.isAddable()]).toEqual(['', false]);
  });
});

describe('Validation', () => {
  const required = { ...counted, mandatory: true };

  // One tap gives quantity 1, which is below both 2 for the option and 3 for the group, so both
  // errors appear; A3 meets both. The last row shows that an optional group isn't held to its
  // minimum total. In the third row the surplus choice stays and is reported, unlike in the
  // counted group further up, which takes it back.
  it.each([
    [{ mandatory: true }, '', ['noSelection']],
    [{ minselects: 2 }, 'A', ['minSelects']],
    [{ minselects: 1, maxselects: 2 }, 'A B C', ['maxSelects']],
    [
      { ...required, minchoicequantity: 2, minaggregatequantity: 3 },
      'A',
      ['minChoiceQuantity', 'minAggregateQuantity'],
    ],
    [{ ...required, minchoicequantity: 2, minaggregatequantity: 3 }, 'A A3', []],
    [{ ...counted, minaggregatequantity: 3 }, 'A', []],
  ])('of %o after "%s" finds %o', (rules, moves, errors) => {
    const { form, top } = build([group(rules, ...'ABC')]);
    play(top, moves);
    // The errors are read before `isAddable` is called, so they must already be there from
    // building the form and the moves alone.
    expect([Object.keys(top.customErrors ?? {}), form.isAddable()]).toEqual([errors, !errors.length]);
  });

  it('counts a nested group only while its option is chosen', () => {
    const { form, top } = build([group({}, option('A', { modifiers: [group({ mandatory: true }, 'X')] }))]);
    // The moves build on each other in one form: nothing chosen, A on, A off. X is never chosen,
    // so its required group blocks the form only in between.
    const answers = ['', 'A', 'A'].map((move) => (play(top, move), form.isAddable()));
    expect(answers).toEqual([true, false, true]);
  });

  // Without any limit the hint names the number of options, here 3. An explanation text takes
  // precedence over the hint for sides.
  it.each([
    [{ mandatory: true }, 'Choose 1'],
    [{ maxaggregatequantity: 4 }, 'choose_up_to 4'],
    [{}, 'choose_up_to 3'],
    [{ minselects: 2, maxselects: 2 }, 'Choose 2'],
    [{ minselects: 1, maxselects: 3 }, 'choose_up_to 3'],
    [halves, 'select_side_or_half_and_half'],
    [{ ...halves, explanationtext: 'Any side' }, 'Any side'],
  ])('hints at the rules %o with "%s"', (rules, hint) => {
    const { form, top } = build([group(rules, ...'ABC')]);
    expect(form.howManyCanBeSelectedLabel(top)).toBe(hint);
  });
});

describe('What is chosen', () => {
  // The star decides whether the nested option is a default. Y is one, but B isn't chosen, so Y
  // must be missing from both the choices sent and the totals.
  const below = (name: string) => ({ modifiers: [group({}, option(name, { cost: 0.1, basecalories: 5 }))] });
  const groups = [
    group(
      counted,
      option('A*', { cost: 0.7, basecalories: 20, maxcalories: 30, ...below('X*') }),
      option('B', below('Y*')),
    ),
    group(halves, option('H', { basecalories: 100 }), option('I', { basecalories: 40 })),
  ];

  it('is sent flat, children after their parent, and priced by quantity with sides at half their calories', () => {
    const { form, top } = build(groups);
    play(top, 'A2');
    play(form.productFormGroup.groups[1], 'H I');
    expect(sent(form)).toBe('A2 X1 H1 I1');
    expect(form.calculateCostAndCaloriesNoPromise()).toEqual({
      cost: 6.5,
      baseCalories: 215,
      maxCalories: 235,
    });
    expect(top.value.subText).toEqual(['2 x A']);
  });
});

describe("A dialog's copy", () => {
  it('keeps the rules, and changes nothing in the form until it is written back', () => {
    const { form, top, find } = build([group({ mandatory: true }, 'A*', 'B')]);
    const copy = form.copyFormControl(top);
    play(copy, 'B');
    // Looking up B must still lead to the form's own option and group, not to those of the copy.
    expect([chosen(copy), chosen(top), find('B').group]).toEqual(['B1', 'A1', top]);
  });

  it('is written back as one change, whatever limits lie on the way, and the rules go on from there', () => {
    const { form, top } = build([group({ ...counted, maxaggregatequantity: 2 }, ...'ABC')]);
    play(top, 'C C2');
    const copy = form.copyFormControl(top);
    play(copy, 'C A B');
    const before = form.revision();
    // The form holds C2, which fills the total of 2, and the copy holds A1 B1. Were the limits
    // applied option by option, A would find no room while C is still there. The write therefore
    // has to land as a whole and raise the revision by one.
    form.writeBack(copy, top);
    expect([chosen(top), top.value.subText, form.revision() - before]).toEqual(['A1 B1', ['A', 'B'], 1]);
    // The group is full again, so this tap must be refused, which shows that the rules still
    // listen after the write.
    play(top, 'C');
    expect(chosen(top)).toBe('A1 B1');
  });

  it('of an option replaces the choice before it, with what was chosen below', () => {
    const nested = { modifiers: [group({ mandatory: true }, 'X*', 'Y')] };
    const { form, find } = build([group({ mandatory: true }, 'A*', option('B', nested))]);
    const copy = form.copyFormControl(find('B'));
    // Both steps touch only the copy; in the form A gives way to B when the copy is written back.
    form.select(copy);
    play(copy.groups[0], 'Y');
    form.writeBack(copy, find('B'));
    expect(sent(form)).toBe('B1 Y1');
  });

  it('keeps an emptied group empty, below an option too', () => {
    const { form, top, find } = build([group({}, option('A*', { modifiers: [group({}, 'X*')] }))]);
    // Takes off the nested default first and then A itself. A copy that applied the defaults again
    // would bring either of them back.
    play(find('A').groups[0], 'X');
    play(top, 'A');
    expect(chosen(form.copyFormControl(top))).toBe('');
    expect(chosen(form.copyFormControl(find('A')).groups[0])).toBe('');
  });
});
