import Database from 'libsql';
import { copyFile, mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { openStore } from './openStore';
import type { Rows } from './state';
import type { Customer } from '../customers/customer';

const CUSTOMERS = ['Sunanda', 'Prakash', 'Lata'].map(
  (name, index) => ({ id: `c-${index}`, name }) as Customer,
);

let folder: string;
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'pharmacy-'));
});
afterEach(() => rm(folder, { recursive: true, force: true }));

const file = () => join(folder, 'pharmacy.db');
const open = (options = {}) =>
  openStore(async () => ({ customers: CUSTOMERS }) as Rows, { file: file(), ...options });

/** As after a power cut: only what lies on the disk is there. */
async function namesIn(): Promise<string[]> {
  const found = join(folder, 'found.db');
  for (const end of ['', '-wal']) await copyFile(file() + end, found + end);
  return (await open({ file: found })).state.customers.all().map(({ name }) => name);
}

it('goes on from what was saved, whether or not it was closed', async () => {
  const { state, save } = await open();
  state.customers.change('c-0', { name: 'Sunanda Joshi' });
  state.customers.remove('c-1');
  await save();
  state.customers.change('c-2', { name: 'Nobody was told that this is saved' });
  expect(await namesIn()).toEqual(['Sunanda Joshi', 'Lata']);
});

it('takes kinds of records that the file does not know yet from a new pharmacy', async () => {
  await open();
  const older = new Database(file());
  older.exec('DROP TABLE customers');
  older.close();
  expect(await namesIn()).toEqual(['Sunanda', 'Prakash', 'Lata']);
});

it('reports that it could not write, and makes up for it with the next change', async () => {
  const { state, save } = await open();
  const other = new Database(file());
  other.exec('BEGIN EXCLUSIVE');
  state.customers.change('c-0', { name: 'Sunanda Joshi' });
  await expect(save()).rejects.toThrow('locked');
  other.exec('ROLLBACK');
  state.customers.change('c-1', { name: 'Prakash Joshi' });
  await save();
  expect(await namesIn()).toEqual(['Sunanda Joshi', 'Prakash Joshi', 'Lata']);
});

it('lets no second service begin with the file, not even afresh', async () => {
  const { state, save, close } = await open();
  await expect(open()).rejects.toThrow('already open');
  await expect(open({ fresh: true })).rejects.toThrow('already open');
  state.customers.change('c-0', { name: 'Sunanda Joshi' });
  await save();
  close();
  expect((await open()).state.customers.get('c-0')?.name).toBe('Sunanda Joshi');
});

it.each([
  ['from a newer version', 'PRAGMA user_version = 99'],
  ['damaged', "UPDATE customers SET record = '{' WHERE id = 'c-1'"],
])('leaves a file alone that is %s', async (_fault, change) => {
  (await open()).close();
  const other = new Database(file());
  other.exec(change);
  other.pragma('wal_checkpoint(TRUNCATE)');
  other.close();
  const before = await readFile(file());
  await expect(open()).rejects.toThrow("can't be read");
  expect(before.equals(await readFile(file()))).toBe(true);
});
