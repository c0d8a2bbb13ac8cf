import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../core/settings/environment';
import { network, type NetworkStatus } from '../../native/network';
import { Alerts } from '../../widgets/alerts/alerts';

/** Whether the device reaches the internet. The phone app also says so when the connection drops. */
@Injectable()
export class Connection {
  private readonly alerts = inject(Alerts);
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
    void this.alerts.ask({
      title: 'Common.Labels.Error',
      description: 'Common.Labels.no_internet_connection',
      button: 'Common.Labels.close',
    });
  }
}
