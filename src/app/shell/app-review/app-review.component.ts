/*
 * Draws the steps of AppReviewBase and adds what needs the DOM: it moves the focus when the panel
 * changes and lets a text field grow with its text.
 */
import { Component, type ElementRef, afterRenderEffect, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { AppReviewMode } from './app-review';
import { AppReviewBase } from './app-review-base';

/**
 * Looked up by the current mode, so a new panel needs an entry here too.
 */
const labels = {
  [AppReviewMode.INIT]: 'modal_initial',
  [AppReviewMode.NEGATIVE]: 'modal_negative',
  [AppReviewMode.FEEDBACK]: 'modal_feedback',
  [AppReviewMode.THANK_YOU]: 'modal_thank-you',
};

@Component({
  selector: 'app-app-review',
  templateUrl: './app-review.component.html',
  styleUrl: './app-review.component.css',
  imports: [IconComponent, ReactiveFormsModule, SheetCloseComponent, TranslatePipe],
})
export class AppReviewComponent extends AppReviewBase {
  protected readonly modes = AppReviewMode;
  protected readonly labels = labels;
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  constructor() {
    super();
    // The button that led here has gone with its panel.
    afterRenderEffect(() => {
      // Runs after rendering, when the new panel's heading exists, and again whenever the mode
      // changes. The first panel is left out, as no button has vanished yet.
      if (this.currentMode() !== AppReviewMode.INIT) this.heading().nativeElement.focus();
    });
  }

  protected fitToText(field: HTMLTextAreaElement): void {
    // scrollHeight is at least the field's present height. Without this reset a field of 120px
    // would stay that high after its text shrank to 60px.
    field.style.height = '';
    field.style.height = `${field.scrollHeight}px`;
  }
}
