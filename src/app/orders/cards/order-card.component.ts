import { Component, ViewEncapsulation } from '@angular/core';

/** The frame of a recent order, a favourite or their skeleton. Its styles reach what is placed inside. */
@Component({
  selector: 'app-order-card',
  template: '<ng-content />',
  styleUrl: './order-card.component.css',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'order-card' },
})
export class OrderCardComponent {}
