/*
 * Checks the button's classes, label and clicks on the native element that it renders. `draw`
 * creates the component with inputs set by name, while `Host` is there for the label placed
 * inside, which needs a parent template. The translations hold the single key `Go`, so that any
 * other text shows what happens to an unknown key.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { ButtonType } from './button-type';
import { ButtonComponent } from './button.component';

@Component({
  imports: [ButtonComponent],
  template: '<app-button><b>Placed inside</b></app-button>',
})
class Host {}

describe('ButtonComponent', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    TestBed.inject(TranslateService).setTranslation('en', { Go: 'Continue' });
  });

  async function draw(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(ButtonComponent);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    return { fixture, button: fixture.nativeElement.querySelector('button') as HTMLButtonElement };
  }

  it('takes the small form only in windows narrower than its breakpoint', async () => {
    const width = window.innerWidth;
    // The width is read again on a resize event, so setting the number alone would not reach the
    // component.
    const resizeTo = (pixels: number) => {
      window.innerWidth = pixels;
      window.dispatchEvent(new Event('resize'));
    };
    const { fixture, button } = await draw({ autoadjust: true, type: ButtonType.secondary });
    // The two widths lie on either side of the default breakpoint: 1023 is below it and adds the
    // small class, while 1024 is not below it and adds none.
    for (const [pixels, classes] of [
      [1023, 'btn btn--secondary btn--secondary--sm'],
      [1024, 'btn btn--secondary'],
    ] as const) {
      resizeTo(pixels);
      await fixture.whenStable();
      // Without the small class the template leaves a space at the end of the class name, hence
      // the trim.
      expect(button.className.trim()).toBe(classes);
    }
    // The window is shared with the tests that follow, so it gets its first width back.
    resizeTo(width);
  });

  it('is labelled by a key, by plain text, or by what is placed inside', async () => {
    expect((await draw({ text: 'Go' })).button.textContent).toBe(' Continue ');
    // A key without a translation comes back as it is, which is how plain text passes through the
    // pipe.
    expect((await draw({ text: 'Start Order' })).button.textContent).toBe(' Start Order ');
    const host = TestBed.createComponent(Host);
    await host.whenStable();
    expect(host.nativeElement.querySelector('button b').textContent).toBe('Placed inside');
  });

  it('reports a click once, and none while it is disabled', async () => {
    const { fixture, button } = await draw({ focusable: false });
    const clicked = vi.fn();
    fixture.componentInstance.clicked.subscribe(clicked);
    button.click();
    fixture.componentRef.setInput('disabled', true);
    await fixture.whenStable();
    // The browser sends no click from a disabled button, so the count stays at the one from
    // before.
    button.click();
    expect(clicked).toHaveBeenCalledOnce();
    expect(button.tabIndex).toBe(-1);
  });
});
