import type { HttpRequest } from '@angular/common/http';
import type { ZenmurLocationService } from '../../clients/location-client';
import type { OloOrderingService } from '../../clients/ordering-client';

export interface Clients {
  readonly ordering: Pick<OloOrderingService, 'menu' | 'deliveryStatus'>;
  readonly locations: Pick<ZenmurLocationService, 'location'>;
}

/** Gives the model, or a promise of it. The body stays as it is: it is stored and handed out too. */
export type Converter = (body: any, clients: Clients, request: HttpRequest<unknown>) => unknown;
