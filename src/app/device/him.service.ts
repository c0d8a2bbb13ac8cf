import { Injectable } from '@angular/core';
import { HubConnection } from '../core/clients/hub-connection';
import { environment } from '../core/settings/environment';

type PrintJob = [method: 'PrintHtml' | 'Print', printer: string, content: string];

const hubServer = 'http://127.0.0.1:7000/signalr';
const receiptPrinter = 'Posiflex7600';

/** Prints on a kiosk's printers, through the hardware hub on its own machine. Failures are only logged. */
@Injectable({ providedIn: 'root' })
export class HimService {
  executePrint(html: string): void {
    void this.print([['PrintHtml', receiptPrinter, html]]);
  }

  private async print(jobs: PrintJob[]): Promise<void> {
    if (!environment.isKiosk || !environment.supportsHIM) return;
    try {
      const hub = await HubConnection.start(hubServer, 'KioskHardwareHub');
      console.log('connection started!');
      const send = (job: PrintJob) =>
        hub.invoke(...job).then(
          (answer) => console.log('success yo', answer),
          (failure) => console.error('there was an error.... ', failure),
        );
      await Promise.all(jobs.map(send));
      // A kiosk runs for weeks, and a browser allows only so many open sockets.
      hub.close();
    } catch (failure) {
      console.error('error..... ', failure);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  testConnect(): void {
    const html = '<p>This is a test print.</p>';
    void this.print([
      ['PrintHtml', receiptPrinter, html],
      ['Print', receiptPrinter, 'This is a test for psiflex7600'],
      ['PrintHtml', 'Posiflex9000', html],
    ]);
  }
}
