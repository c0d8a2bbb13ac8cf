import { Injectable, type OnDestroy, signal } from '@angular/core';
import { Subject, Subscription, first, fromEvent, interval, timer } from 'rxjs';
import { setUpIframeStyles } from './hosted-page-styles';
import { type VaultAnswer, parseJson, readVaultMessage } from './vault-messages';

/** An empty page. Unlike a `srcdoc`, it doesn't inherit the app's policy, which stops the scripts of the vault's page. */
const emptyPage = '/assets/vault-page.html';
const listenDelayMs = 5000;
const checkIntervalMs = 500;
const maxChecks = 31;

/** The card vault's page in one dialog's frame: loads it, restyles it and hears what it says. */
@Injectable()
export class VaultFrame implements OnDestroy {
  readonly state = signal<'loading' | 'ready' | 'failed'>('loading');
  readonly answers = new Subject<VaultAnswer>();

  /** Timers and listeners. What is added after the dialog has closed ends at once. */
  private readonly running = new Subscription();
  private frame?: HTMLIFrameElement;

  setFrame(frame: HTMLIFrameElement, content: string): void {
    if (this.running.closed) return;
    this.frame = frame;
    const record = parseJson(content) as { url?: unknown } | null | undefined;
    if (record === undefined) this.writePage(frame, content);
    else if (isWebAddress(record?.url)) {
      frame.src = record.url;
      this.listenSoon();
    } else return this.fail();
    this.waitForForm();
  }

  fail(): void {
    this.state.set('failed');
    this.close();
  }

  close(): void {
    this.running.unsubscribe();
  }

  ngOnDestroy(): void {
    this.close();
  }

  /** Null for a page of another origin. */
  private get page(): Document | null {
    return this.frame?.contentDocument ?? null;
  }

  private writePage(frame: HTMLIFrameElement, content: string): void {
    frame.src = emptyPage;
    // A new frame may still report its first, blank document, and reports the written one too. The address isn't
    // compared with the frame's, since some hosts redirect it to one without ".html".
    const loaded = fromEvent(frame, 'load').pipe(first(() => !!this.page && this.page.URL !== 'about:blank'));
    this.running.add(
      loaded.subscribe(() => {
        // The one place where markup from outside passes no sanitizer: the vault's page needs its scripts.
        const page = frame.contentDocument!;
        page.open();
        page.write(content);
        page.close();
        // Opening the document has removed the listeners of its window.
        this.listenSoon();
      }),
    );
  }

  private waitForForm(): void {
    let isStyled = false;
    const checks = interval(checkIntervalMs).subscribe((index) => {
      isStyled ||= this.restyle(false);
      // In a page that is half read, the form may still lack the button that must be disabled.
      if (this.page?.getElementById('payment-form') && (isStyled || this.page.readyState !== 'loading')) {
        checks.unsubscribe();
        this.state.set('ready');
      } else if (index + 1 === maxChecks) {
        this.fail();
      }
    });
    this.running.add(checks);
  }

  private listenSoon(): void {
    this.running.add(timer(listenDelayMs).subscribe(() => this.listen()));
  }

  private listen(): void {
    const windows: EventTarget[] = [window, ...(this.page?.defaultView ? [this.page.defaultView] : [])];
    for (const target of windows) {
      this.running.add(
        fromEvent<MessageEvent>(target, 'message').subscribe((event) => this.processEventData(event)),
      );
    }
  }

  private processEventData(event: MessageEvent): void {
    const message = readVaultMessage(event);
    if (message?.kind === 'answer') this.answers.next(message.answer);
    if (message?.kind === 'form') this.restyle(message.canSubmit);
  }

  private restyle(enabled: boolean): boolean {
    return !!this.page && setUpIframeStyles(this.page, { enabled, animated: this.state() === 'ready' });
  }
}

const isWebAddress = (url: unknown): url is string => typeof url === 'string' && /^https?:\/\//i.test(url);
