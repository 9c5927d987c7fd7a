/*
 * Sends a valid profile with one thing spoilt at a time, and checks that the refusal names exactly
 * that field.
 */
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const ask = async (method: 'GET' | 'PUT', body?: object) =>
  (await pharmacy.ask(method, '/organization', { as: 'owner', body })).body;

it('finds fault with a profile by field', async () => {
  const profile = await ask('GET');
  // Gives the names of the fields at fault, or an empty list when the change is accepted.
  const faultsOf = async (changes: object) =>
    Object.keys((await ask('PUT', { ...profile, ...changes })).errors ?? {});
  expect(await faultsOf({ legalName: ' ' })).toEqual(['legalName']);
  expect(await faultsOf({ phone: '123' })).toEqual(['phone']);
  expect(await faultsOf({ turnoverBand: 'Huge' })).toEqual(['turnoverBand']);
  const registeredAddress = { ...profile.registeredAddress, pinCode: '' };
  expect(await faultsOf({ registeredAddress })).toEqual(['registeredAddress.pinCode']);
  // Has a state but no first line, so the fault is the missing line and not the empty PIN code.
  const onlyState = { line1: '', line2: null, city: '', district: null, pinCode: '', stateCode: '27' };
  expect(await faultsOf({ registeredAddress: onlyState })).toEqual(['registeredAddress.line1']);
});
