import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { PersistentStore } from './store/persistent-store.service';

export const SUPPORTED_LANGUAGES = {
  ENGLISH: { name: 'English', value: 'en' },
  TELUGU: { name: 'Telugu', value: 'te' },
  HINDI: { name: 'Hindi', value: 'hi' },
  ARABIC: { name: 'Arabic', value: 'ar' },
  KANNADA: { name: 'Kannada', value: 'kn' },
  TAMIL: { name: 'Tamil', value: 'ta' },
  MALAYALAM: { name: 'Malayalam', value: 'ml' },
} as const;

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
