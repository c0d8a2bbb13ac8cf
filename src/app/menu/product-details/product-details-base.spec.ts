/*
 * Reads the computed texts straight from the component, without rendering, for products that
 * differ only in their metadata. The cases cover the allergen sentence, the notes that override
 * the product's description, and the fallbacks without any notes.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { ProductDetailsComponent } from './product-details.component';

describe('The details of a product', () => {
  function show(metadata: Record<string, string>) {
    // The class injects ModalController as it is created; an empty object will do, since no case
    // closes the dialog.
    TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: {} }] });
    const { componentRef, componentInstance } = TestBed.createComponent(ProductDetailsComponent);
    const entries = Object.entries(metadata).map(([key, value]) => ({ key, value }));
    componentRef.setInput(
      'categoryProduct',
      new CategoryProduct({ name: 'Pie', description: 'Warm', metadata: entries }),
    );
    return componentInstance;
  }

  it.each([
    [['milk'], 'Contains milk.'],
    [['milk', 'egg', 'soy'], 'Contains milk, egg and soy.'],
  ])('name the allergens %o', (names, sentence) => {
    const details = show({ 'allergen-data': JSON.stringify(names.map((name) => ({ name }))) });
    expect(details.allergenList()).toBe(sentence);
  });

  it("prefer the menu owner's notes", () => {
    // The text holds backslashes before its quotes, which plain JSON.parse would reject, so
    // metadataList has to cope with them.
    const details = show({ description: 'Sour cherries', 'nutritional-data': '[{\\"fat\\":9}]' });
    expect([details.itemDescription(), details.nutrionalData()]).toEqual(['Sour cherries', [{ fat: 9 }]]);
  });

  it('do without notes', () => {
    const details = show({});
    // A missing nutrition list reads as an empty array, but a missing allergen list as null.
    expect([details.itemDescription(), details.nutrionalData(), details.allergenList()]).toEqual([
      'Warm',
      [],
      null,
    ]);
  });
});
