import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { CmsDataDirective } from './cms-data.directive';

@Component({ template: `<p [cmsData]="text()"></p>`, imports: [CmsDataDirective] })
class TextComponent {
  readonly text = signal<string | null>(null);
}

describe('CmsDataDirective', () => {
  const dismiss = vi.fn();

  async function show(text: string | null): Promise<HTMLElement> {
    const fixture = TestBed.createComponent(TextComponent);
    fixture.componentInstance.text.set(text);
    await fixture.whenStable();
    return fixture.nativeElement.querySelector('p');
  }

  /** Whether the browser would have followed the link, and where the app went. */
  async function click(href: string) {
    // The click starts on an element within the link, so the directive has to find the link around
    // it.
    const link = (await show(`<a href="${href}"><b>go</b></a>`)).querySelector('b')!;
    // The result is false once a handler has prevented the default, which only a cancelable event
    // allows.
    const isLeftToBrowser = link.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
    // Navigation ends asynchronously, so the address is read a timer turn later.
    await new Promise((done) => setTimeout(done));
    return { isLeftToBrowser, url: TestBed.inject(Router).url };
  }

  beforeEach(() => {
    // Closing fails when no dialog is open, and links must still be followed then. The reset also
    // drops the calls counted in earlier tests.
    dismiss.mockReset().mockRejectedValue('no dialog is open');
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', component: TextComponent }]),
        { provide: ModalController, useValue: { dismiss } },
      ],
    });
  });

  it('shows formatting and runs nothing', async () => {
    const element = await show('<b>Hi</b><img src="x" onerror="alert(1)"><script>alert(1)</script>');
    expect(element.querySelector('b')?.textContent).toBe('Hi');
    expect(element.innerHTML).not.toMatch(/onerror|script/);
    // Null empties the element instead of showing the word "null".
    expect((await show(null)).innerHTML).toBe('');
  });

  // The router starts at the root, so `order?tab=1` becomes `/order?tab=1` and a bare fragment
  // stays on the root page.
  it.each([
    ['/order#top', '/order#top'],
    ['order?tab=1', '/order?tab=1'],
    ['#top', '/#top'],
  ])('closes the open dialog and follows %s within the app', async (href, url) => {
    expect(await click(href)).toEqual({ isLeftToBrowser: false, url });
    expect(dismiss).toHaveBeenCalledOnce();
  });

  it.each(['https://example.com/a', 'mailto:a@example.com', 'tel:+12345678901'])(
    'leaves %s to the browser',
    async (href) => {
      // The address is still the root because the router was never asked to move.
      expect(await click(href)).toEqual({ isLeftToBrowser: true, url: '/' });
      expect(dismiss).not.toHaveBeenCalled();
    },
  );
});
