import { BaseModel, Parts, RawRecord, withParts } from '../base-model';
import { MetadataEntry } from './menu-parts';
import { hasMetadata } from './metadata';

const bounds = [
  'minchoicequantity',
  'maxchoicequantity',
  'minaggregatequantity',
  'maxaggregatequantity',
  'supportschoicequantities',
  'minselects',
  'maxselects',
  'choicequantityincrement',
];

/**
 * A list of options to choose from. Its bounds are numbers: a null bound is 0,
 * and one that the backend leaves out is NaN, which never limits anything.
 */
export class ModifierGroup extends BaseModel {
  id: number | string | null = null;
  product_id: number | string | null = null;
  choicequantityincrement: number | null = null;
  description: string | null = null;
  mandatory: boolean | null = null;
  maxaggregatequantity: number | null = null;
  maxchoicequantity: number | null = null;
  maxselects: number | null = null;
  metadata: MetadataEntry[] = [];
  minaggregatequantity: number | null = null;
  minchoicequantity: number | null = null;
  minselects: number | null = null;
  parentchoiceid: number | string | null = null;
  supportschoicequantities: number | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;
  parent_option_id: number | string | null = null;
  options: ModifierOption[] = [];
  explanationtext: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const record = describedPart(raw, { options: [ModifierOption] });
    for (const bound of bounds) record[bound] = Number(record[bound]);
    this.initialize(record);
  }

  isHidden(): boolean {
    return hasMetadata(this.metadata, 'display', 'hidden') || /hidden/i.test(this.description ?? '');
  }
}

/** One option of a group; it may open further groups. */
export class ModifierOption extends BaseModel {
  id: number | string | null = null;
  optiongroup_id: number | string | null = null;
  children: any = null;
  cost: number | null = null;
  displayid: number | string | null = null;
  isdefault: boolean | null = null;
  metadata: MetadataEntry[] = [];
  name: string | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;
  basecalories = 0;
  maxcalories = 0;
  modifiers: ModifierGroup[] = [];
  declare description?: string | null;
  /** The same in every restaurant of the brand, unlike `id`. */
  declare chainoptionid?: number | string;
  declare availability?: { always?: boolean; now?: boolean; isdisabled?: boolean };
  /** Set by the product form. */
  declare selected?: boolean;

  constructor(raw?: RawRecord | null) {
    super();
    if (!raw) return;
    const record = describedPart(raw, { modifiers: [ModifierGroup] });
    // Calories are added up: one that the backend leaves out must not spoil the sum.
    record.basecalories = Number(record.basecalories) || 0;
    record.maxcalories = Number(record.maxcalories) || 0;
    this.initialize(record);
    this.takeHiddenCost();
  }

  /** The price of an option may sit on the first option of a hidden group below it, which nobody gets to choose. */
  private takeHiddenCost(): void {
    for (const group of this.modifiers ?? []) {
      const [first] = group.options ?? [];
      if (this.cost || !first || !group.isHidden()) continue;
      this.cost = first.cost;
      first.cost = 0;
    }
  }
}

/** What groups and options share: metadata, and a description like "Size:" that loses its colon. */
function describedPart(raw: RawRecord, parts: Parts): RawRecord {
  const record = withParts(raw, { ...parts, metadata: [MetadataEntry] });
  const { metadata, description } = raw;
  if (metadata && !Array.isArray(metadata)) console.warn('Invalid metadata detected:', raw, metadata);
  // A built part has lost its colon already; a second one belongs to the text.
  const isBuilt = raw instanceof ModifierGroup || raw instanceof ModifierOption;
  if (typeof description === 'string' && !isBuilt) record.description = description.replace(':', '');
  return record;
}
