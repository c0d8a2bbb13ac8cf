import { CurrencyPipe } from '@angular/common';
import { Component, signal } from '@angular/core';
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
  /** Until then the first percent pill doesn't show as chosen: it may be a mere default. */
  protected readonly selectionMade = signal(false);

  protected setCustomIndex(index: number): void {
    this.selectionMade.set(true);
    void this.setIndex(index);
  }

  override setOther(isOn: boolean): Promise<void> {
    this.selectionMade.set(true);
    return super.setOther(isOn);
  }
}
