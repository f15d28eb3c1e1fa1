import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Dictionary, Section, TextKey } from '../model/text-keys';

export type { Section, TextKey } from '../model/text-keys';

/** The texts of one section in the user's language. To be asked for at creation. */
export function textsOf<Name extends Section>(section: Name) {
  const translate = inject(TranslateService);
  return (key: keyof Dictionary[Name] & string, values?: object): string =>
    translate.instant(`${section}.${key}`, values);
}

/** The same for texts of several sections, by their whole keys. */
export function anyText() {
  const translate = inject(TranslateService);
  return (key: TextKey, values?: object): string => translate.instant(key, values);
}
