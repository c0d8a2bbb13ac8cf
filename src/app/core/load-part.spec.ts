import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { extractErrorMessage } from './http/failures';
import { injectPart, loadPart } from './load-part';

@Injectable({ providedIn: 'root' })
class Wallet {}

it('asks again for a service whose code did not arrive', async () => {
  const load = vi.fn(async () => ({ Wallet })).mockRejectedValueOnce(new Error('offline'));
  const wallet = TestBed.runInInjectionContext(() => injectPart(load, (part) => part.Wallet));
  await expect(wallet()).rejects.toThrow('offline');
  expect(await wallet()).toBe(TestBed.inject(Wallet));
});

it('keeps the browser’s words about a missing file from the guest', async () => {
  const offline = new TypeError('Importing a module script failed.');
  const failure = await loadPart(() => Promise.reject(offline)).catch((reason: unknown) => reason);
  expect(failure).toMatchObject({ cause: offline });
  expect(extractErrorMessage(failure)).toBeNull();
});
