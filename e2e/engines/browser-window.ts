import { expect } from '@playwright/test';
import type { Command, Send } from './engine.ts';

const pressable = 'a, button, label, [role=option]';

/** Runs in the page: finds what a guest could press or fill at this moment, by the beginning of its name. */
async function findControl(kind: string, name: string, place: string): Promise<Element | undefined> {
  const textOf = (element: Element) => element.textContent.replace(/\s+/g, ' ').trim();
  const nameOf = (element: Element) =>
    element.ariaLabel?.replace(/\s+/g, ' ') ||
    [...((element as HTMLInputElement).labels ?? []), element].map(textOf).join('');
  const isInPlace = (element: Element) => !place || textOf(element.closest('li')!).includes(place);

  for (const element of document.querySelectorAll(kind)) {
    if (!nameOf(element).startsWith(name) || !isInPlace(element)) continue;
    if (element.matches(':disabled') || !element.checkVisibility()) continue;
    element.scrollIntoView({ block: 'center', behavior: 'instant' });
    const before = element.getBoundingClientRect();
    await new Promise((done) => setTimeout(() => requestAnimationFrame(done), 100));
    const { x, y, width, height } = element.getBoundingClientRect();
    const isAtRest = x === before.x && y === before.y;
    if (isAtRest && element.contains(document.elementFromPoint(x + width / 2, y + height / 2)))
      return element;
  }
  return undefined;
}

/** Runs in the page: keeps what is logged as a fault, and what nobody has caught. */
function watchFaults() {
  const faults: string[] = [];
  console.warn = console.error = (...details) => void faults.push(details.join(' '));
  addEventListener('error', ({ message }) => faults.push(message));
  addEventListener('unhandledrejection', ({ reason }) => faults.push(String(reason)));
  addEventListener('securitypolicyviolation', ({ blockedURI }) => faults.push(`Blocked: ${blockedURI}`));
  Object.assign(window, { faults });
}

/** A window of any browser, with what a guest does in it. */
export class BrowserWindow {
  private readonly send: Send;

  constructor(send: Send) {
    this.send = send;
  }

  async open(url: string) {
    await this.send('Navigate', { url });
    await this.run(watchFaults);
  }

  /** Where several controls have the name, the right one's list item says `place`. */
  async press(name: string, place = '') {
    await this.use('ElementClick', [pressable, name, place]);
  }

  /** The press comes first, since WebKit lets no script focus a field in another site's frame. */
  async type(name: string, text: string) {
    await this.use('ElementClick', ['input', name, '']);
    await this.use('ElementSendKeys', ['input', name, ''], { text });
  }

  private async use(command: Command, control: Parameters<typeof findControl>, parameters?: object) {
    await expect(async () => {
      const element = await this.run(findControl, ...control);
      if (!element) throw new Error(`"${control[1]}" isn't there, or can't be used`);
      await this.send(command, { id: Object.values(element)[0], ...parameters });
    }).toPass({ timeout: 30_000 });
  }

  /** Goes into a frame, and from there into the next. */
  async enterFrames(...selectors: string[]) {
    for (const selector of selectors) {
      await expect(async () => {
        const id = await this.run((wanted) => document.querySelector(wanted), selector);
        if (!id) throw new Error(`There is no ${selector}`);
        await this.send('SwitchToFrame', { id });
      }).toPass({ timeout: 30_000 });
    }
  }

  leaveFrames = () => this.send('SwitchToFrame', { id: null });

  expectText = (text: string) =>
    expect.poll(() => this.run(() => document.body.innerText.replace(/\s+/g, ' '))).toContain(text);

  expectAddress = (path: string) => expect.poll(() => this.run(() => location.pathname)).toBe(path);

  expectNoFaults = async () =>
    expect(await this.run(() => (window as unknown as { faults: string[] }).faults)).toEqual([]);

  /** The whole window as it is on the screen, as a PNG in base64. */
  takePicture = () => this.send('TakeScreenshot', { full: false }) as Promise<string>;

  /** An element as it is on the screen. What WebDriver gives for one element is drawn anew. */
  async takePictureOf(selector: string) {
    const cut = async (picture: string, wanted: string) => {
      const image = new Image();
      image.src = `data:image/png;base64,${picture}`;
      await image.decode();
      const { x, y, width, height } = document.querySelector(wanted)!.getBoundingClientRect();
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      canvas.getContext('2d')!.drawImage(image, -Math.round(x), -Math.round(y));
      return canvas.toDataURL();
    };
    return this.run(cut, await this.takePicture(), selector);
  }

  /** Runs a function in the page. An element comes back as a reference. */
  run<A extends unknown[], R>(work: (...args: A) => R, ...args: A) {
    const script = `return (${work})(...arguments)`;
    return this.send('ExecuteScript', { script, args }) as Promise<Awaited<R>>;
  }
}
