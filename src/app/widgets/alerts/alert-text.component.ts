import { Component, input } from '@angular/core';
import type { AlertContent } from '../../core/models/screen';
import { CmsDataDirective } from '../cms-data.directive';

/** What an alert says below its headings. A single line may bring formatting and links; several are a plain list. */
@Component({
  selector: 'app-alert-text',
  imports: [CmsDataDirective],
  template: `
    @if (content().leadText; as text) {
      <p class="lead">{{ text }}</p>
    }
    @if (content().description; as lines) {
      @if (lines.length === 1) {
        <p class="lead" [cmsData]="lines[0]"></p>
      } @else if (lines.length) {
        <ul class="lead">
          @for (line of lines; track $index) {
            <li>{{ line }}</li>
          }
        </ul>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-8);
    }
    ul {
      display: grid;
      gap: var(--space-8);
      padding-left: 1.2em;
      list-style: disc;
    }
  `,
})
export class AlertTextComponent {
  readonly content = input.required<AlertContent>();
}
