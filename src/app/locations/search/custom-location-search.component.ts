import { Component, ElementRef, computed, inject, linkedSignal, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { LocationSearchBase, type PlaceOption } from './location-search-base';

/** A field for a place, and a list of what the typed text may mean. The field keeps the focus while keys choose. */
@Component({
  selector: 'app-custom-location-search',
  templateUrl: './custom-location-search.component.html',
  styleUrl: './custom-location-search.component.css',
  imports: [IconComponent, TranslatePipe],
  host: { '(document:click)': 'closeWhenOutside($event)' },
})
export class CustomLocationSearchComponent extends LocationSearchBase {
  /** A place was picked; the restaurants there are still to come. */
  readonly loadingSearch = output();

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  protected readonly isOpen = computed(() => !!this.searchResults().length && !this.selected());
  protected readonly label = computed(() =>
    this.currentTab() === 'delivery' ? 'Enter your Delivery Address' : 'Search Zip or City, State',
  );
  /** The index of the suggestion that the arrow keys have highlighted, or -1. */
  protected readonly selectedIndex = linkedSignal({ source: this.searchResults, computation: () => -1 });

  override selectItem(result: PlaceOption): void {
    super.selectItem(result);
    this.loadingSearch.emit();
  }

  protected onKey(event: KeyboardEvent): void {
    if (!this.isOpen() || event.isComposing) return;
    const index = this.selectedIndex();
    const last = this.searchResults().length - 1;
    if (event.key === 'ArrowDown') this.highlight(index < last ? index + 1 : 0);
    else if (event.key === 'ArrowUp') this.highlight(index > 0 ? index - 1 : last);
    else if (event.key === 'Escape') this.searchResults.set([]);
    else if (event.key !== 'Enter') return;
    else if (index >= 0) this.selectItem(this.searchResults()[index]);
    event.preventDefault();
    // The dialog around the field would close with the list.
    event.stopPropagation();
  }

  /** On a touch screen a tap outside is the only way to close the list. */
  protected closeWhenOutside({ target }: Event): void {
    if (this.isOpen() && !this.element.contains(target as Node)) this.searchResults.set([]);
  }

  /** Puts the cursor at the end of the text on focus, unless the text is selected to be replaced. */
  protected fixCursorInitialPosition(field: HTMLInputElement): void {
    // The browser places the cursor first; by then a quick guest may have typed.
    setTimeout(() => {
      const end = field.value.length;
      if (field.selectionStart === field.selectionEnd) field.setSelectionRange(end, end);
    });
  }

  private highlight(index: number): void {
    this.selectedIndex.set(index);
    this.list()?.nativeElement.children[index].scrollIntoView({ block: 'nearest' });
  }
}
