/*
 * Puts the service on a local port and returns its address with a way to shut it down. The service
 * is created before the port is opened, and the hourly retention timer starts only once listening
 * has succeeded.
 */
import { join } from 'node:path';

import { createService, type ServiceOptions } from './createService';
import { doDueRetention } from './platform/retention/executeRun';

export const DATA_FILE = join(__dirname, '.data', 'pharmacy.db');

export const WEB_FOLDER = join(__dirname, '..', 'dist', 'web');

const HOUR_MS = 60 * 60_000;

interface RunningService {
  url: string;
  close: () => Promise<void>;
}

/** Starts the pharmacy server, with the browser app once that is built; no other machine can reach it. */
export async function startService({
  port = 4180,
  ...options
}: ServiceOptions & { port?: number } = {}): Promise<RunningService> {
  // Options are spread last, so a caller's own webFolder wins over WEB_FOLDER.
  const { app, service } = await createService({ webFolder: WEB_FOLDER, ...options });
  const url = await app.listen({ host: '127.0.0.1', port }).catch((error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE') throw error;
    throw new Error(`Port ${port} is taken. Is the pharmacy already open?`);
  });
  // A failed run is only logged, and the timer tries again an hour later.
  const hourly = setInterval(() => void doDueRetention(service).catch(console.error), HOUR_MS);
  return {
    url,
    close() {
      clearInterval(hourly);
      return app.close();
    },
  };
}
