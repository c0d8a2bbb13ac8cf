import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { PlatformLocation } from '@angular/common';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { ProductFormLayout, ProductPageLayout } from '../../core/models/enums';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import { PopoverService } from '../../widgets/popover/popover.service';
import { CustomLocationProductComponent } from './custom-location-product.component';

describe('The product page as a dialog', () => {
  let app: HeadlessApp;
  afterEach(() => app.close());

  async function open() {
    const dismiss = vi.fn().mockResolvedValue(true);
    const presentPopover = vi.fn();
    app = new HeadlessApp([
      provideRouter([]),
      provideTranslateService(),
      { provide: ModalController, useValue: { dismiss } },
      { provide: PopoverService, useValue: { presentPopover } },
    ]);
    await app.actions.createBasket(allModes);
    const onPopState = vi.spyOn(TestBed.inject(PlatformLocation), 'onPopState');
    const { selectedLocation, selectedMenu } = app.state;
    const { componentRef, nativeElement } = TestBed.createComponent(CustomLocationProductComponent);
    const inputs = {
      modalView: true,
      selectedLocation,
      selectedMenu,
      categoryProduct: findProductByProperty('name', 'Brown Sugar Milk Tea', selectedMenu),
      pdpLayout: ProductPageLayout.PRODUCT_IMAGE_RIGHT,
      pdpFormType: ProductFormLayout.MODAL_DEFAULT,
    };
    for (const [name, value] of Object.entries(inputs)) componentRef.setInput(name, value);
    const addButton = await vi.waitUntil(() =>
      (nativeElement as HTMLElement).querySelector<HTMLElement>('.submit app-button button'),
    );
    const stepBack = () =>
      onPopState.mock.calls.forEach(([listener]) => listener({ type: 'popstate', state: null }));
    return { addButton, dismiss, presentPopover, stepBack };
  }

  it('closes as soon as the product is sent, and then tells the guest', async () => {
    const { addButton, dismiss, presentPopover } = await open();
    addButton.click();
    expect(dismiss).toHaveBeenCalledOnce();
    await vi.waitFor(() => expect(presentPopover).toHaveBeenCalledOnce());
    expect(app.bag).toEqual(['1 Brown Sugar Milk Tea']);
  });

  it('closes on a step back', async () => {
    const { dismiss, stepBack } = await open();
    stepBack();
    expect(dismiss).toHaveBeenCalledOnce();
  });
});
