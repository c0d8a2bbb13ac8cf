import { computed, signal } from '@angular/core';
import type { GroupNode, OptionNode } from '../product-form/form-nodes';

export type EditedNode = GroupNode | OptionNode;

/** A slide after the first: the guest edits `copy`, which reaches `source` only when it is confirmed. */
export interface NestedSlide {
  copy: EditedNode;
  source: EditedNode;
}

/** The pauses in which the guest sees the tick, or the pressed button, before the slide moves. */
const pauseBefore = { forward: 500, back: 300 };

/** The nested slides of a dialog and the one that is shown. Only one move is ever pending. */
export class SlideStack {
  private readonly stack = signal<NestedSlide[]>([]);
  private readonly index = signal(0);
  private pendingMove?: ReturnType<typeof setTimeout>;

  readonly slides = this.stack.asReadonly();
  /** 0 is the dialog's own slide; 1 shows the first of `slides`. */
  readonly activeIndex = this.index.asReadonly();
  readonly active = computed((): NestedSlide | undefined => this.stack()[this.index() - 1]);
  /** The shown slide has been confirmed or cancelled, and takes no more presses. */
  isLeaving = false;

  /** Puts a slide right after the shown one, in place of any that was still waiting there, and moves on to it. */
  open(slide: NestedSlide): void {
    const next = this.index() + 1;
    this.dropWaiting();
    this.stack.update((slides) => [...slides, slide]);
    this.pendingMove = setTimeout(() => this.show(next), pauseBefore.forward);
  }

  leave(): void {
    const previous = this.index() - 1;
    this.cancelMove();
    this.isLeaving = true;
    this.pendingMove = setTimeout(() => this.show(previous), pauseBefore.back);
  }

  /** Shows a slide at once, and drops those after it. */
  show(index: number): void {
    this.cancelMove();
    this.index.set(index);
    this.stack.update((slides) => slides.slice(0, index));
  }

  dropWaiting(): void {
    this.show(this.index());
  }

  cancelMove(): void {
    clearTimeout(this.pendingMove);
    this.isLeaving = false;
  }
}
