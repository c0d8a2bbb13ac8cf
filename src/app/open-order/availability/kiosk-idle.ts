const activity = ['touchend', 'click', 'pointermove'];
const fiveMinutes = 300_000;

/** Notices that the guest has left a kiosk. It is never idle before the first touch. */
export class KioskIdle {
  private lastActiveMoment?: number;
  private readonly mark = () => (this.lastActiveMoment = Date.now());

  constructor(private readonly page: Document) {
    for (const event of activity) page.addEventListener(event, this.mark, { passive: true });
  }

  isIdle(): boolean {
    return this.lastActiveMoment !== undefined && this.lastActiveMoment + fiveMinutes < Date.now();
  }

  stop(): void {
    for (const event of activity) this.page.removeEventListener(event, this.mark);
  }
}
