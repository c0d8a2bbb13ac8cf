/*
 * Pins where an option's name is cut into label and sub-label, and when an input id exists.
 */
import { optionInputId, splitLabel, splitSubLabel } from './option-names';

describe('option names', () => {
  // Only the first two pieces between opening brackets are read, so "(vegan)" is lost, and an
  // empty name gives undefined twice.
  it.each([
    ['Ranch', 'Ranch', undefined],
    ['Ranch (2 oz)', 'Ranch ', '2 oz'],
    ['Ranch (2 oz)(vegan)', 'Ranch ', '2 oz'],
    ['Ranch (2 oz) new', 'Ranch ', '2 oz |  new'],
    ['', undefined, undefined],
  ])('splits "%s" at its bracket', (name, label, subLabel) => {
    expect([splitLabel(name), splitSubLabel(name)]).toEqual([label, subLabel]);
  });

  it('makes an input id only of a name and a group', () => {
    expect(optionInputId({ name: 'Extra  Hot Shot', optiongroup_id: 42 })).toBe('Extra-Hot-Shot-42-checkbox');
    expect(optionInputId({ name: 'Extra Shot', optiongroup_id: null })).toBeUndefined();
  });
});
