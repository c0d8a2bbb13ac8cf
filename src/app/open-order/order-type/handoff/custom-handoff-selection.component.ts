/*
 * Draws the handoff step as radio buttons. The base takes the supported modes from the basket's
 * restaurant, options gives each a label and icon, and a change goes back through
 * selectHandoffOption, which moves only a local signal. Because the component provides itself as
 * HandoffSelectionBase, the dialog's viewChild finds it and reads the choice.
 */
import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../../widgets/icon.component';
import { HandoffSelectionBase } from './handoff-selection-base';

/**
 * The restaurant's field named in needs must be truthy, or the radio is disabled.
 */
const pickup = { mode: 'pickup', text: 'Common.Labels.pickup', icon: 'pickup', needs: 'canpickup' } as const;
const handoffOptions = [
  pickup,
  { mode: 'curbside', text: 'Common.Labels.Curbside', icon: 'curbside', needs: 'supportscurbside' },
  { mode: 'drivethru', text: 'Common.Labels.drive_thru', icon: 'drive-thru', needs: 'supportsdrivethru' },
] as const;

/** One option for each way in which the restaurant hands over. Dine-in has none of its own and shows as Pickup. */
@Component({
  selector: 'app-custom-handoff-selection',
  template: `
    @for (option of options(); track $index) {
      <label class="choice">
        <input
          type="radio"
          [value]="option.mode"
          [checked]="selectedHandoff() === option.mode"
          [disabled]="!selectedLocation()?.[option.needs]"
          (change)="selectHandoffOption(option.mode)"
        />
        <span class="choice__text"
          ><b>{{ option.text | translate }}</b></span
        >
        <span class="choice__badge"><svg [type]="option.icon"></svg></span>
      </label>
    }
  `,
  imports: [IconComponent, TranslatePipe],
  providers: [{ provide: HandoffSelectionBase, useExisting: CustomHandoffSelectionComponent }],
  host: { class: 'choices' },
})
export class CustomHandoffSelectionComponent extends HandoffSelectionBase {
  /**
   * A mode without an entry falls back to pickup: ['dinein', 'curbside'] gives Pickup and
   * Curbside, and choosing the first records 'pickup', not 'dinein'.
   */
  protected readonly options = computed(() =>
    this.supportedHandoffModes().map(
      (mode) => handoffOptions.find((option) => option.mode === mode) ?? pickup,
    ),
  );
}
