import { Component, computed, effect, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { TranslatePipe } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import { PermissionState } from '../../core/models/enums';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { PushNotificationService } from '../../device/push-notification.service';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { PagerComponent } from '../../widgets/carousel/pager.component';
import { CustomMarkComponent } from '../../widgets/custom-mark.component';
import { DishComponent } from '../../widgets/dish.component';
import { IconComponent } from '../../widgets/icon.component';

const slides = ['locationServices', 'pushNotifications', 'authentication'] as const;

/** Introduces the app on a phone's first start: asks for what it needs, and offers an account. */
@Component({
  selector: 'app-custom-onboarding',
  templateUrl: './custom-onboarding.component.html',
  styleUrl: './custom-onboarding.component.css',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'onboarding' },
  imports: [
    ButtonComponent,
    CarouselDirective,
    CarouselSlideDirective,
    CustomMarkComponent,
    DishComponent,
    IconComponent,
    PagerComponent,
    TranslatePipe,
  ],
})
export class CustomOnboardingComponent {
  private readonly navigation = inject(NavController);
  private readonly deviceService = inject(DeviceService);
  private readonly pushNotificationService = inject(PushNotificationService);
  private readonly carousel = viewChild.required(CarouselDirective);
  private readonly isIos = environment.isMobileApp && inject(Platform).is('ios');

  protected readonly buttonType = ButtonType;
  protected readonly carouselConfig: SwiperOptions = { slidesPerView: 1, loop: false };
  // An iPhone asks for the location when the guest first looks for a restaurant.
  protected readonly onboardingSlides = this.isIos ? slides.slice(1) : slides;
  protected readonly skipAheadIndex = this.onboardingSlides.length - 1;
  protected readonly benefits = [
    { icon: 'present-24', text: 'Common.Labels.onboarding_rewards_benefit_1' },
    { icon: 'cake-24', text: 'Common.Labels.onboarding_rewards_benefit_2' },
    { icon: 'cup-24', text: 'Common.Labels.onboarding_rewards_benefit_3' },
    { icon: 'rewards-24', text: 'Common.Labels.onboarding_rewards_benefit_4' },
  ];

  private readonly currentSlideIndex = computed(() => this.carousel().at().active);
  protected readonly isLastStepSelected = computed(() => this.currentSlideIndex() === this.skipAheadIndex);
  protected readonly locationEnabled = signal(false);
  protected readonly pushEnabled = signal(false);

  constructor() {
    effect(() => {
      if (this.onboardingSlides[this.currentSlideIndex()] !== 'locationServices')
        void this.readPushPermission();
    });
  }

  protected async enableLocationServices(): Promise<void> {
    if (!(await this.deviceService.requestLocationPermission(true))) return;
    this.locationEnabled.set(true);
    this.onTabChange(1);
  }

  /** Leads on whatever the guest answers. */
  protected async enablePushNotes(): Promise<void> {
    const answer = await this.pushNotificationService.requestPushPermissions(true);
    this.pushEnabled.set(answer === PermissionState.granted);
    this.onTabChange(this.skipAheadIndex);
  }

  protected onTabChange(index: number): void {
    void this.carousel().adapter.slideTo(index);
  }

  /** There is no way back into the introduction. */
  protected leaveFor(path: string): void {
    void this.navigation.navigateRoot(path);
  }

  private async readPushPermission(): Promise<void> {
    const status = await this.pushNotificationService.getPushPermissionStatus();
    this.pushEnabled.set(status === PermissionState.granted);
  }
}
