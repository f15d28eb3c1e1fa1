// Joins the texts that lie beside the screens (*.texts.json: section, key, then each language) into one
// dictionary a language. A text without all languages, a key given twice, or a literal key in the code that
// no file holds ends the build with its name.
import { mkdirSync, readFileSync, readdirSync, watch, writeFileSync } from 'node:fs';

/**
 * The list must include en, because build looks up keys in the English dictionary to find
 * duplicates and missing texts.
 */
const LANGUAGES = Object.values(JSON.parse(readFileSync('src/app/services/languages.json', 'utf8'))).map(
  ({ value }) => value,
);
const OUT = 'src/assets/i18n';

function build() {
  // Faults are gathered rather than thrown one by one, so a single run names them all.
  const faults = [];
  const dictionaries = Object.fromEntries(LANGUAGES.map((language) => [language, {}]));
  for (const file of files('json').filter((name) => name.endsWith('.texts.json'))) {
    for (const [section, texts] of Object.entries(JSON.parse(readFileSync(file, 'utf8')))) {
      for (const [key, text] of Object.entries(texts)) {
        if (dictionaries.en[section]?.[key] !== undefined)
          faults.push(`${file}: ${section}.${key} is given twice`);
        for (const language of LANGUAGES) {
          if (typeof text[language] !== 'string')
            faults.push(`${file}: ${section}.${key} lacks "${language}"`);
          (dictionaries[language][section] ??= {})[key] = text[language];
        }
      }
    }
  }
  // Either pair of groups is filled: 'home.title' | translate fills the first,
  // instant('home.title') the second. Keys put together at run time don't match and go unchecked.
  const literal =
    /['"`]([A-Za-z]\w*)\.(\w+)['"`]\s*\|\s*translate|\binstant\(\s*['"`]([A-Za-z]\w*)\.(\w+)['"`]/g;
  for (const file of [...files('html'), ...files('ts')]) {
    for (const [, section, key, section2, key2] of readFileSync(file, 'utf8').matchAll(literal)) {
      const [where, what] = [section ?? section2, key ?? key2];
      if (dictionaries.en[where]?.[what] === undefined) faults.push(`${file}: no text for ${where}.${what}`);
    }
  }
  // Throwing before the first write leaves the dictionaries of the last good build in place.
  if (faults.length) throw new Error(`Texts:\n  ${faults.join('\n  ')}`);
  mkdirSync(OUT, { recursive: true });
  for (const language of LANGUAGES)
    writeFileSync(`${OUT}/${language}.json`, JSON.stringify(dictionaries[language]));
}

/**
 * Sorting fixes the order of merging, so a key given in both a.texts.json and b.texts.json is
 * always reported against b.
 */
function files(ending) {
  return readdirSync('src/app', { recursive: true })
    .filter((name) => name.endsWith(`.${ending}`))
    .map((name) => `src/app/${name}`)
    .sort();
}

if (process.argv.includes('--watch')) {
  // While watching, a fault is only printed, so the process lives on to build again after the next
  // save.
  const tell = () => {
    try {
      build();
    } catch (error) {
      console.error(error.message);
    }
  };
  tell();
  // The name can be null on some platforms, hence the optional call; such events are ignored.
  watch('src/app', { recursive: true }, (_, name) => name?.endsWith('.texts.json') && tell());
} else {
  try {
    build();
  } catch (error) {
    console.error(error.message);
    process.exitCode = 1;
  }
}
