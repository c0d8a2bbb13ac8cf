import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../testing/headless-app';
import { provideTexts } from '../core/texts/provide-texts';
import { OrderService } from './order.service';

describe("The refresh of a guest's orders", () => {
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp([provideTexts()]);
  });
  afterEach(() => app.close());

  it('asks nothing while nobody is signed in', async () => {
    await TestBed.inject(OrderService).doRefresh();
    expect(app.backend.sent).toEqual([]);
  });

  it('settles although a list fails', async () => {
    await app.signIn();
    const recent = vi.spyOn(app.actions, 'getRecentOrders').mockRejectedValue(new Error('Offline'));
    await TestBed.inject(OrderService).doRefresh();
    expect(recent).toHaveBeenCalled();
  });
});
