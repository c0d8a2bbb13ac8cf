import type { HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { OloOrderingService } from '../../clients/ordering-client';
import { ZenmurLocationService } from '../../clients/location-client';
import { Menu } from '../../models/menu/menu';
import { basket } from '../converters/basket';
import { cmsData } from '../converters/cms-data';
import type { Clients, Converter } from '../converters/converter';
import { favorite, order, recent } from '../converters/orders';
import { locationExtra, restaurant, restaurantByRef, restaurants } from '../converters/restaurants';

/** Turns the body of an answer into its model. */
@Injectable({ providedIn: 'root' })
export class Transformer {
  /** By the name in the header `ui-transformer`. */
  readonly robotsInDisguise: Record<string, Converter> = {
    menu: (body) => new Menu(body),
    restaurant,
    restaurants,
    restaurantByRef,
    locationExtra,
    basket,
    recent,
    order,
    favorite,
    cmsData,
  };

  private readonly injector = inject(Injector);
  private readonly clients = this.lookUpLater();

  /** An answer that names no converter is its own model. */
  async transform(response: HttpResponse<unknown>, request: HttpRequest<unknown>): Promise<unknown> {
    const name = response.headers.get('ui-transformer');
    if (!name) return response.body;
    const convert = this.robotsInDisguise[name];
    if (!convert) throw new Error(`There is no converter "${name}"`);
    return convert(response.body, this.clients, request);
  }

  /** The clients send their requests through the very chain that this class is a part of. */
  private lookUpLater(): Clients {
    const { injector } = this;
    return {
      get ordering() {
        return injector.get(OloOrderingService);
      },
      get locations() {
        return injector.get(ZenmurLocationService);
      },
    };
  }
}
