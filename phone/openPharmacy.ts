/*
 * Starts a service on a database in a fresh temporary folder and gives out phones bound to its
 * address. Service and phones share one clock, and closing ends them all.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { startPhone, type PhoneOptions } from './startPhone';
import { beginDemo } from '../e2e/beginDemo';
import { now } from '../e2e/clock';
import { startService } from '../service/startService';

/** A demo pharmacy of one's own, and phones that work in it. */
export async function openPharmacy() {
  const folder = mkdtempSync(join(tmpdir(), 'pharmacy-'));
  const service = await startService({
    port: 0,
    file: join(folder, 'pharmacy.db'),
    begin: beginDemo,
    dev: true,
    now,
  });
  const stops: (() => unknown)[] = [];
  return {
    url: service.url,
    async startPhone(options?: Omit<PhoneOptions, 'service' | 'now'>) {
      // The caller's options are spread first, so that the service and clock set here win.
      const phone = await startPhone({ ...options, service: service.url, now });
      stops.push(phone.stop);
      return phone;
    },
    async close() {
      // Phones stop first, then the service, and the folder goes last because the database file
      // lies in it.
      stops.forEach((stop) => stop());
      await service.close();
      rmSync(folder, { recursive: true });
    },
  };
}
