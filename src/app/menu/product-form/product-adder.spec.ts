/*
 * Runs whole additions, from a form made by ProductFormService through the adder and the store's
 * actions to a simulated backend, and judges them by the resulting bag and the requests sent. Each
 * test starts with a basket of its own, so an expected bag lists all that was added. Failures are
 * arranged just before the press they should hit, by breaking matching calls of the backend or by
 * replacing an action with a spy.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { isOutage, provesNothing } from '../../core/http/failures';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import { EventStateActions } from '../../state/events/event-state-actions';
import { ProductFormService } from './product-form.service';

describe('Adding a form to the bag', () => {
  const tea = 'Brown Sugar Milk Tea';
  const juice = 'Apple Juice Box';
  const adding = /POST .*products/;
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp([provideTranslateService()]);
    await app.actions.createBasket(allModes);
  });
  afterEach(() => app.close());

  const find = (name: string) => findProductByProperty('name', name, app.state.selectedMenu)!;
  // The new metadata replaces the product's own list, and the copy leaves the product in the menu
  // as it was.
  const withMetadata = (name: string, key: string, value: string) =>
    new CategoryProduct({ ...find(name), metadata: [{ key, value }] });
  const groupsOf = (name: string) => app.actions.getModifiers(allModes, find(name), false);
  const choicesOf = (index: number) => app.state.basket!.products![index].choices.map(({ name }) => name);
  // Counts attempts, so a refused request counts as well.
  const countAdds = () => app.backend.sent.filter((call) => adding.test(call)).length;
  const forms = () => TestBed.inject(ProductFormService);

  /** Juice that brings two large teas along, and something that the menu doesn't have. */
  async function juiceWithTea() {
    // Takes the third size and the first ice, Large and Regular Ice. The rule names them by chain
    // ids, which the adder turns into the restaurant's own option ids.
    const [size, , ice] = await groupsOf(tea);
    const choices = [size.options[2], ice.options[0]].map((option) => ({
      chainchoiceid: option.chainoptionid,
      quantity: 1,
    }));
    const rules = [
      { chainproductid: find(tea).chainproductid, quantity: 2, choices },
      { chainproductid: 999_999, quantity: 1 },
    ];
    // The rules travel as JSON text in the metadata and come out as `productAddRules`. The adder
    // drops the one for 999999, as its lookup in the menu finds nothing.
    const product = withMetadata(juice, 'product-add', JSON.stringify(rules));
    return forms().productForm(product, [], true, null, app.state.selectedMenu);
  }

  it('adds a line and tells of it; editing changes that line and tells nothing', async () => {
    const told = vi.spyOn(TestBed.inject(EventStateActions), 'addedToBasket');
    const groups = await groupsOf(tea);
    await forms().productForm(find(tea), groups, true).addToBag(false, 'pdp');

    // The fourth argument, a line of the basket, makes this an edit of that line.
    const edit = forms().productForm(find(tea), groups, true, app.state.basket!.products![0]);
    edit.select(edit.productFormGroup.groups[0].options[0]);
    edit.productFormGroup.patchValue({ quantity: 3 });
    await edit.addToBag();

    expect([app.bag, choicesOf(0)]).toEqual([[`3 ${tea}`], ['Small', 'Regular Ice']]);
    expect(told.mock.calls).toMatchObject([[[{ addMethod: 'pdp', basketProduct: { name: tea } }]]]);
  });

  it('tops a companion up, counts only lines with its choices, and leaves menu and open product alone', async () => {
    // This tea has the default size, so it doesn't count towards the rule's two large ones: 2 - 0
    // = 2 are added with the first juice. With the second juice 2 - 2 = 0 are missing, and only
    // the juice is sent.
    await forms()
      .productForm(find(tea), await groupsOf(tea))
      .addToBag();
    const form = await juiceWithTea();
    const rules = JSON.stringify(form.categoryProduct.productAddRules);
    await form.addToBag();
    await form.addToBag();

    expect(app.bag).toEqual([`1 ${tea}`, `1 ${juice}`, `2 ${tea}`, `1 ${juice}`]);
    expect(choicesOf(2)).toEqual(['Large', 'Regular Ice']);
    expect(JSON.stringify(form.categoryProduct.productAddRules)).toBe(rules);
    expect(app.state.selectedProductModifiers).toBeFalsy();
  });

  it('fails when a companion fails, without sending the main line again', async () => {
    const form = await juiceWithTea();
    const add = app.actions.addToBasket;
    // The first call, for the juice, goes through; those after it, for the tea, fail until the
    // real action is put back.
    vi.spyOn(app.actions, 'addToBasket')
      .mockImplementationOnce(add)
      .mockRejectedValue([{ message: 'Sold out' }]);
    await expect(form.addToBag()).rejects.toEqual([{ message: 'Sold out' }]);
    expect(app.bag).toEqual([`1 ${juice}`]);

    vi.mocked(app.actions.addToBasket).mockImplementation(add);
    await form.addToBag();
    expect(app.bag).toEqual([`1 ${juice}`, `2 ${tea}`]);
  });

  describe('over a bad connection', () => {
    const juiceForm = () => forms().productForm(find(juice), []);
    // An equal line is in the basket beforehand, so finding a juice there doesn't prove that the
    // new one has arrived.
    beforeEach(() => juiceForm().addToBag());

    it.each([
      ['arrived', () => app.backend.loseAnswers(adding)],
      ['never arrived', () => app.backend.disconnect(adding)],
    ])('adds a line that %s only once, however often it is repeated', async (_, breakAdding) => {
      const form = juiceForm();
      breakAdding();
      // With the basket unreadable too, the form can't find out what became of its line and has to
      // report the outage.
      app.backend.disconnect(/GET \/baskets/);
      await expect(form.addToBag()).rejects.toSatisfy(isOutage);
      await expect(form.addToBag()).rejects.toBeDefined();
      app.backend.recover();
      expect(await form.addToBag()).toBeTruthy();
      expect(app.bag).toEqual([`1 ${juice}`, `1 ${juice}`]);
    });

    it('has changed a line also when that shows only after a while', async () => {
      const form = forms().productForm(find(juice), [], true, app.state.basket!.products![0]);
      form.productFormGroup.patchValue({ quantity: 3 });
      app.backend.loseAnswers(/PUT .*products/);
      app.backend.disconnect(/GET .baskets/);
      const changed = form.addToBag();
      // Waits until a read has followed the change, so that the connection comes back only after
      // the first look at the basket.
      await vi.waitFor(() => expect(app.backend.sent.join()).toMatch(/PUT .*GET .baskets/));
      app.backend.recover();
      expect(await changed).toBeTruthy();
      expect(app.bag).toEqual([`3 ${juice}`]);
    });
  });

  it('has succeeded when only the read after the companions fails', async () => {
    const form = await juiceWithTea();
    // An empty result makes the adder fall back on the action that adding the line gave.
    vi.spyOn(app.actions, 'getBasket').mockResolvedValue();
    expect(await form.addToBag()).toBeTruthy();
  });

  it('has succeeded when the answer is lost but the line has arrived, and only then', async () => {
    const form = forms().productForm(find(tea), await groupsOf(tea), true);
    app.backend.loseAnswers(adding);
    expect(await form.addToBag()).toBeTruthy();

    // The tea from the first press is still in the bag and mustn't pass for the second one, which
    // never arrived.
    app.backend.disconnect(adding);
    await expect(form.addToBag()).rejects.toSatisfy(isOutage);
    expect(app.bag).toEqual([`1 ${tea}`]);
  });

  describe('of a product that may be added without asking', () => {
    // The form gets no groups, so its first request carries no choices.
    const formOf = (isOnPage: boolean) =>
      forms().productForm(withMetadata(tea, 'auto-add', 'true'), [], isOnPage);

    it('tries a refused quick add again with the defaults', async () => {
      await formOf(false).addToBag();
      expect([countAdds(), choicesOf(0)]).toEqual([2, ['Medium', 'Regular Ice']]);
    });

    // The refusal stays in force, so two requests mean exactly one retry. Only the 400 is a
    // verdict on the line; 503 and 429 prove nothing about it.
    it.each([
      ['once', false, 400, 2],
      ['never on the product page', true, 400, 1],
      ['never after a server error', false, 503, 1],
      ['never while the server is busy', false, 429, 1],
    ])('tries again %s', async (_, isOnPage, status, adds) => {
      app.backend.refuse(adding, 'No', 0, status);
      const failure = await formOf(isOnPage)
        .addToBag()
        .catch((reason: unknown) => reason);
      expect([countAdds(), provesNothing(failure)]).toEqual([adds, status !== 400]);
    });
  });

  it('keeps the basket while the server is down', async () => {
    app.backend.refuse(/./, 'Down', 0, 503);
    await expect(forms().productForm(find(juice), []).addToBag()).rejects.toBeDefined();
    expect(app.state.basket).toBeTruthy();
  });
});
