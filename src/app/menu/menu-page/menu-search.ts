/*
 * Turns typing into groups of products in two steps. `type` records the raw term at once and sends
 * it into a debounced stream, which hands it on to `searchedTerm`, from which the results are
 * computed. They depend on the menu signal too, so a menu that arrives later updates them without
 * further typing.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, debounce, of, timer } from 'rxjs';
import { environment } from '../../core/settings/environment';
import { injectOrderEnd } from '../../state/app/order-end';
import { MenuSource } from './menu-source';
import { findProductGroups } from './product-matching';

/** Searches the whole menu for what the guest types, once the typing rests. */
@Injectable()
export class MenuSearch {
  private readonly menu = inject(MenuSource).menu;
  private readonly typedTerms = new Subject<string>();

  readonly term = signal('');
  /** The term that the results belong to. */
  readonly searchedTerm = signal('');
  readonly inProgress = signal(false);

  /** Undefined while the term is too short. */
  readonly results = computed(() => {
    const [term, menu] = [this.searchedTerm(), this.menu()];
    if (!menu || !term || term.length < environment.menuSearchMinimumCharacters) return undefined;
    // A group exists only once a product has matched, so `products[0]` is there.
    return findProductGroups(term, menu.categories).map((products) => ({
      name: products[0].category?.name ?? null,
      products,
    }));
  });
  readonly totalResults = computed(() => this.results()?.flatMap(({ products }) => products).length);

  constructor() {
    // An empty term skips the wait and displaces one still pending, so clearing takes effect at
    // once.
    const quietTime = (term: string) => (term ? timer(environment.menuSearchDebounce) : of(0));
    this.typedTerms.pipe(debounce(quietTime), takeUntilDestroyed()).subscribe((term) => {
      this.searchedTerm.set(term);
      this.inProgress.set(false);
    });
    injectOrderEnd().subscribe(() => this.reset());
  }

  type(term: string): void {
    this.term.set(term);
    // Must come before `next`: an empty term runs through the stream within that call and switches
    // the flag off again.
    this.inProgress.set(environment.menuSearchLoadingSpinner);
    this.typedTerms.next(term);
  }

  reset(): void {
    this.type('');
  }
}
