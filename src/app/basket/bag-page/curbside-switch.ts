// The platform's interface: nothing in this app uses what follows.

import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AppStateActions } from '../../state/app/app-state-actions';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';
import { BagService } from '../bag.service';

/** The question that takes a curbside order to pickup, and a pickup order to curbside. */
@Injectable({ providedIn: 'root' })
export class CurbsideSwitch {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly bagService = inject(BagService);

  private get basket() {
    return this.store.getValue().appState.basket;
  }

  async offer(): Promise<void> {
    this.actions.confirmAlert();
    // An alert that is just closing would take the new one along.
    await new Promise((resolve) => setTimeout(resolve));
    const mode = this.basket?.isCurbside() ? 'pickup' : 'curbside';
    const text = (part: string) => this.translate.instant(`Alert_Action.curbside_pickup.${part}_${mode}`);
    const answer = await ask(this.store, {
      title: text('title_to'),
      description: [text('message_to')],
      button: text('confirm'),
      closeButton: text('decline'),
      hasCloseButton: true,
      name: `set-${mode}`,
    });
    if (answer !== 'primary') return;
    if (this.basket?.isCurbside()) await this.bagService.setToPickup();
    else if (this.basket?.isPickup()) await this.bagService.openCurbsideModal(true);
  }
}
