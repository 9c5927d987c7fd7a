/*
 * Tests openStore against real SQLite files, each test in a temporary folder of its own. A store
 * is opened and changed, then the file is opened again, or a copy of it, to see what was really
 * kept. A second, plain connection plays the part of an older service, of damage or of a program
 * that holds the file.
 */
import Database from 'libsql';
import { copyFile, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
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

/**
 * A function, since `folder` has no value until `beforeEach` has run.
 */
const file = () => join(folder, 'pharmacy.db');
const open = (options = {}) =>
  openStore(async () => ({ customers: CUSTOMERS }) as Rows, { file: file(), ...options });

/** As after a power cut: only what lies on the disk is there. */
async function namesIn(): Promise<string[]> {
  const found = join(folder, 'found.db');
  // Saved changes may still lie in the -wal file, so it is copied too. The copy has another name
  // and so another lock file: it opens while the first store still holds its own.
  for (const end of ['', '-wal']) await copyFile(file() + end, found + end);
  return (await open({ file: found })).state.customers.all().map(({ name }) => name);
}

async function expectLeftAlone() {
  const before = await readFile(file());
  await expect(open()).rejects.toThrow("can't be read");
  expect(before.equals(await readFile(file()))).toBe(true);
}

it('goes on from what was saved, whether or not it was closed', async () => {
  const { state, save } = await open();
  state.customers.change('c-0', { name: 'Sunanda Joshi' });
  state.customers.remove('c-1');
  await save();
  state.customers.change('c-2', { name: 'Nobody was told that this is saved' });
  // The change to c-2 came after the save, so the copy still says Lata.
  expect(await namesIn()).toEqual(['Sunanda Joshi', 'Lata']);
});

it('takes kinds of records that the file does not know yet from a new pharmacy', async () => {
  await open();
  const older = new Database(file());
  // With its row in `kinds` gone too, the table counts as one that the file never had. Dropping
  // the table alone makes the file unreadable, as a test below shows.
  older.exec("DROP TABLE customers; DELETE FROM kinds WHERE kind = 'customers'");
  older.close();
  expect(await namesIn()).toEqual(['Sunanda', 'Prakash', 'Lata']);
});

it('takes back what it could not write, tells nobody of it, and goes on', async () => {
  const { state, save, afterwards } = await open();
  const names = () => state.customers.all().map(({ name }) => name);
  const told: string[] = [];
  const rename = (id: string, name: string) => {
    state.customers.change(id, { name });
    afterwards(() => told.push(name));
    return save();
  };
  const other = new Database(file());
  other.exec('BEGIN EXCLUSIVE');
  // Both saves are asked for in the same turn and share one write, so both fail with it. The steps
  // are taken back latest first: Sunanda Kale, Sunanda Joshi, Sunanda.
  const [first, second] = [rename('c-0', 'Sunanda Joshi'), rename('c-0', 'Sunanda Kale')];
  await expect(first).rejects.toThrow('locked');
  await expect(second).rejects.toThrow('locked');
  expect(names()).toEqual(['Sunanda', 'Prakash', 'Lata']);
  other.exec('ROLLBACK');
  await rename('c-1', 'Prakash Joshi');
  expect(await namesIn()).toEqual(['Sunanda', 'Prakash Joshi', 'Lata']);
  expect(told).toEqual(['Prakash Joshi']);
});

it('lets no second service begin with the file, not even afresh', async () => {
  const { state, save, close } = await open();
  await expect(open()).rejects.toThrow('already open');
  // The lock is taken before a fresh start deletes anything; otherwise this attempt would remove
  // the file under the first store.
  await expect(open({ fresh: true })).rejects.toThrow('already open');
  state.customers.change('c-0', { name: 'Sunanda Joshi' });
  await save();
  close();
  expect((await open()).state.customers.get('c-0')?.name).toBe('Sunanda Joshi');
});

it.each([
  ['from a newer version', 'PRAGMA user_version = 99'],
  ['damaged', "UPDATE customers SET record = '{' WHERE id = 'c-1'"],
  ['without one of its tables', 'DROP TABLE customers'],
])('leaves a file alone that is %s', async (_fault, change) => {
  (await open()).close();
  const other = new Database(file());
  other.exec(change);
  // Moves the change from the -wal file into the main one, the only file whose bytes
  // expectLeftAlone compares.
  other.pragma('wal_checkpoint(TRUNCATE)');
  other.close();
  await expectLeftAlone();
});

it('leaves a file alone whose first bytes are lost', async () => {
  (await open()).close();
  const damaged = await readFile(file());
  await writeFile(file(), damaged.fill(0, 0, 512));
  await expectLeftAlone();
});
