import { BaseModel, OpenRecord, RawRecord } from '../base-model';

// What the backend tells about restaurants beside the restaurants themselves.

/** The restaurant that was just added to the guest's favourites. */
export class FavoriteLocationResult extends BaseModel {
  id: number | string | null = null;
  name: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

// The platform's interface: nothing in this app uses what follows.

/** Something that takes place at a restaurant. */
export class LocationEvent extends OpenRecord {}

/** A state or province that has restaurants. */
export class StateSummary extends OpenRecord {
  /** The short code, such as "TX". */
  declare name: string;
  declare displayName?: string;
}
