import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { injectPart } from './load-part';

@Injectable({ providedIn: 'root' })
class Wallet {}

it('asks again for a service whose code did not arrive', async () => {
  const load = vi.fn(async () => ({ Wallet })).mockRejectedValueOnce(new Error('offline'));
  const wallet = TestBed.runInInjectionContext(() => injectPart(load, (part) => part.Wallet));
  await expect(wallet()).rejects.toThrow('offline');
  expect(await wallet()).toBe(TestBed.inject(Wallet));
});
