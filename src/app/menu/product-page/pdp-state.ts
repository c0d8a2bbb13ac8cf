import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import type { GroupNode } from '../product-form/form-nodes';

/** What the body of a product page and the forms inside it have in common, so that its timer runs once. */
@Injectable()
export class PdpState {
  private readonly lifetime = inject(DestroyRef);
  private readonly openGroups = signal<ReadonlySet<GroupNode>>(new Set());
  private hasStarted = false;

  readonly basket = toSignal(inject(AppStateSelectors).basket);
  readonly showsErrors = signal(false);

  /** Only the first call counts, which is that of the outermost component. */
  start(afterOneSecond: () => void): void {
    if (this.hasStarted) return;
    this.hasStarted = true;
    timer(1000).pipe(takeUntilDestroyed(this.lifetime)).subscribe(afterOneSecond);
  }

  isOpen(group: GroupNode): boolean {
    return this.openGroups().has(group);
  }

  setOpen(group: GroupNode, isOpen: boolean): void {
    const groups = new Set(this.openGroups());
    if (isOpen) groups.add(group);
    else groups.delete(group);
    this.openGroups.set(groups);
  }
}
