import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import { environment } from '../../core/settings/environment';
import { network, type NetworkStatus } from '../../native/network';
import { AppStateActions } from '../../state/app/app-state-actions';

/** Whether the device reaches the internet. The phone app also says so when the connection drops. */
@Injectable()
export class Connection {
  private readonly appStateActions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly destroyed = inject(DestroyRef);

  /** Unknown at first. */
  readonly networkStatus = signal<NetworkStatus | undefined>(undefined);

  constructor() {
    // Without the network plugin the status stays unknown, and no alert shows.
    void inject(Platform)
      .ready()
      .then(() => this.addNetworkListener())
      .catch(() => {});
  }

  private async addNetworkListener(): Promise<void> {
    const listener = await network.addListener('networkStatusChange', (status) => {
      this.networkStatus.set(status);
      if (environment.isMobileApp && !status.connected) this.alert();
    });
    // A listener that can't be removed does no harm.
    this.destroyed.onDestroy(() => void listener.remove().catch(() => {}));
    this.networkStatus.set(await network.getStatus());
  }

  private alert(): void {
    const text = (name: string) => this.translate.instant(`Common.Labels.${name}`);
    this.appStateActions.openAlertModalWith(text('Error'), text('no_internet_connection'), text('close'));
  }
}
