import { inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { injectPart } from '../../core/load-part';
import { dropStartNote, readStartNote } from '../../state/persistence/start-note';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';

/** After a reload in the middle of an order start, the guest hears where their order is and what it has lost. */
export async function tellInterruptedStart(): Promise<void> {
  const note = readStartNote();
  if (!note) return;
  const store = inject(RootStore);
  const isRead = store.select(({ appState: { basket } }) => !basket || !!basket.products);
  const loadNotice = injectPart(
    () => import('../../state/notices/change-notice'),
    (part) => part.ChangeNotice,
  );

  await inject(StoreConfigLoader).refreshed;
  await firstValueFrom(isRead.pipe(filter(Boolean)));
  dropStartNote();
  (await loadNotice()).tellInterruption(note, store.getValue().appState.basket);
}
