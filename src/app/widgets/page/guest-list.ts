import { type Signal, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map } from 'rxjs';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { guestIdentity } from '../../state/app/guest-identity';

export type ListStatus = 'loading' | 'failed' | 'empty' | 'filled';

/** A list in the store, with what the store can't tell: whether it is empty or merely hasn't been read. */
export class GuestList<T> {
  private readonly lastRead = linkedSignal<unknown, ListStatus>({
    source: () => this.guest(),
    computation: () => 'loading',
  });

  readonly status = computed<ListStatus>(() => (this.entries().length ? 'filled' : this.lastRead()));

  /** Whether an entry that the list lacks is known not to be there. */
  readonly isKnown = computed(() => ['empty', 'filled'].includes(this.status()));

  constructor(
    readonly entries: Signal<T[]>,
    private readonly guest: Signal<unknown>,
    private readonly read: () => Promise<unknown>,
  ) {}

  /** Never fails. A list that has entries keeps them when it can't be read. */
  readonly load = async (): Promise<void> => {
    const guest = this.guest();
    if (this.lastRead() === 'failed') this.lastRead.set('loading');
    const outcome = await this.read().then(
      () => 'empty' as const,
      () => 'failed' as const,
    );
    if (guest === this.guest()) this.lastRead.set(outcome);
  };
}

/** `read` brings the store's `entries` up to date, and rejects when it can't. */
export function injectGuestList<T>(
  entries: Signal<T[] | null | undefined>,
  read: () => Promise<unknown>,
): GuestList<T> {
  // Changes with every sign-in and sign-out, also those that a hidden page never renders.
  const guest = toSignal(
    inject(AppStateSelectors).authentication.pipe(
      map(guestIdentity),
      distinctUntilChanged(),
      map((identity) => ({ identity })),
    ),
  );
  return new GuestList(
    computed(() => entries() ?? []),
    guest,
    read,
  );
}
