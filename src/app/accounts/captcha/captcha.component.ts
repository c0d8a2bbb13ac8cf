import { Component, ElementRef, inject, input, output } from '@angular/core';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';

/** What the app uses of the captcha service's script. */
interface CaptchaApi {
  ready(callback: () => void): void;
  render(container: HTMLElement, options: Record<string, unknown>): number;
  execute(widget: number): void;
  reset(widget: number): void;
}

interface Widget {
  api: CaptchaApi;
  id: number;
}

const serviceScript = 'https://www.google.com/recaptcha/api.js?render=explicit';

/** An invisible captcha. Place it only where there is a site key; its script is loaded when it first runs. */
@Component({ selector: 'app-captcha', template: '', styles: ':host { position: absolute }' })
export class CaptchaComponent {
  readonly siteKey = input.required<string>();
  /** The answer, good for one request. */
  readonly resolved = output<string>();
  /** The script could not be loaded, or the service not reached. `execute` may be called again. */
  readonly failed = output();

  private readonly container: HTMLElement = inject(ElementRef).nativeElement;
  private readonly scripts = inject(TemplateService);
  private widget?: Widget;
  private isLoading = false;

  /** Runs the challenge. A guest may close it unanswered, and then neither output follows. */
  async execute(): Promise<void> {
    if (this.isLoading) return;
    this.isLoading = true;
    try {
      this.widget ??= await this.render();
      this.widget.api.execute(this.widget.id);
    } catch {
      this.failed.emit();
    } finally {
      this.isLoading = false;
    }
  }

  /** Discards the last answer. */
  reset(): void {
    this.widget?.api.reset(this.widget.id);
  }

  private async render(): Promise<Widget> {
    await this.scripts.loadScript(environment.recaptchaJs ?? serviceScript);
    const api = (window as { grecaptcha?: CaptchaApi }).grecaptcha;
    if (!api) throw new Error('The captcha script did not load');
    await new Promise<void>((resolve) => api.ready(resolve));
    const id = api.render(this.container, {
      sitekey: this.siteKey(),
      size: 'invisible',
      callback: (answer: string) => this.resolved.emit(answer),
      'error-callback': () => this.failed.emit(),
    });
    return { api, id };
  }
}
