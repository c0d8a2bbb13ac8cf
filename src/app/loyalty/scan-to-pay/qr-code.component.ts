/*
 * Turns its text into a picture through the qrcode library and shows that, or an error with a
 * button to try again. An effect starts a drawing whenever the text changes, and the button calls
 * the same method. Drawings are asynchronous and can overlap, so each result is stored together
 * with the text it belongs to.
 */
import { Component, computed, effect, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { loadPart } from '../../core/load-part';
import { IconComponent } from '../../widgets/icon.component';

/** A text as a QR code. It never shows the picture of an earlier text. The library loads on first use. */
@Component({
  selector: 'app-qr-code',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (picture(); as picture) {
      <img width="136" height="136" [src]="picture" [alt]="'Scan_To_Pay.your_qr_code' | translate" />
    } @else if (hasFailed()) {
      <p class="error" role="alert">
        <svg type="warning"></svg>
        {{ 'Scan_To_Pay.code_not_loaded' | translate }}
      </p>
      <button class="btn btn--text" type="button" (click)="draw(text())">
        {{ 'Common.Labels.try_again' | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      height: 136px;
    }
  `,
})
export class QrCodeComponent {
  readonly text = input.required<string>();

  private readonly drawn = signal({ text: '', picture: '' });
  /**
   * When the text goes from A to B, the stored drawing still belongs to A, so this is false and no
   * image is shown until B is ready.
   */
  protected readonly picture = computed(() => this.drawn().text === this.text() && this.drawn().picture);
  protected readonly hasFailed = signal(false);

  constructor() {
    effect(() => void this.draw(this.text()));
  }

  protected async draw(text: string): Promise<void> {
    this.hasFailed.set(false);
    try {
      const { default: library } = await loadPart(() => import('qrcode'));
      const picture = await library.toDataURL(text, {
        errorCorrectionLevel: 'M',
        scale: 8,
        margin: 0,
        width: 256,
      });
      // If A finishes after B, its picture is dropped here. Storing it would push out B's picture,
      // and nothing would start another drawing.
      if (text === this.text()) this.drawn.set({ text, picture });
    } catch (failure) {
      console.error('The QR code could not be drawn: ', failure);
      this.hasFailed.set(true);
    }
  }
}
