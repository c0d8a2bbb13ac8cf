import { inject, Injectable } from '@angular/core';
import { GenericTrackingEvent } from '../core/models/events/events';
import { EventStateActions } from '../state/events/event-state-actions';

/** What screens report of the brand's own accord, beside the events of ordering. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly eventStateActions = inject(EventStateActions);

  navigationTabClick(label: string): void {
    this.report('navigation_click', { link_text: label });
  }

  /** A guest opens one of the brand's pages in a social network. */
  share(method: string): void {
    this.report('share', { method });
  }

  private report(event: string, params: Record<string, string>): void {
    this.eventStateActions.genericEvent(new GenericTrackingEvent({ event, params }));
  }
}
