// Finds the Chromium that the journeys drive: CHROMIUM_PATH, or the first one on PATH. As root on Debian it installs
// Debian's own when there is none.
import { execFileSync } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { pathToFileURL } from 'node:url';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  // Folder order outranks name order: with PATH "/a:/b", all four names are tried in /a before any
  // in /b.
  const places = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => NAMES.map((name) => join(folder, name)));
  return places.find((place) => {
    // accessSync reports failure by throwing, so the catch turns a missing or non-executable file
    // into "try the next place". When none passes, find gives undefined.
    try {
      accessSync(place, constants.X_OK);
      return true;
    } catch {
      return false;
    }
  });
}

// Holds only when node runs this file directly, so importing findChromium never installs anything
// or ends the importer's process.
if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href && !findChromium()) {
  // Windows has no getuid; the optional call then gives undefined, which leads to the message
  // rather than to apt-get.
  if (process.getuid?.() !== 0 || !existsSync('/etc/debian_version')) {
    console.error('No Chromium found: install one (Debian: apt-get install chromium), or set CHROMIUM_PATH.');
    process.exit(1);
  }
  console.log('Installing Chromium ...');
  const apt = (...words) =>
    execFileSync('apt-get', ['-qq', ...words], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  apt('update');
  apt('install', '--yes', '--no-install-recommends', 'chromium');
}
