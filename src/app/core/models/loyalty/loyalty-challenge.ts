/*
 * Holds one loyalty challenge as flat fields that start as null and are filled from the raw
 * record. The getters below read those fields and change nothing.
 */
import { BaseModel, RawRecord } from '../base-model';

/** A series of tasks that grants a reward. */
export class LoyaltyChallenge extends BaseModel {
  challenge_reach: any = null;
  challenge_type: string | null = null;
  description: string | null = null;
  end_date: string | null = null;
  gift_reason: string | null = null;
  icon: string | null = null;
  icon_completed: string | null = null;
  id: number | string | null = null;
  image_url: string | null = null;
  miscellaneous: any = null;
  name: string | null = null;
  occurrence: any = null;
  start_date: string | null = null;
  tasks: any = null;
  challenge_id: number | string | null = null;
  challenge_status: string | null = null;
  icon_completed_url: string | null = null;
  icon_url: string | null = null;
  past_completions: any = null;
  progress: any = null;

  constructor(raw?: RawRecord | null) {
    super();
    // Must come after the field defaults are set: initializers run once super() returns, so values
    // filled in any earlier would be overwritten with null.
    this.initialize(raw);
  }

  // The platform's interface: nothing in this app uses what follows.

  getId() {
    // An id of null, 0 or empty text gives way to challenge_id, so a record with only challenge_id
    // 9 answers 9.
    return this.id || this.challenge_id;
  }

  getImageUri() {
    return this.image_url;
  }

  getExpirationDate() {
    return this.end_date;
  }

  getName() {
    return this.name;
  }

  getDescription() {
    return this.description;
  }

  getType() {
    return this.challenge_type;
  }
}
