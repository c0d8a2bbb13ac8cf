import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { pairwise, startWith } from 'rxjs';
import { AlertContent } from '../../core/models/screen';
import { type RootState, RootStore } from '../root-state';

/** The title is "Heads Up" unless one of the notices brings its own. */
interface Headings {
  title?: string;
  subTitle?: string;
  button?: string;
}

/**
 * Tells the guest what has changed without being asked for. Notices that meet become one alert. One that meets another
 * alert waits until that is closed, and one that is replaced by another alert comes back.
 */
@Injectable({ providedIn: 'root' })
export class HeadsUp {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);

  /** What the guest has yet to read and close. */
  private unread = new Set<string>();
  private headings: Headings = {};
  private content?: AlertContent;

  constructor() {
    this.store
      .select(findOpenAlert)
      .pipe(startWith(undefined), pairwise())
      .subscribe(([closed, open]) => {
        if (open || !closed) return;
        if (closed === this.content) return this.forget();
        // A refusal may have said the same.
        for (const text of closed.description ?? []) this.unread.delete(text);
        // The answer to a question may lead straight to the next one.
        setTimeout(() => this.openAlert || this.show());
      });
  }

  /** Empty texts are left out; when none is left, nothing is said. */
  tell(texts: (string | null | undefined | false)[], headings: Headings = {}): void {
    for (const text of texts) if (text) this.unread.add(text);
    this.headings = { ...headings, ...this.headings };
    if (!this.openAlert || this.openAlert === this.content) this.show();
  }

  private show(): void {
    if (!this.unread.size) return this.forget();
    this.content = new AlertContent({
      title: this.translate.instant('Common.Labels.heads_up'),
      subTitle: undefined,
      button: this.translate.instant('Common.Labels.Okay'),
      ...this.headings,
      description: [...this.unread],
    });
    this.store.dispatch('OPEN_ALERT_MODAL', this.content);
  }

  private forget(): void {
    this.unread.clear();
    this.headings = {};
  }

  private get openAlert() {
    return findOpenAlert(this.store.getValue());
  }
}

const findOpenAlert = ({ appState }: RootState) => (appState.openAlert && appState.alertContent) || undefined;
