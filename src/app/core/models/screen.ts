import { BaseModel, OpenRecord, RawRecord } from './base-model';

/** Options of a sheet; `mobile` goes over `default` on narrow windows. */
export class ModalOptions extends OpenRecord {
  declare default?: RawRecord;
  declare mobile?: RawRecord;
}

export class Tab {
  constructor(
    public id: string,
    public label: string,
    public selected: boolean,
  ) {}
}

/** Content of the one global alert. */
export class AlertContent extends BaseModel {
  title: string | null = null;
  description: string[] | null = null;
  button: string | null = null;
  subTitle: string | null = null;
  leadText: string | null = null;
  closeButton: string | null = null;
  hasCloseButton = false;
  hasFormField = false;
  /** Gets true from the first button, false from the second, and a record of how else the alert was closed. */
  callback: ((answer: unknown) => void) | null = null;
  /** Tells an alert that is shown `once` from the others. */
  name: string | null = null;
  once = false;
  kitAlert = true;
  forceKitAlert = false;
  /** Cancelling counts as confirming, and the other way round. */
  cancelTriggersCallback = false;
  backdropDismiss = true;
  canDismiss = true;
  cssClass: string | null = null;
  assetSrcPath: string | null = null;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}
