import { defer } from 'rxjs';
import { QuietPreloading } from './quiet-preloading';

describe('QuietPreloading', () => {
  let strategy: QuietPreloading;
  let loaded: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    strategy = new QuietPreloading();
    loaded = [];
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  /** As the router does after every navigation, with each section that isn't there yet. */
  function offer(...paths: string[]) {
    for (const path of paths)
      strategy.preload({ path }, () => defer(async () => loaded.push(path))).subscribe();
  }

  async function pressAndWait(milliseconds: number) {
    window.dispatchEvent(new Event('pointerdown'));
    await vi.advanceTimersByTimeAsync(milliseconds);
  }

  it('loads nothing until a second after the first press, then one section at a time', async () => {
    offer('menu', 'dev', 'bag');
    await vi.advanceTimersByTimeAsync(60_000);
    await pressAndWait(1000);
    expect(loaded).toEqual([]);
    await vi.advanceTimersToNextTimerAsync();
    expect(loaded).toEqual(['menu']);
    await vi.runAllTimersAsync();
    expect(loaded).toEqual(['menu', 'bag']);
  });

  it.each([
    ['is offline', { onLine: false }],
    ['saves data', { onLine: true, connection: { saveData: true } }],
  ])('leaves a section for later while the device %s', async (_, device) => {
    vi.stubGlobal('navigator', device);
    offer('menu');
    await pressAndWait(60_000);
    expect(loaded).toEqual([]);

    vi.stubGlobal('navigator', { onLine: true });
    offer('menu');
    await pressAndWait(60_000);
    expect(loaded).toEqual(['menu']);
  });
});
