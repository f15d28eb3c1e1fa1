import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type en from '../../assets/i18n/en.json';

type Dictionary = typeof en;
export type Section = keyof Dictionary;
/** A text's section and name, as "common.retry". */
export type TextKey = { [Name in Section]: `${Name}.${keyof Dictionary[Name] & string}` }[Section];

/** The texts of one section in the user's language. To be asked for at creation. */
export function textsOf<Name extends Section>(section: Name) {
  const translate = inject(TranslateService);
  return (key: keyof Dictionary[Name] & string, values?: object): string =>
    translate.instant(`${section}.${key}`, values);
}
