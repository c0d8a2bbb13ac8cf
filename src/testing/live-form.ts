import type { TranslateService } from '@ngx-translate/core';
import type { RawRecord } from '../app/core/models/base-model';
import { CategoryProduct } from '../app/core/models/menu/category-product';
import { ModifierGroup } from '../app/core/models/menu/modifiers';
import { type FormNode, listGroups } from '../app/menu/product-form/form-nodes';
import type { ProductAdder } from '../app/menu/product-form/product-adder';
import { ProductForm } from '../app/menu/product-form/product-form';

/** An option's record. Its name is its id. */
export const rawOption = (name: string, more: RawRecord = {}): RawRecord => ({ id: name, name, ...more });

/** A group's record, without bounds unless it is given some. Its name is its id. */
export const rawGroup = (description: string, more: RawRecord, ...options: RawRecord[]): RawRecord => ({
  id: description,
  description,
  minselects: null,
  maxselects: null,
  options: options.map((option) => ({ optiongroup_id: description, ...option })),
  ...more,
});

/** A form that follows changes as on the product page, but can't be sent. */
export function liveForm(...groups: RawRecord[]): ProductForm {
  const form = new ProductForm({} as ProductAdder, {} as TranslateService);
  const models = groups.map((group) => new ModifierGroup(group));
  form.productForm(new CategoryProduct({ id: 1, name: 'Bowl' }), models, true);
  return form;
}

export const optionIn = (node: FormNode, name: string) =>
  listGroups(node)
    .flatMap(({ options }) => options)
    .find(({ value }) => value.name === name)!;
