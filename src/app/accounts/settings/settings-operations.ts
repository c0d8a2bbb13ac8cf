import { Injectable, computed, inject, signal } from '@angular/core';
import { atMost } from '../../core/time/at-most';
import { AppStateActions } from '../../state/app/app-state-actions';
import { sameGuest } from '../../state/app/same-guest';
import { RootStore } from '../../state/root-state';
import { SingleRequest } from '../../widgets/busy/single-request';
import { Operation } from './operation';

/** The requests of the settings page, and what its banner says about them. */
@Injectable()
export class SettingsOperations {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);

  readonly profile = new Operation(this.store);
  readonly contactOptions = new Operation(this.store);
  readonly password = new Operation(this.store);
  readonly favorite = new Operation(this.store);
  readonly addresses = new Operation(this.store);
  readonly billingAccounts = new Operation(this.store);
  /** One question or dialog at a time, so that a double press opens one. */
  readonly prompt = new SingleRequest();

  private readonly all = [
    this.profile,
    this.contactOptions,
    this.password,
    this.favorite,
    this.addresses,
    this.billingAccounts,
  ];
  private readonly queuedSaves = signal(0);
  private lastSave: Promise<unknown> = Promise.resolve();

  readonly isSaving = computed(() => this.queuedSaves() > 0);
  readonly error = computed(() => this.all.map((operation) => operation.error()).find(Boolean));
  readonly isProfileSaved = computed(
    () => !this.isSaving() && (this.profile.success() || this.favorite.success()),
  );

  clearOutcomes(): void {
    for (const operation of this.all) operation.clearOutcome();
  }

  /**
   * Runs the saves of the profile one after the other, or a slow one could undo a later one. `save` resolves with
   * whether it succeeded. One that is still waiting when the guest signs out is dropped.
   */
  async saveInTurn(save: () => Promise<boolean>): Promise<void> {
    const isSameGuest = sameGuest(this.store);
    const takeTurn = async () => {
      if (isSameGuest() && !(await save())) await this.readProfileAgain();
    };
    this.clearOutcomes();
    this.queuedSaves.update((count) => count + 1);
    this.lastSave = this.lastSave.then(takeTurn, takeTurn);
    await this.lastSave.finally(() => this.queuedSaves.update((count) => count - 1));
  }

  /** A failed save may have been stored all the same: its answer was lost, or only a later step failed. */
  private async readProfileAgain(): Promise<void> {
    if (!this.store.getValue().appState.punchhUser) return;
    // The save's failure is on the screen already.
    await atMost(3000, this.actions.getPunchhUser()).catch(() => {});
  }
}
