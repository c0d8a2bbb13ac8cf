/*
 * Gathers the sample lists and the widgets that the developer page displays; the class holds no
 * logic and only makes these values available to its template. Because encapsulation is off, its
 * stylesheet isn't limited to this component: the rules also reach the widgets inside it and
 * whatever else in the document they match, so selectors there need care.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { SwiperOptions } from 'swiper/types';
import { environment } from '../../core/settings/environment';
import { CarouselDirective, CarouselSlideDirective } from '../carousel/carousel.directive';
import { PagerComponent } from '../carousel/pager.component';
import { ChipComponent } from '../chip.component';
import { CustomFooterComponent } from '../footer/custom-footer.component';
import { IconComponent } from '../icon.component';
import { CustomQuantitySelectorComponent } from '../quantity-selector/custom-quantity-selector.component';
import { ToggleButtonComponent } from '../toggle-button/toggle-button.component';
import { ToolkitButtonsComponent } from './toolkit-buttons.component';
import { colours, icons, spareIcons, textClasses } from './toolkit-samples';

/** The design system on one page, for those who build with it. */
@Component({
  selector: 'app-dev-ui-toolkit',
  imports: [
    CarouselDirective,
    CarouselSlideDirective,
    ChipComponent,
    CustomFooterComponent,
    CustomQuantitySelectorComponent,
    IconComponent,
    IonContent,
    PagerComponent,
    ToggleButtonComponent,
    ToolkitButtonsComponent,
  ],
  templateUrl: './custom-dev-ui-toolkit.component.html',
  styleUrl: './custom-dev-ui-toolkit.component.css',
  encapsulation: ViewEncapsulation.None,
})
export class DevUiToolkitComponent {
  /**
   * The shared settings object itself, not a copy, so it includes what a brand has laid over it.
   */
  protected readonly environment = environment;
  protected readonly colours = colours;
  /**
   * Several entries share the font "small", so only `name` tells them apart.
   */
  protected readonly textClasses = textClasses;
  protected readonly icons = icons;
  /**
   * A set, for a quick test by name. Its names also occur in `icons`, so it marks symbols there
   * and adds none.
   */
  protected readonly spareIcons = spareIcons;
  /**
   * One slide at a time with 20 pixels between slides; without the loop the carousel stops at both
   * ends.
   */
  protected readonly carouselConfig: SwiperOptions = { slidesPerView: 1, spaceBetween: 20, loop: false };
}
