/*
 * Draws the menu's search field and, beneath it, a status line with the number of results. Input
 * goes straight to the injected `MenuSearch`, whose signals come back into the template: `term`
 * fills the field, `inProgress` picks the spinner, and `results` decides whether a count is shown.
 * The component keeps no search state of its own, and it doesn't draw the products found.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../core/settings/environment';
import { IconComponent } from '../../widgets/icon.component';
import { MenuSearch } from './menu-search';

/**
 * Lives in the module, not the class, so that all instances draw from one count and no two get the
 * same id.
 */
let nextId = 0;

/** The field of the page's `MenuSearch`, and the line that says how much it found. */
@Component({
  selector: 'app-menu-search-box',
  template: `
    <div class="field" role="search">
      <input
        #field
        type="text"
        enterkeyhint="search"
        autocomplete="off"
        placeholder=" "
        aria-label="Menu Search Bar"
        [id]="id"
        [attr.aria-describedby]="id + '-help'"
        [maxLength]="maxSearchLength"
        [value]="search.term()"
        (input)="search.type(field.value)"
        (keyup.enter)="closeKeyboard(field)"
      />
      <label [for]="id">{{ 'Common.Labels.search_our_menu' | translate }}</label>
      @if (search.inProgress()) {
        <span class="field__end"><span class="spinner"></span></span>
      } @else if (search.term()) {
        <button type="button" class="field__end" [attr.aria-label]="clearLabel()" (click)="search.reset()">
          <svg type="close-32"></svg>
        </button>
      } @else {
        <span class="field__end"><svg type="search-24"></svg></span>
      }
    </div>
    <p hidden [id]="id + '-help'">
      The following text field filters the results that follow as you type. There is also a category filter
      following this search bar. Use Tab to access the results.
    </p>
    <div role="status">
      @if (search.results(); as results) {
        <p class="count">{{ search.totalResults() }} {{ 'Common.Labels.results' | translate }}</p>
        @if (!results.length) {
          <p class="lead">
            {{ 'Order.no_retults.part_1' | translate }} "{{ search.searchedTerm() }}".
            {{ 'Order.no_retults.part_2' | translate }}
          </p>
        }
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-16) var(--margin) 0;
    }
    .count {
      margin-top: var(--space-16);
      font-weight: 700;
    }
    .lead {
      max-width: 36em;
      margin-top: var(--space-4);
    }
    @media (min-width: 1024px) {
      :host {
        padding-top: var(--space-32);
      }
      .field {
        max-width: 480px;
      }
    }
  `,
  imports: [IconComponent, TranslatePipe],
})
export class MenuSearchBoxComponent {
  /**
   * The clear button holds only an icon, so this text is its name for a screen reader.
   */
  readonly clearLabel = input.required<string>();

  /**
   * Has no `providedIn`, so an injector above this component must provide it.
   */
  protected readonly search = inject(MenuSearch);
  /** Menus of other restaurants may still be in the document. */
  protected readonly id = `menu-search-${nextId++}`;
  protected readonly maxSearchLength = environment.isMobileApp ? 30 : 50;

  /**
   * Enter starts no search, since the input events have already passed the term on. In the mobile
   * app, leaving the field puts the on-screen keyboard away; elsewhere the focus stays.
   */
  protected closeKeyboard(field: HTMLInputElement): void {
    if (environment.isMobileApp) field.blur();
  }
}
