import { Component, computed, input } from '@angular/core';

/** Pixels at which the kit draws icons, by the number in their names; all others are 24 pixels. */
const sizes: Record<string, string> = { 12: '16px', 16: '20px', 40: '40px', 56: '56px' };

/**
 * A symbol of the icon sprite: `<svg type="plus-12"></svg>`. Icons accompany words, so assistive
 * technology passes over them; `aria-hidden="false"` with a label makes one speak.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the icon is the svg element itself
  selector: 'svg[type]',
  template: '<svg:use [attr.href]="link()" />',
  host: { class: 'icon', 'aria-hidden': 'true', '[style.--icon]': 'size()' },
})
export class IconComponent {
  readonly type = input.required<string | undefined>();

  protected readonly link = computed(() => `assets/images/sprite.svg#${this.type()}`);
  protected readonly size = computed(() => sizes[this.type()?.match(/-(\d+)$/)?.[1] ?? '']);
}
