import { HttpClient } from '@angular/common/http';
import { Injector, inject } from '@angular/core';
import {
  type TranslateLoader,
  type TranslationObject,
  provideTranslateLoader,
  provideTranslateService,
} from '@ngx-translate/core';
import { of } from 'rxjs';
import english from '../../../assets/i18n/en.json';

/** The fixed texts of all screens, for the app and for tests of components that show them. */
export const provideTexts = () =>
  provideTranslateService({ fallbackLang: 'en', loader: provideTranslateLoader(textLoader) });

/** English is built in, so that it shows at once and offline; another language would be fetched. */
function textLoader(): TranslateLoader {
  const injector = inject(Injector);
  const fetched = (language: string) =>
    injector.get(HttpClient).get<TranslationObject>(`assets/i18n/${language}.json`);
  return { getTranslation: (language) => (language === 'en' ? of(english) : fetched(language)) };
}
