/** One line of a basket: a product of the restaurant's menu with the options that the guest chose. */
import { modifiersOf, productsOf } from '../catalogue/menu.ts';
import { cents, sum } from '../server/money.ts';
import { nextId } from '../guests/people.ts';
import type { OptionGroupRecord, OptionRecord, ProductRecord } from '../server/records.ts';
import { refuse } from '../server/refusals.ts';

interface Choice {
  option: OptionRecord;
  quantity: number;
}

export interface Line {
  id: number;
  product: ProductRecord;
  quantity: number;
  /** In the order in which they were sent. */
  choices: Choice[];
  specialinstructions: string;
  recipient: string;
}

/** A line as it is asked for: by the restaurant's own ids, or by those that all restaurants share. */
export interface Wish {
  productid?: unknown;
  chainproductid?: unknown;
  quantity?: unknown;
  specialinstructions?: string;
  recipient?: string;
  choices?: { choiceid?: unknown; chainchoiceid?: unknown; quantity?: unknown }[];
}

/** Why a line of an earlier order cannot be had again; the app then asks whether to go on without it. */
const gone = { product: 211, option: 212, mode: 224, soldOut: 250 };

const same = (id: unknown, wanted: unknown) =>
  wanted != null && wanted !== '' && String(id) === String(wanted);

const modeNames: Record<string, string> = {
  pickup: 'pickup',
  curbside: 'curbside pickup',
  drivethru: 'the drive-thru',
  delivery: 'delivery',
  dispatch: 'delivery',
};

/** Refuses a product that the restaurant ran out of or does not hand over that way. */
export function checkAvailable({ name, availability, unavailablehandoffmodes }: ProductRecord, mode: string) {
  if (availability.isdisabled) refuse(`${name} is currently unavailable.`, gone.soldOut);
  if (unavailablehandoffmodes.includes(mode))
    refuse(`${name} isn't available for ${modeNames[mode]}.`, gone.mode);
}

function checkQuantities(group: OptionGroupRecord, picked: Choice[]) {
  const name = group.description.replace(':', '');
  const least = group.minselects ?? (group.mandatory ? 1 : 0);
  // A group that has to be answered and names no number takes one answer.
  const most = group.maxselects ?? (group.mandatory && !group.supportschoicequantities ? 1 : Infinity);
  if (picked.length < least) refuse(`Please make a selection for ${name}.`);
  if (picked.length > most) refuse(`Please choose no more than ${most} for ${name}.`);
  if (!picked.length) return;

  const total = picked.reduce((count, { quantity }) => count + quantity, 0);
  const step = group.choicequantityincrement || 1;
  const allowed = ({ quantity }: Choice) =>
    quantity > 0 &&
    quantity >= (group.minchoicequantity ?? 0) &&
    quantity <= (group.supportschoicequantities ? (group.maxchoicequantity ?? Infinity) : 1) &&
    quantity % step === 0;
  const fits =
    total >= (group.minaggregatequantity ?? 0) && total <= (group.maxaggregatequantity ?? Infinity);
  if (!fits || !picked.every(allowed)) refuse(`Please check the quantities for ${name}.`);
}

/** Checks the choices against a product's groups, also those that hang on a chosen option; gives the ones it met. */
function checkGroups(groups: OptionGroupRecord[], choices: Choice[]): Choice[] {
  return groups.flatMap((group) => {
    const picked = choices.filter(({ option }) => group.options.includes(option));
    checkQuantities(group, picked);
    return picked.flatMap((choice) => [choice, ...checkGroups(choice.option.modifiers, choices)]);
  });
}

const optionsIn = (groups: OptionGroupRecord[]): OptionRecord[] =>
  groups.flatMap(({ options }) => options.flatMap((option) => [option, ...optionsIn(option.modifiers)]));

/** The line that a guest asks for, or a refusal that says what is wrong with it. */
export function lineOf(restaurantId: number, mode: string, wish: Wish, id?: number): Line {
  const line = anyLineOf(restaurantId, wish, id);
  checkAvailable(line.product, mode);
  return line;
}

/** As `lineOf`, also for products that can't be ordered now. */
export function anyLineOf(restaurantId: number, wish: Wish, id = nextId()): Line {
  const products = productsOf(restaurantId);
  const product =
    products.find((offered) => same(offered.id, wish.productid)) ??
    products.find((offered) => same(offered.chainproductid, wish.chainproductid)) ??
    refuse('This product is no longer on the menu.', gone.product);

  const quantity = Number(wish.quantity ?? 1);
  const { name, minimumquantity: least, maximumquantity: most } = product;
  if (!Number.isInteger(quantity) || quantity < least || quantity > most)
    refuse(`You can order ${least} to ${most} of ${name}.`);

  const groups = modifiersOf(product.id);
  const options = optionsIn(groups);
  const choices = (wish.choices ?? []).map((choice) => ({
    option:
      options.find((offered) => same(offered.id, choice.choiceid)) ??
      options.find((offered) => same(offered.chainoptionid, choice.chainchoiceid)) ??
      refuse(`An option of ${name} is no longer available.`, gone.option),
    quantity: Number(choice.quantity || 1),
  }));
  if (checkGroups(groups, choices).length < choices.length)
    refuse(`Some options of ${name} don't go together.`);
  return {
    id,
    product,
    quantity,
    choices,
    specialinstructions: wish.specialinstructions ?? '',
    recipient: wish.recipient ?? '',
  };
}

/** What asks for the same line again, at any restaurant. */
export const wishFor = ({ product, quantity, specialinstructions, recipient, choices }: Line): Wish => ({
  chainproductid: product.chainproductid,
  quantity,
  specialinstructions,
  recipient,
  choices: choices.map(({ option, quantity: count }) => ({
    chainchoiceid: option.chainoptionid,
    quantity: count,
  })),
});

export const unitPrice = ({ product, choices }: Line) =>
  sum([product.cost, ...choices.map(({ option, quantity }) => option.cost * quantity)]);

export const linePrice = (line: Line) => cents(unitPrice(line) * line.quantity);

export const lineRecord = (line: Line) => ({
  id: line.id,
  productId: line.product.id,
  chainproductid: line.product.chainproductid,
  name: line.product.name,
  quantity: line.quantity,
  totalcost: linePrice(line),
  specialinstructions: line.specialinstructions,
  recipient: line.recipient,
  choices: line.choices.map(({ option, quantity }) => ({
    optionid: option.id,
    name: option.name,
    quantity,
    cost: option.cost,
  })),
});
