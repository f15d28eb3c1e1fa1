import { readFile, stat } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { FastifyInstance } from 'fastify';
import { Refusal } from './refusal';

const zip = promisify(gzip);

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};
const TEXTS = /^text|json|svg|wasm/;
/** A name that the build made from the content: what it stands for never changes. */
const HASHED = /-[A-Z0-9]{8}\.\w+$/;

/** Serves the built app. A path that is no file is a screen of the app's, so it gets the page. */
export function serveApp(server: FastifyInstance, folder: string) {
  const root = resolve(folder);
  const zipped = new Map<string, Promise<Buffer>>();

  server.get('/*', async (request, reply) => {
    const path = decodeURIComponent(request.url.split('?')[0]);
    const wanted = join(root, path);
    if (wanted !== root && !wanted.startsWith(root + sep)) throw new Refusal(404, 'No such file');
    const isScreen = !extname(path);
    const file = isScreen ? join(root, 'index.html') : wanted;
    const found = await stat(file).catch(() => undefined);
    if (!found)
      throw new Refusal(404, isScreen ? 'The app is not built yet: npm run build' : `There is no ${path}`);
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    reply.type(type).header('Cache-Control', HASHED.test(file) ? 'max-age=31536000, immutable' : 'no-cache');
    if (!TEXTS.test(type) || !request.headers['accept-encoding']?.includes('gzip'))
      return reply.send(await readFile(file));
    // The build can change under a running simulator.
    const key = `${file} ${found.mtimeMs}`;
    const content = zipped.get(key) ?? readFile(file).then((text) => zip(text));
    zipped.set(key, content);
    return reply.header('Content-Encoding', 'gzip').send(await content);
  });
}
