import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import languages from './languages.json';
import { PersistentStore } from './store/persistent-store.service';

/** Every text is there in each of them: the build sees to it. */
export const SUPPORTED_LANGUAGES = languages;

/** The language of the app's texts. A text that a language lacks shows in English. */
@Injectable({ providedIn: 'root' })
export class LanguageService {
  private readonly translate = inject(TranslateService);
  private readonly store = inject(PersistentStore);

  changeLanguage(code: string) {
    this.translate.use(code);
    // Screen readers choose their voice by it.
    document.documentElement.lang = code;
    this.setLanguageInPrefs(code).catch((error) => console.warn('The language was not kept', error));
  }

  async setLanguageFromPrefs(): Promise<void> {
    this.changeLanguage(
      (await this.getLanguageFromPrefs().catch(() => null)) ?? SUPPORTED_LANGUAGES.ENGLISH.value,
    );
  }

  getLanguageFromPrefs = () => this.store.getCacheData<string>(this.store.CACHE_DICT.APP_LANGUAGE);
  setLanguageInPrefs = (code: string) => this.store.setCacheData(this.store.CACHE_DICT.APP_LANGUAGE, code);
}
