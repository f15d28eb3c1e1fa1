// Draws the pictures of the app into src/assets. `node artwork/render.mjs` draws them all, with words only those
// whose path contains one of them. Needs Chromium and, to keep the PNG files small, pngquant.
import { spawnSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { chromium } from '@playwright/test';
import { findChromium } from '../tools/chromium.mjs';
import { pictures } from './pictures.mjs';

const OUT = 'src/assets';
const words = process.argv.slice(2);
const wanted = Object.entries(pictures).filter(
  ([path]) => !words.length || words.some((word) => path.includes(word)),
);

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
for (const [path, svg] of wanted) {
  const file = `${OUT}/${path}`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, path.endsWith('.svg') ? svg : await photograph(svg, /\.jpe?g$/.test(path)));
}
await browser.close();
console.log(`${wanted.length} pictures`);

async function photograph(svg, solid) {
  const [, width, height] = /width="([\d.]+)" height="([\d.]+)"/.exec(svg).map(Number);
  await page.setViewportSize({ width: Math.round(width), height: Math.round(height) });
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${svg}`);
  if (solid) return page.screenshot({ type: 'jpeg', quality: 82 });
  return smaller(await page.screenshot({ omitBackground: true }));
}

function smaller(png) {
  const { status, stdout, error } = spawnSync('pngquant', ['--speed=1', '--strip', '--quality=40-80', '-'], {
    input: png,
    maxBuffer: 1 << 26,
  });
  if (error) throw error;
  return status === 0 ? stdout : png;
}
