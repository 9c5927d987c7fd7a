import {
  createCipheriv,
  createDecipheriv,
  createHash,
  randomBytes,
  randomUUID,
  scryptSync,
} from 'node:crypto';
import { mkdir, readFile, rename, statfs, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { gunzip, gzip } from 'node:zlib';

import type { ArchiveStorage } from '@/features/platform/retention/retentionPolicy';
import type { RestoreRecord } from '@/features/platform/retention/retentionRun';

import { policyOf } from './retentionPolicy';
import { alertOperators, type Run } from './retentionRun';
import { recordsOf, TABLES, type Row } from './tables';
import type { State } from '../../records/state';
import { refuse } from '../../server/refuse';
import type { Service } from '../../server/service';

/** What an archive holds: one year of one pharmacy. */
export interface ArchivedYear {
  organizationId: string;
  financialYear: number;
  /** The rows of each table, by its name. */
  tables: Record<string, Row[]>;
}

/** Where an archive lies, and how to know it again. */
interface ArchiveFile {
  archivePath: string;
  archiveBytes: number;
  archiveSha256: string;
  keyId: string;
}

// A whole year takes seconds, in which others are served.
const pack = promisify<string, Buffer>(gzip);
const unpack = promisify<Buffer, Buffer>(gunzip);

const CIPHER = 'aes-256-gcm';
const IV_BYTES = 12;
const TAG_BYTES = 16;
const BYTES_PER_MB = 1024 * 1024;
const UNCHECKED = '.unchecked';

/** Writes the year, encrypted, to a file that stands for nothing yet. */
export async function writeArchive(service: Service, name: string, year: ArchivedYear): Promise<ArchiveFile> {
  const { key, keyId } = archiveKey(service);
  const packed = await pack(JSON.stringify(year));
  const iv = randomBytes(IV_BYTES);
  const cipher = createCipheriv(CIPHER, key, iv);
  const sealed = Buffer.concat([cipher.update(packed), cipher.final()]);
  const bytes = Buffer.concat([iv, cipher.getAuthTag(), sealed]);
  const archivePath = `${name}${UNCHECKED}`;
  await writeFile(join(folderOf(service), archivePath), bytes, { mode: 0o600, flush: true });
  return { archivePath, archiveBytes: bytes.length, archiveSha256: sha256(bytes), keyId };
}

/** Reads the file back: only when it holds the very same rows does it take the place of an earlier one. */
export async function acceptArchive(
  service: Service,
  file: ArchiveFile,
  year: ArchivedYear,
): Promise<ArchiveFile> {
  const written = await readArchive(service, file);
  if (written !== JSON.stringify(year)) throw new Error('The archive differs from the records.');
  const archivePath = file.archivePath.slice(0, -UNCHECKED.length);
  const folder = folderOf(service);
  await rename(join(folder, file.archivePath), join(folder, archivePath));
  return { ...file, archivePath };
}

/** What the file holds, as JSON; an error when it was changed, or sealed with another key. */
async function readArchive(
  service: Service,
  { archivePath, archiveSha256, keyId }: ArchiveFile,
): Promise<string> {
  const bytes = await readFile(join(folderOf(service), archivePath));
  if (sha256(bytes) !== archiveSha256) throw new Error("The archive's checksum doesn't match.");
  const own = archiveKey(service);
  if (own.keyId !== keyId) throw new Error(`The archive needs the key ${keyId}.`);
  const decipher = createDecipheriv(CIPHER, own.key, bytes.subarray(0, IV_BYTES));
  decipher.setAuthTag(bytes.subarray(IV_BYTES, IV_BYTES + TAG_BYTES));
  const packed = Buffer.concat([decipher.update(bytes.subarray(IV_BYTES + TAG_BYTES)), decipher.final()]);
  return String(await unpack(packed));
}

export async function archiveStorage(service: Service): Promise<ArchiveStorage> {
  const { archiveFolder } = service;
  const { keyId } = archiveKey(service);
  return {
    rootConfigured: archiveFolder !== undefined,
    keyConfigured: true,
    freeBytes: archiveFolder ? await freeBytesIn(archiveFolder) : null,
    keyId,
  };
}

/** Why nothing can be archived now; undefined when all is well. */
export async function storageFault(
  service: Service,
): Promise<'storage_unavailable' | 'storage_low' | undefined> {
  const { freeBytes } = await archiveStorage(service);
  if (freeBytes === null) return 'storage_unavailable';
  return freeBytes < policyOf(service.state).minFreeSpaceMb * BYTES_PER_MB ? 'storage_low' : undefined;
}

/** Null when the place can't be reached. */
async function freeBytesIn(folder: string): Promise<number | null> {
  try {
    await mkdir(folder, { recursive: true, mode: 0o700 });
    const { bavail, bsize } = await statfs(folder);
    return bavail * bsize;
  } catch {
    return null;
  }
}

function folderOf({ archiveFolder }: Service): string {
  if (!archiveFolder) throw new Error('The archive storage is not set up.');
  return archiveFolder;
}

/** From the setting TARVELO_ARCHIVE_KEY; without it, from the secret that was made with this service's records. */
function archiveKey({ state }: Service): { key: Buffer; keyId: string } {
  const secret = process.env.TARVELO_ARCHIVE_KEY || state.secrets.get('tokens')?.key || '';
  const key = scryptSync(secret, 'archives', 32);
  return { key, keyId: sha256(key).slice(0, 8) };
}

function sha256(bytes: Buffer): string {
  return createHash('sha256').update(bytes).digest('hex');
}

/** Puts back what is missing of an archived year; what is there stays as it is. */
export async function restoreArchive(service: Service, run: Run): Promise<RestoreRecord> {
  const { state, now } = service;
  const { id, organizationId, financialYear, archivePath, archiveBytes, archiveSha256, keyId } = run;
  if (!archivePath || !archiveBytes || !archiveSha256) return refuse('retention.no_archive');

  const note = (result: Omit<RestoreRecord, 'id' | 'finishedAt'>, changes: Partial<Run> = {}) => {
    const restore = { id: randomUUID(), finishedAt: new Date(now()).toISOString(), ...result };
    const { restores = [] } = state.retentionRuns.get(id) ?? {};
    state.retentionRuns.change(id, { restores: [restore, ...restores], ...changes });
    return restore;
  };
  try {
    const file = { archivePath, archiveBytes, archiveSha256, keyId };
    const year: ArchivedYear = JSON.parse(await readArchive(service, file));
    if (year.organizationId !== organizationId || year.financialYear !== financialYear) {
      throw new Error('The archive belongs to another year.');
    }
    return service.attempt(() => note({ state: 'Completed', ...putBack(state, year) }));
  } catch (error) {
    alertOperators(service, 'restore_failed', run.code);
    const lastError = (error as Error).message;
    return note({ state: 'Failed', inserted: 0, conflicts: 0 }, { lastError, failedStage: 'Restoring' });
  }
}

function putBack(state: State, { tables }: ArchivedYear): { inserted: number; conflicts: number } {
  let inserted = 0;
  let conflicts = 0;
  for (const [name, rows] of Object.entries(tables)) {
    const table = TABLES.find((known) => known.name === name);
    if (!table) throw new Error(`The archive has a table that nobody knows: ${name}.`);
    const records = recordsOf(state, table);
    for (const row of rows) {
      if (records.get(row.id)) conflicts += 1;
      else {
        records.putBack(row);
        inserted += 1;
      }
    }
  }
  return { inserted, conflicts };
}
