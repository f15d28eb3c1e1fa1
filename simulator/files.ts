import { readdirSync } from 'node:fs';

/** What the files of a folder export by default. Whoever adds to the simulator adds a file, and is heard. */
export async function defaultsOf<T>(folder: string): Promise<T[]> {
  const url = new URL(`${folder}/`, import.meta.url);
  const names = readdirSync(url).filter((name) => /(?<!\.spec)\.ts$/.test(name));
  const files: { default?: T }[] = await Promise.all(
    names.sort().map((name) => import(new URL(name, url).href)),
  );
  return files.flatMap((file) => file.default ?? []);
}
