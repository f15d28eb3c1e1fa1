import type en from '../../assets/i18n/en.json';

export type Dictionary = typeof en;
export type Section = keyof Dictionary;
/** A text's section and name, as "common.retry". */
export type TextKey = { [Name in Section]: `${Name}.${keyof Dictionary[Name] & string}` }[Section];
