import { Injectable } from '@angular/core';
import { CanActivate } from '@angular/router';
import { environment } from '../../core/settings/environment';

/** Keeps the developer's pages out of production. */
@Injectable({ providedIn: 'root' })
export class NonProductionGuard implements CanActivate {
  canActivate(): boolean {
    return !environment.production;
  }
}
