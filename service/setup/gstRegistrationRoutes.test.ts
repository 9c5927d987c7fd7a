/*
 * Tests GST registrations through the routes: a branch without one can't bill, and adding,
 * cancelling and restoring keep to the rules. The second test is one chain on a Goa registration,
 * whose version rises by one with each change that succeeds, so its steps can't be reordered.
 */
import { gstinOf } from '@/format/gstin';

import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const ask = async (method: 'GET' | 'POST', path: string, body?: object) =>
  (await pharmacy.ask(method, path, { as: 'owner', body })).body;

describe('a GST registration', () => {
  const register = (gstin: string) =>
    ask('POST', '/gst-registrations', { gstin, legalName: 'Nirogdhara', effectiveFrom: '2020-01-01' });

  it('has to be in force before a branch can bill', async () => {
    const { id: productId, packs } = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday)!;
    const lines = [{ productId, packId: packs[0]?.id, quantity: 1 }];
    const strip = { branchId: 'nashik', customerId: null, lines, prescription: null };
    expect((await ask('POST', '/sales/quote', strip)).detail).toBe(
      "Nashik isn't linked to a GST registration in force today. Link it in Business setup before billing.",
    );
  });

  it('is one of the business itself, and the only active one of its state', async () => {
    // Has the business's own PAN and a current state, so it can fail only as a GSTIN in itself.
    expect((await register('27AAKCN4821F1Z0')).code).toBe('gst_registration.gstin_invalid');
    expect((await register(gstinOf('27', 'AAKFS6120K'))).code).toBe('gst_registration.pan_mismatch');
    // Code 25 is listed as out of use; the PAN is right, so that alone is the reason.
    expect((await register(gstinOf('25', 'AAKCN4821F'))).code).toBe('gst_registration.state_retired');
    // Gujarat is registered already. The same number is reported as taken before the state is
    // looked at.
    expect((await register(gstinOf('24', 'AAKCN4821F'))).code).toBe('gst_registration.gstin_taken');
    const goa = gstinOf('30', 'AAKCN4821F');
    // Small letters and blanks around the number are tidied away before it is stored.
    const added = await register(` ${goa.toLowerCase()} `);
    expect(added).toMatchObject({ gstin: goa, stateName: 'Goa', isActive: true, branchCount: 0 });

    const cancel = (id: string, version: number) =>
      ask('POST', `/gst-registrations/${id}/cancel`, { cancelledFrom: '2026-03-01', version });
    expect((await cancel('gst-27', 1)).code).toBe('gst_registration.in_use');
    // The new registration has version 1, so 2 is a conflict and changes nothing; the next line
    // succeeds with 1.
    expect((await cancel(added.id, 2)).code).toBe('concurrency_conflict');
    expect(await cancel(added.id, 1)).toMatchObject({ isActive: false, version: 2 });

    const restore = (id: string, version: number) =>
      ask('POST', `/gst-registrations/${id}/restore`, { version });
    expect(await restore(added.id, 2)).toMatchObject({ isActive: true, cancelledFrom: null, version: 3 });
    await cancel(added.id, 3);
    const { gstRegistrations } = pharmacy.state;
    const cancelled = gstRegistrations.get(added.id);
    // Stored directly, because the route would refuse a GSTIN that is already there. It gives Goa
    // an active registration while the first is cancelled.
    if (cancelled) gstRegistrations.put({ ...cancelled, id: 'goa-2', cancelledFrom: null });
    // Version 4 is the current one after the second cancellation, so the refusal comes from the
    // state and not from a conflict.
    expect((await restore(added.id, 4)).code).toBe('gst_registration.state_has_active');
  });
});
