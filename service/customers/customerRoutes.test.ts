import { openTestPharmacy } from '../testPharmacy';

it('edits a customer, naming the field at fault, and only as the customer was seen', async () => {
  const { ask, close } = await openTestPharmacy();
  const { body: clinic } = await ask('GET', '/customers/b-1', { as: 'cashier', branch: 'kothrud' });
  const edit = async (changes: object, version = clinic.version) => {
    const body = { customer: { ...clinic, ...changes }, version };
    return (await ask('PUT', '/customers/b-1', { as: 'cashier', branch: 'kothrud', body })).body;
  };

  expect((await edit({ mobile: '12' })).errors).toHaveProperty(['customer.mobile']);
  expect(await edit({ notes: 'Pays on Mondays' })).toMatchObject({
    notes: 'Pays on Mondays',
    gstin: clinic.gstin,
    version: 2,
  });
  expect((await edit({ notes: '' })).code).toBe('concurrency_conflict');
  await close();
});
