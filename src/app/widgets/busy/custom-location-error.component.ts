import { Component, input, output } from '@angular/core';
import { AnimationComponent } from '../animation.component';
import { ButtonComponent } from '../button/button.component';
import { CustomMarkComponent } from '../custom-mark.component';

/** Fills a list that is empty, or that could not be read. Texts come translated. */
@Component({
  selector: 'app-custom-location-error',
  template: `
    <div
      class="empty"
      [attr.id]="locationFinderErrorId() || null"
      [attr.role]="locationFinderErrorId() ? 'alert' : null"
      [attr.aria-live]="locationFinderErrorId() ? 'assertive' : null"
    >
      <div class="empty__stage">
        <span class="food food--pin food--pin-red" style="--food: 96px" aria-hidden="true">
          <svg app-custom-mark></svg>
          <app-animation file="map-pin.json" />
        </span>
      </div>
      @if (header(); as text) {
        <h2 class="heading">{{ text }}</h2>
      }
      @if (body(); as text) {
        <p class="lead">{{ text }}</p>
      }
      @if (footer(); as text) {
        <p class="lead">{{ text }}</p>
      }
      @if (buttonText(); as text) {
        <app-button [text]="text" [autoadjust]="true" (clicked)="clicked.emit()" />
      }
    </div>
  `,
  styles: `
    /* The same pin, moving, once its player has come; it jumps, so it needs room around */
    app-animation {
      position: absolute;
      inset: -24px -20% 0;
    }
    .food:has(app-animation:not(:empty)) {
      background: none;
    }
    .mark:has(+ app-animation:not(:empty)) {
      display: none;
    }
  `,
  imports: [AnimationComponent, ButtonComponent, CustomMarkComponent],
})
export class CustomLocationErrorComponent {
  readonly header = input<string>();
  readonly body = input<string>();
  readonly footer = input<string>();
  /** Without it there is no button. */
  readonly buttonText = input<string>();
  /** Names the message and has screen readers say it at once. */
  readonly locationFinderErrorId = input<string>();
  readonly clicked = output();

  // The platform's interface: nothing in this app uses what follows.

  readonly announceResults = input<boolean>();
}
