import { OpenRecord } from '../base-model';
import { withLineBreaks } from './loyalty-reward';

/** What a redeemable offers: a reward to buy with points, or one of the wallet to activate. */
abstract class Redeemable extends OpenRecord {
  declare redeemable_id: number | string;
  declare redeemable_image_url?: string | null;
  declare points_required_to_redeem: number;
  declare name: string;
  declare description: string;

  getImageUri() {
    return this.redeemable_image_url;
  }

  getPurchaseId() {
    return String(this.redeemable_id);
  }

  // The platform's interface: nothing in this app uses what follows.

  getStoreId() {
    return null;
  }

  getStartDate() {
    return null;
  }

  getPrice() {
    return this.points_required_to_redeem;
  }

  getName() {
    return this.name;
  }

  getDescription() {
    return this.description;
  }

  getTerms() {
    return null;
  }

  getPriceName() {
    return `${this.getPrice()} points`;
  }

  getDescriptionPretty() {
    return withLineBreaks(this.description);
  }
}

/** A reward that the guest can buy with points. */
export class PurchasableReward extends Redeemable {}

/** A wallet reward on its way to a code. A class of its own: it is activated, not paid with points. */
export class WalletRewardActivation extends Redeemable {}
