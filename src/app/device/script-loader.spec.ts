/*
 * Loads a script through TemplateService and settles it by hand, by dispatching `load` or `error`
 * on the element in the page's head. The cases check that callers share one element and that a
 * failure leaves nothing behind.
 */
import { TestBed } from '@angular/core/testing';
import { TemplateService } from './script-loader';

describe('TemplateService', () => {
  const address = 'https://vault.example/card.js';
  const elements = () => [...document.head.querySelectorAll<HTMLScriptElement>(`script[src="${address}"]`)];
  const settle = (event: 'load' | 'error') => elements().at(-1)!.dispatchEvent(new Event(event));

  // The tests share one document, so a leftover element would be counted by the next.
  afterEach(() => elements().forEach((element) => element.remove()));

  it('adds a script once, for all who ask while it loads and after', async () => {
    const service = TestBed.inject(TemplateService);
    // Both calls come before the event, so the second gets the promise of the first.
    const both = Promise.all([service.loadScript(address), service.loadScript(address)]);
    settle('load');
    const loaded = { script: address, loaded: true, status: 'Loaded' };
    expect(await both).toEqual([loaded, loaded]);
    expect(await service.loadScript(address)).toEqual({ ...loaded, status: 'Already Loaded' });
    expect(elements()).toHaveLength(1);
  });

  it('tries a script again that failed', async () => {
    const service = TestBed.inject(TemplateService);
    const failing = service.loadScript(address);
    settle('error');
    expect(await failing).toMatchObject({ loaded: false });
    // The failed entry is gone, which is what lets the next call add a new element.
    expect(service.scripts).toEqual({});
    const again = service.loadScript(address);
    settle('load');
    expect(await again).toMatchObject({ loaded: true, status: 'Loaded' });
  });
});
