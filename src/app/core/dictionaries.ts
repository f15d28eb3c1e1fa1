import { Injectable } from '@angular/core';
import { provideTranslateLoader } from '@ngx-translate/core';
import type { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { from } from 'rxjs';

/** The texts of a language, from the app's own files. */
@Injectable()
class DictionaryLoader implements TranslateLoader {
  getTranslation(language: string) {
    return from(
      fetch(`assets/i18n/${language}.json`).then((file) => file.json() as Promise<TranslationObject>),
    );
  }
}

export const dictionaryLoader = provideTranslateLoader(DictionaryLoader);
