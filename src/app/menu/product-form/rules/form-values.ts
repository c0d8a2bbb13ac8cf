import type { MetadataEntry } from '../../../core/models/menu/menu-parts';
import type { ModifierOption } from '../../../core/models/menu/modifiers';

export type Id = number | string | null;

/** What the guest has chosen of one option. Radio buttons write 1 into `selected`, so it is tested for truth. */
export interface Choice {
  selected: boolean | 1;
  quantity: number;
}

/** The bounds of a group, which each of its options carries too. An upper bound of 0 or NaN limits nothing. */
export interface GroupBounds {
  mandatory: boolean;
  minselects: number;
  maxselects: number;
  supportschoicequantities: number;
  choicequantityincrement: number;
  minchoicequantity: number;
  maxchoicequantity: number;
  minaggregatequantity: number;
  maxaggregatequantity: number;
}

export interface OptionValue extends Choice, GroupBounds {
  id: Id;
  optiongroup_id: Id;
  chainoptionid: Id;
  name: string;
  cost: number;
  basecalories: number;
  maxcalories: number;
  isdefault: boolean;
  availability: ModifierOption['availability'] | null;
  metadata: MetadataEntry[];
  /** Set while the group is full. Whether a card may be tapped is `isBlocked`'s to say. */
  disabled: true | null;
  modifiers: GroupValue[];
}

export interface GroupValue extends GroupBounds {
  id: Id;
  product_id: Id;
  description: string;
  explanationtext: string | null;
  metadata: MetadataEntry[];
  /** The chosen options as the guest reads them: "Banana", "2 x Whey". */
  subText: string[];
  quantity: number;
  upgrades: boolean;
  options: OptionValue[];
}

export interface ProductValue {
  selected: true;
  minchoicequantity: number;
  maxchoicequantity: number | null;
  recipient: string | null;
  specialinstructions: string | null;
  quantity: number;
  modifiers: GroupValue[];
}

/** As much of a group as the rules of choosing read. */
export interface ChoiceGroup extends GroupBounds {
  metadata: MetadataEntry[];
  options: Choice[];
}
