/*
 * Checks the texts that `provideTexts` puts behind ngx-translate, with Angular's testing backend
 * in place of real requests. English has to come from the built-in file without a request, while
 * another language is fetched and falls back to English for a key it lacks.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslateDirective, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { provideTexts } from './provide-texts';

describe('provideTexts', () => {
  beforeEach(() =>
    TestBed.configureTestingModule({
      providers: [provideTexts(), provideHttpClient(), provideHttpClientTesting()],
    }),
  );

  // Without parameters the placeholder stays as written, an empty text stays empty, and an unknown
  // key comes back as itself.
  it.each([
    ['Common.Labels.choose_count', { count: 2 }, 'Choose 2'],
    ['Common.Labels.choose_count', undefined, 'Choose {{ count }}'],
    ['Payment_Management.Glimmets_Toggle', { amount: 25, threshold: 10 }, /add \$25 when .* under \$10$/],
    ['Alert_Action.cancel_order.subtitle', undefined, ''],
    ['Common.Labels.no_such_text', undefined, 'Common.Labels.no_such_text'],
  ])('gives the text of %s with %o', (key, parameters, text) => {
    const shown = TestBed.inject(TranslateService).instant(key, parameters);
    expect(shown).toEqual(typeof text === 'string' ? text : expect.stringMatching(text));
  });

  it('serves both ways in which a template names a text, without a request', async () => {
    @Component({
      selector: 'app-greeting',
      template: `<b translate> Common.Labels.log_in </b>{{ 'Common.Labels.Okay' | translate }}`,
      imports: [TranslateDirective, TranslatePipe],
    })
    class Greeting {}
    const page = TestBed.createComponent(Greeting);
    await page.whenStable();
    // The key in the template has spaces around it, so the pattern lets white space stand around
    // "Log In".
    expect(page.nativeElement.textContent).toMatch(/^\s*Log In\s*Okay$/);
    TestBed.inject(HttpTestingController).expectNone(() => true);
  });

  it('fetches another language', () => {
    const translate = TestBed.inject(TranslateService);
    translate.use('es');
    const request = TestBed.inject(HttpTestingController).expectOne('assets/i18n/es.json');
    // Flushing answers at once, so `instant` can read the Spanish text right after it. "No" is not
    // in this answer and comes from English.
    request.flush({ Common: { Labels: { Yes: 'Sí' } } });
    expect([translate.instant('Common.Labels.Yes'), translate.instant('Common.Labels.No')]).toEqual([
      'Sí',
      'No',
    ]);
  });
});
