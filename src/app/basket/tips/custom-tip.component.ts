import { CurrencyPipe } from '@angular/common';
import {
  ChangeDetectorRef,
  Component,
  type ElementRef,
  Injector,
  afterNextRender,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { TipBase } from './tip-base';

@Component({
  selector: 'app-custom-tip',
  templateUrl: './custom-tip.component.html',
  styleUrl: './custom-tip.component.css',
  imports: [CurrencyPipe, IconComponent, TranslatePipe],
})
export class CustomTipComponent extends TipBase {
  private readonly injector = inject(Injector);
  private readonly view = inject(ChangeDetectorRef);
  private readonly customPill = viewChild<ElementRef<HTMLElement>>('customPill');
  private readonly amountForm = viewChild<ElementRef<HTMLElement>>('amountForm');

  /** Until then the first percent pill doesn't show as chosen: it may be a mere default. */
  protected readonly selectionMade = signal(false);

  protected setCustomIndex(index: number): void {
    this.selectionMade.set(true);
    void this.setIndex(index);
    // The browser has checked the radio already. If a refusal came before the next frame, Angular would see no change to undo.
    this.view.detectChanges();
  }

  override setOther(isOn: boolean): Promise<void> {
    this.selectionMade.set(true);
    if (isOn) afterNextRender(() => this.revealAmountForm(), { injector: this.injector });
    return super.setOther(isOn);
  }

  /** The focus leaves the field first: a phone's keyboard then closes, and a refusal takes the field away. */
  override applyTip(): Promise<void> {
    this.customPill()?.nativeElement.focus({ preventScroll: true });
    return super.applyTip();
  }

  /** It may have opened behind the bar with the Checkout button. */
  private revealAmountForm(): void {
    this.amountForm()?.nativeElement.scrollIntoView({ block: 'nearest' });
  }
}
