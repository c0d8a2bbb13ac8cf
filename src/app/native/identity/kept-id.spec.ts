/*
 * Checks that an id is reused while it is stored, made anew once storage is cleared, and held in
 * memory when storage throws.
 */
import { keptId } from './kept-id';

describe('keptId', () => {
  let made = 0;
  const id = (key: string) => keptId('localStorage', key, () => `id ${++made}`);

  afterEach(() => vi.restoreAllMocks());

  it('stays the same for as long as it is kept', () => {
    const first = id('a');
    expect(id('a')).toBe(first);
    localStorage.clear();
    expect(id('a')).not.toBe(first);
  });

  it.each(['getItem', 'setItem'] as const)('lasts as long as the page when %s fails', (call) => {
    vi.spyOn(Storage.prototype, call).mockImplementation(() => {
      throw new DOMException('no', 'SecurityError');
    });
    // When setItem fails, the first id made is dropped and a second is kept in memory.
    const first = id(call);
    expect(id(call)).toBe(first);
  });
});
