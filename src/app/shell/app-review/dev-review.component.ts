/*
 * Puts two ways into AppReviewService on one page. The first button respects the platform, an
 * earlier refusal and the date; the second skips these checks. What follows is the same for both:
 * answers are stored and a complaint is sent.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SeoPageBase } from '../../widgets/page/seo-page-base';
import { AppReviewService } from './app-review.service';

/** Opens the review prompt, which no guest's screen does. */
@Component({
  selector: 'app-dev-review',
  template: `
    <ion-content>
      <header class="head"><h1 class="head__title">Review Prompt</h1></header>
      <div class="form narrow">
        <button class="btn btn--primary" type="button" (click)="reviews.initReviewProcess()">
          Offer it, if it is due
        </button>
        <button class="btn btn--secondary" type="button" (click)="reviews.createReviewModal()">
          Open it anyway
        </button>
      </div>
    </ion-content>
  `,
  imports: [IonContent],
})
export class DevReviewComponent extends SeoPageBase {
  /**
   * Neither button passes a view, so the service loads AppReviewComponent on demand.
   */
  protected readonly reviews = inject(AppReviewService);
}
