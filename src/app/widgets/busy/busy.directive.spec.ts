/*
 * Drives the directive through a host whose signal feeds `appBusy`, and looks for the cover as a
 * direct child of the region. The steps share one fixture, so each starts from the state that the
 * one before left.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BusyDirective } from './busy.directive';

@Component({ imports: [BusyDirective], template: '<section [appBusy]="work()"></section>' })
class Host {
  readonly work = signal<Promise<unknown> | boolean | undefined>(undefined);
}

it('covers its region while the latest work is pending', async () => {
  const fixture = TestBed.createComponent(Host);
  const { work } = fixture.componentInstance;
  const isCovered = async () => {
    // Settled promises run their callbacks before this timer fires, so the flag has changed by the
    // time the view is awaited.
    await new Promise((next) => setTimeout(next));
    await fixture.whenStable();
    return !!fixture.nativeElement.querySelector('section > default-busy');
  };
  expect(await isCovered()).toBe(false);

  let endFirst!: () => void;
  let failSecond!: () => void;
  work.set(new Promise<void>((resolve) => (endFirst = resolve)));
  expect(await isCovered()).toBe(true);
  work.set(new Promise((_, reject) => (failSecond = () => reject(new Error('offline')))));
  await isCovered();
  // The first promise has been replaced by now: its end must not lift the cover that the second
  // still needs.
  endFirst();
  expect(await isCovered()).toBe(true);
  failSecond();
  expect(await isCovered()).toBe(false);

  work.set(true);
  expect(await isCovered()).toBe(true);
  work.set(false);
  expect(await isCovered()).toBe(false);
});
