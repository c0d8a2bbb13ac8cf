/*
 * Sets the document's title and its description, keywords and robots tags, either from a route's
 * data or from values that a page passes itself. Both ways meet in `describe`, which clears the
 * old tags, writes the new ones, reports the view if asked and marks the page as loaded. The
 * sharing address is separate and changes only when `updateOpenGraphData` is called.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Meta, Title } from '@angular/platform-browser';
import { type ActivatedRoute, type ActivatedRouteSnapshot, Router } from '@angular/router';
import { PageViewedEvent } from '../core/models/events/events';
import { EventStateActions } from '../state/events/event-state-actions';

/** The title and tags that a page sets itself, in place of its route's. */
export interface PageMetaData {
  title: string;
  description: string;
  keywords: string;
  robots: string;
}

/** Titles and describes the page being shown; the last caller wins. */
@Injectable({ providedIn: 'root' })
export class SeoService {
  private readonly document = inject(DOCUMENT);
  private readonly title = inject(Title);
  private readonly meta = inject(Meta);
  private readonly router = inject(Router);
  private readonly eventStateActions = inject(EventStateActions);

  addSeoData(route: ActivatedRoute | null | undefined, track = true): void {
    // Without route data nothing happens at all: the last page's title and tags stay, and no view
    // is reported.
    if (route?.snapshot?.data) this.setMetaData(route.snapshot, track);
  }

  /** Takes title and tags from the route's `title` and `metatags`. */
  setMetaData({ data }: ActivatedRouteSnapshot, track: boolean): void {
    this.describe(data['title'] ?? '', data['metatags'] ?? {}, track);
  }

  setCustomMetaData({ title, description, keywords, robots }: PageMetaData, track = true): void {
    this.describe(title, { description, keywords, robots }, track);
  }

  /** Tells crawlers that the first page is rendered. */
  setPageLoaded(): void {
    // Later pages find the mark in place, so it is added once per document.
    if (this.document.getElementById('page-loaded')) return;
    const mark = this.document.createElement('div');
    mark.id = 'page-loaded';
    mark.style.display = 'none';
    this.document.body.append(mark);
  }

  removeMetaData(): void {
    for (const name of ['description', 'keywords', 'robots']) this.meta.removeTag(`name="${name}"`);
  }

  updateOpenGraphData(): void {
    // `updateTag` replaces the tag with the same property, or adds it when there is none.
    this.meta.updateTag({ property: 'og:url', content: this.document.location.href });
  }

  private describe(title: string, tags: Record<string, string>, track: boolean): void {
    this.title.setTitle(title);
    // Comes before the adding: a route that names only `robots` would otherwise keep the last
    // page's description and keywords.
    this.removeMetaData();
    // Empty values make tags too, so a page that passes `description: ''` gets an empty
    // description tag.
    this.meta.addTags(Object.entries(tags).map(([name, content]) => ({ name, content })));
    if (track) this.eventStateActions.pageViewed(new PageViewedEvent({ url: this.router.url, title }));
    // Comes last, so that whoever waits for the mark finds the title and tags already set.
    this.setPageLoaded();
  }
}
