import type { HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';

/** Brings answers that wrap their record into the record's own form before they are stored. */
@Injectable({ providedIn: 'root' })
export class ResponseTransformer {
  /** By the name in the header `ui-response-transformer`. */
  readonly robotsInDisguise: Record<string, (body: any) => unknown> = {
    addToBasket: ({ basket, ...body }) => ('errors' in body ? { ...basket, errors: body.errors } : basket),
    transferBasket: ({ basket, itemsnottransferred }) => ({ ...basket, ...itemsnottransferred }),
  };

  transform(response: HttpResponse<any>): HttpResponse<any> {
    const name = response.headers.get('ui-response-transformer');
    // Without a body there is nothing to unwrap, and the caller finds that nobody has answered.
    return name && response.body
      ? response.clone({ body: this.robotsInDisguise[name](response.body) })
      : response;
  }
}
