/*
 * Checks how an option's metadata is searched for flavor icons, information and pizza entries,
 * including values that aren't valid JSON.
 */
import { findInfoEntry, findPizzaEntry, hasFlavorIcon } from './option-metadata';

/**
 * Keeps the order in which the keys are written, which the rows about the first match depend on.
 */
const entries = (record: Record<string, string>) =>
  Object.entries(record).map(([key, value]) => ({ key, value }));

describe('option metadata', () => {
  // Broken JSON is logged as an error on purpose, so the console is muted.
  beforeEach(() => vi.spyOn(console, 'error').mockReturnValue());
  afterEach(() => vi.restoreAllMocks());

  it.each([
    ['[{\\"key\\":\\"spicy\\"}]', true],
    ['[{"key":"sweet"}]', false],
    ['{"key":"spicy"}', false],
    ['[{spicy', false],
  ])('reads the flavor icons %s', (value, isSpicy) => {
    expect(hasFlavorIcon(entries({ 'flavor-preference-data': value }), 'spicy')).toBe(isSpicy);
  });

  // The first matching key decides alone: 'none' doesn't parse, and the description after it isn't
  // tried.
  it.each<[Record<string, string>, string | undefined]>([
    [{ 'nutritional-data': '[]', 'long-description': 'Hot' }, 'nutritional-data'],
    [{ 'long-description': 'Hot', 'nutritional-data': '[]' }, 'long-description'],
    [{ 'nutritional-data': 'none', 'long-description': 'Hot' }, undefined],
    [{ 'old-nutritional-data': '[]' }, undefined],
  ])('finds what an option with %o tells about itself', (metadata, key) => {
    expect(findInfoEntry(entries(metadata))?.key).toBe(key);
  });

  it('finds pizza entries by key and value', () => {
    const metadata = entries({ premium: 'left', 'pizza-display': 'whole', 'pizza-topping': 'left' });
    expect(findPizzaEntry(metadata)?.key).toBe('pizza-display');
    // Passes over 'pizza-display', whose value is 'whole', and 'premium', whose key doesn't match.
    expect(findPizzaEntry(metadata, '^pizza', 'left')?.key).toBe('pizza-topping');
    expect(findPizzaEntry(metadata, undefined, 'left')).toBeNull();
  });
});
