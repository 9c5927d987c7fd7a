/*
 * Tests the location routes through requests to a test pharmacy, along with moving products
 * between shelf codes, expiring stock and reorder levels. Each test gets a pharmacy of its own, so
 * what one changes isn't seen by the next. Within a test the order matters: later requests build
 * on what earlier ones have changed. Most refusals are told by their code, not by their text.
 */
import type { Location } from '@/features/stock/locations/location';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * A place that is accepted as it stands. Tests change one field at a time, so that a refusal can
 * come from that field alone.
 */
const RACK = { branchId: 'kothrud', parentId: 'kothrud-shop', name: 'Rack B', code: null, kind: 'Rack' };

const add = (change: object = {}) =>
  pharmacy.ask('POST', '/locations', { as: 'manager', body: { ...RACK, ...change } });

const act = (id: string, action: string) =>
  pharmacy.ask('POST', `/locations/${id}/${action}`, { as: 'manager' });

it('calls a place by all that it lies in', async () => {
  const { body: rack } = await add();
  const { body: shelf } = await add({ parentId: rack.id, name: 'Shelf 1', kind: 'Shelf' });
  // The path is put together from the outside in, though each place knows just its own parent.
  expect(shelf.path).toBe('Shop floor › Rack B › Shelf 1');
  const { body: inUse } = await pharmacy.ask('GET', '/locations?branchId=kothrud', { as: 'stock' });
  // Sorted by the whole path, which keeps each place right behind the one that it lies in. Places
  // out of use are missing because the request doesn't ask for them.
  expect(inUse.map(({ path }: Location) => path)).toEqual([
    'Fridge',
    'Shop floor',
    'Shop floor › Rack A',
    'Shop floor › Rack A › Shelf 1',
    'Shop floor › Rack A › Shelf 2',
    'Shop floor › Rack B',
    'Shop floor › Rack B › Shelf 1',
    'Store room',
  ]);
});

// The third value is the field that the error is shown at. Refusals of a parent name no field,
// hence undefined. 'rack a' and 'a1' are in lower case to show that names and codes are compared
// without regard to case.
it.each([
  [{ name: ' ' }, 'location.name_required', 'name'],
  [{ name: 'rack a' }, 'location.name_taken', 'name'],
  [{ code: 'a1' }, 'location.code_taken', 'code'],
  [{ code: 'B 1' }, 'location.code_invalid', 'code'],
  [{ kind: 'Drawer' }, 'location.kind_invalid', 'kind'],
  [{ parentId: 'baner-shop' }, 'location.parent_other_branch', undefined],
  [{ parentId: 'kothrud-old' }, 'location.parent_inactive', undefined],
])('refuses a new place with %p', async (change, code, field) => {
  const { body } = await add(change);
  expect([body.code, Object.keys(body.errors)[0]]).toEqual([code, field]);
});

it('puts no place inside itself, and no change over a newer one', async () => {
  // Sends version 1 each time, unless the body says otherwise.
  const put = (body: object) =>
    pharmacy.ask('PUT', '/locations/kothrud-a', { as: 'manager', body: { ...RACK, version: 1, ...body } });
  // Shelf 1 lies in Rack A, so Rack A can't be put into it. The refusal leaves the version at 1,
  // which the next request relies on.
  expect((await put({ parentId: 'kothrud-a1' })).body.code).toBe('location.cycle');
  expect((await put({ name: 'Rack C' })).body).toMatchObject({ name: 'Rack C', version: 2 });
  // The rename has raised the version to 2, so a request that still says 1 is out of date.
  expect((await put({ name: 'Rack D' })).status).toBe(409);
});

it('retires only an empty place where nothing is received', async () => {
  // The shop floor has racks in it too, but the check for receiving comes before the one for
  // children.
  expect((await act('kothrud-shop', 'deactivate')).body.code).toBe('location.default_receiving');
  expect((await act('kothrud-room', 'deactivate')).body.detail).toBe(
    'Move or adjust the stock in this location first.',
  );
  expect((await act('kothrud-a', 'deactivate')).body.code).toBe('location.has_children');
  expect((await act('kothrud-a2', 'deactivate')).body.isActive).toBe(false);
  // Needs the shelf to be out of use, so it has to come between the two requests around it.
  expect((await act('kothrud-a2', 'default-receiving')).body.code).toBe('location.inactive');
  expect((await act('kothrud-a2', 'activate')).body.isActive).toBe(true);
});

it('receives goods in one place, which is the first one of a branch', async () => {
  const { locations } = pharmacy.state;
  await act('kothrud-room', 'default-receiving');
  expect(locations.where({ branchId: 'kothrud', isDefaultReceiving: true })).toMatchObject([
    { name: 'Store room' },
  ]);
  // With no active place left, the next one counts as the first of the branch. It needs `parentId:
  // null`, as the shop floor is gone as well.
  for (const { id } of locations.where({ branchId: 'kothrud' })) locations.remove(id);
  expect((await add({ parentId: null, name: 'Shop' })).body.isDefaultReceiving).toBe(true);
});

it('moves the products of a shelf to another code', async () => {
  const move = (from: string, to: string) =>
    pharmacy.ask('POST', '/catalog/products/shelf-move', { as: 'owner', body: { from, to } });
  // Counted before the move, since afterwards no product has the old code.
  const before = pharmacy.state.products.where({ shelfCode: 'AB1' }).length;
  // Lower case and spaces around a code make no difference: ' zz1 ' is kept as ZZ1.
  expect((await move('ab1', ' zz1 ')).body).toEqual({ updated: before });
  expect(pharmacy.state.products.where({ shelfCode: 'ZZ1' })).toHaveLength(before);
  expect((await move('ab1', 'zz1')).body.detail).toBe('No product is kept on shelf AB1.');
  expect((await move('zz1', 'a_1')).body.code).toBe('product.shelf_code_invalid');
});

it('knows what expires, what is low and from when on', async () => {
  const ask = (path: string) =>
    pharmacy.ask('GET', `/inventory/${path}?branchId=kothrud`, { as: 'stock' }).then(({ body }) => body);
  const expiring: { status: string }[] = await ask('expiring');
  const expired = expiring.filter(({ status }) => status === 'Expired').length;
  expect(expired).toBeGreaterThan(5);
  expect(expired).toBeLessThan(20);

  const productId = 'p-1';
  const save = (minimumQuantity: number, reorderQuantity: number | null) =>
    pharmacy.ask('PUT', '/inventory/reorder-levels', {
      as: 'stock',
      body: { branchId: 'kothrud', productId, minimumQuantity, reorderQuantity },
    });
  expect((await save(-1, null)).body.code).toBe('reorder.minimum_invalid');
  expect((await save(5, 0)).body.code).toBe('reorder.quantity_invalid');
  // A minimum of a million is still a valid quantity, and far above what the test branch has to
  // sell, so the product is sure to be low.
  await save(1e6, null);
  expect(await ask('low-stock')).toContainEqual(expect.objectContaining({ productId, minimumQuantity: 1e6 }));
});
