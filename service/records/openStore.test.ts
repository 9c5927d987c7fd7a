import { appendFile, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { openStore } from './openStore';
import type { Rows } from './state';
import { createDemoPharmacy } from '../demo/demoPharmacy';

let folder: string;
let beginning: Rows;
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'pharmacy-'));
  beginning = await createDemoPharmacy(Date.parse('2026-03-10'));
});
afterEach(() => rm(folder, { recursive: true, force: true }));

const open = () => openStore(async () => beginning, { file: join(folder, 'pharmacy.json') });

it('keeps what was saved, though a crash cut the last line short', async () => {
  const { state, save } = await open();
  state.customers.change('c-1', { name: 'Sunanda Joshi' });
  state.customers.remove('c-2');
  await save();
  await appendFile(join(folder, 'pharmacy.json'), '{"customers":[["c-1",{"id":"c-1","na');

  const { customers } = (await open()).state;
  expect(customers.get('c-1')?.name).toBe('Sunanda Joshi');
  expect(customers.get('c-2')).toBeUndefined();
  expect(customers.all()).toHaveLength(beginning.customers.length - 1);
});

it('reports that it could not write, and makes up for it with the next change', async () => {
  const { state, save } = await open();
  await rm(folder, { recursive: true });
  state.customers.change('c-1', { name: 'Sunanda Joshi' });
  await expect(save()).rejects.toThrow('ENOENT');
  state.customers.change('c-2', { name: 'Prakash Joshi' });
  await save();

  const { customers } = (await open()).state;
  expect(customers.get('c-1')?.name).toBe('Sunanda Joshi');
  expect(customers.get('c-2')?.name).toBe('Prakash Joshi');
});
