import { Injectable, inject } from '@angular/core';
import { Router, UrlSerializer } from '@angular/router';
import { environment } from '../../core/settings/environment';

/** The addresses of the Azure tenant's pages. */
@Injectable({ providedIn: 'root' })
export class AzureService {
  private readonly router = inject(Router);
  private readonly serializer = inject(UrlSerializer);

  /** The tenant's sign-in page, or its sign-up page. */
  redirectUri(isSignUp = false): string {
    const endpoint = isSignUp ? environment.azureSignupEndpoint : environment.azureEndpoint;
    return this.buildAddress(endpoint, environment.azureRedirectUri);
  }

  logout(): string {
    return this.buildAddress(environment.azureLogoutEndpoint, environment.azureLogoutRedirectUri);
  }

  /** Every endpoint has a query of its own already. */
  private buildAddress(endpoint: string | null, returnAddress: string | null): string {
    const queryParams = {
      response_type: environment.azureResponseType,
      client_id: environment.azureClientId,
      redirect_uri: returnAddress,
    };
    const root = this.serializer.serialize(this.router.createUrlTree(['/'], { queryParams }));
    return `${endpoint}&${root.slice('/?'.length)}`;
  }
}
