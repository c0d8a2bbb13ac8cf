/*
 * Checks that switching the contactless request on and off again gives back the guest's own text,
 * whether there was some or none. Each case fills the form from a basket, toggles twice and
 * compares flag and text after each step.
 */
import { TestBed } from '@angular/core/testing';
import { Basket } from '../../../core/models/basket/basket';
import { provideTexts } from '../../../core/texts/provide-texts';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { DeliveryForm } from './delivery-form';

it.each([
  [null, 'Please leave at my door.'],
  ['The bell says Moreno.', 'Please leave at my door. The bell says Moreno.'],
])('a contactless delivery to an address with the instructions %j', (own, asked) => {
  // An empty object serves for the actions, because only save calls them.
  TestBed.configureTestingModule({
    providers: [provideTexts(), DeliveryForm, { provide: AppStateActions, useValue: {} }],
  });
  const delivery = TestBed.inject(DeliveryForm);
  const state = () => [delivery.contactlessDelivery(), delivery.form.value.specialInstructions ?? ''];

  delivery.fillIn(new Basket({ deliveryaddress: { specialinstructions: own } }));
  expect(state()).toEqual([false, own ?? '']);
  delivery.toggleContactlessDelivery();
  expect(state()).toEqual([true, asked]);
  delivery.toggleContactlessDelivery();
  expect(state()).toEqual([false, own ?? '']);
});
