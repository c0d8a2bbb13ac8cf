/*
 * Draws a button for each category and marks the one whose slug matches the selected category. A
 * click only emits the category; the mark moves once the parent passes a new selection back in.
 * After that render the bar scrolls sideways to bring the marked button to its middle, and it does
 * so again whenever its own size changes.
 */
import { Component, ElementRef, afterRenderEffect, inject, input, output } from '@angular/core';
import type { Category } from '../../core/models/menu/category';
import { IconComponent } from '../../widgets/icon.component';
import { allItemsSlug, getCategoryPrimaryColor } from './menu-categories';

/** The way from one category to the next: a bar that slides sideways on a phone, a list beside the products on the web. */
@Component({
  selector: 'app-category-nav',
  template: `
    @for (category of categories(); track category.name) {
      @let isActive = category.slug === selected().slug;
      <button
        type="button"
        [class.active]="isActive"
        [class.all-items]="category.slug === allItemsSlug"
        [style.border-color]="isActive ? colorOf(category) : null"
        [attr.aria-current]="isActive || null"
        [attr.aria-label]="'Go to menu category ' + category.name"
        (click)="categoryChange.emit(category)"
      >
        @if (category.slug === allItemsSlug) {
          <svg type="search-24" class="icon--16"></svg>
        }
        {{ category.name }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-24);
      padding-inline: var(--margin);
      overflow-x: auto;
      background: var(--color-head);
      scrollbar-width: none;
    }
    button {
      display: flex;
      flex: none;
      align-items: center;
      gap: var(--space-8);
      min-height: var(--size-control);
      border: solid transparent;
      border-width: 0 0 3px;
      outline-offset: -2px;
      font-weight: 600;
      color: var(--color-text-quiet);
    }
    .active {
      color: var(--color-text);
    }
    @media (hover: hover) {
      button:hover {
        color: var(--color-text);
      }
    }
    @media (min-width: 1024px) {
      :host {
        flex-direction: column;
        gap: 0;
        padding: var(--space-8) 0;
        border-radius: var(--radius);
        background: var(--color-soft);
      }
      button {
        min-height: var(--size-touch);
        padding-inline: var(--space-16);
        border-width: 0 0 0 4px;
      }
      .active {
        background: var(--color-head);
        font-weight: 700;
      }
    }
  `,
  host: { role: 'navigation', 'aria-label': 'Menu categories' },
  imports: [IconComponent],
})
export class CategoryNavComponent {
  /**
   * The template tracks the buttons by name, so the names should differ from one another.
   */
  readonly categories = input.required<Category[]>();
  readonly selected = input.required<Category>();
  readonly categoryChange = output<Category>();

  private readonly bar: HTMLElement = inject(ElementRef).nativeElement;

  /**
   * A template reaches only members of its class, so the imported constant and function are
   * exposed here.
   */
  protected readonly allItemsSlug = allItemsSlug;
  protected readonly colorOf = getCategoryPrimaryColor;

  constructor() {
    afterRenderEffect((onCleanup) => {
      // Read only to make the effect depend on it. The effect runs after rendering, when the
      // `active` class is already on the new button.
      this.selected();
      // A page that has just been built gets its size a little later.
      const observer = new ResizeObserver(() => this.centerActiveEntry());
      // An observer also reports once when it starts observing, so a new selection is centered
      // even if the bar keeps its size.
      observer.observe(this.bar);
      // Runs before the next selection's effect and when the component is destroyed, so no more
      // than one observer is at work.
      onCleanup(() => observer.disconnect());
    });
  }

  private centerActiveEntry(): void {
    const entry = this.bar.querySelector<HTMLElement>('.active');
    // With a bar 300 wide and an entry 100 wide at offset 500, the scroll position is 500 - (300 -
    // 100) / 2 = 400. For the first entries the result can be negative, which the browser treats
    // as 0.
    if (entry) this.bar.scrollLeft = entry.offsetLeft - (this.bar.clientWidth - entry.offsetWidth) / 2;
  }
}
