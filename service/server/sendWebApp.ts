import type { FastifyReply } from 'fastify';
import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';

import { refuse } from './refuse';

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
};

/** A name with its content's hash never changes what it stands for. */
const HASHED_NAME = /[.-][0-9a-f]{32}(@\dx)?\.\w+$/;

const FOR_EVER = 'public, max-age=31536000, immutable';

/** Sends a file of the built browser app; every other path opens the app itself. */
export async function sendWebApp(reply: FastifyReply, folder: string, url: string): Promise<FastifyReply> {
  const [path = ''] = url.split('?');
  // An absolute path can't climb above its root, so the file is always inside the folder.
  const name = normalize(`/${decodeURIComponent(path)}`);
  const file = await readFile(join(folder, name)).catch(() => undefined);
  const sent = file ? name : '/index.html';
  return reply
    .type(CONTENT_TYPES[extname(sent)] ?? 'application/octet-stream')
    .header('cache-control', HASHED_NAME.test(sent) ? FOR_EVER : 'no-cache')
    .send(file ?? (await readFile(join(folder, sent)).catch(() => refuse('not_found'))));
}
